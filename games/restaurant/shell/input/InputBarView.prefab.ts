import type { NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { everywhere, ink } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { InputBarView } from './InputBarView';

const art = RestaurantUiPaths.input;

const button = (name: string, sprite: string, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  sprite,
  button: 0.9,
  ...more,
});

const field: NodeSpec = {
  name: 'InputField',
  size: [240, 72],
  button: 1,
  children: [
    { name: 'FieldBg', sprite: art.field, pin: everywhere },
    {
      name: 'Placeholder',
      size: [156, 72],
      pin: { left: 18, right: 66 },
      label: { text: '说点什么…', fontSize: 26, color: ink.soft, align: 'left', overflow: 'clamp' },
    },
    button('BtnImage', art.image, { pin: { right: 10 }, reach: [10, 10] }),
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.inputBar]: {
    name: 'InputBar',
    size: [LayoutMetrics.DESIGN_WIDTH, LayoutMetrics.INPUT_BAR_HEIGHT],
    pin: { bottom: 0 },
    blocksTouch: true,
    with: [InputBarView],
    children: [
      { name: 'BottomBg', sprite: art.background, pin: everywhere },
      field,
      button('BtnEmoji', art.chat),
      button('BtnGift', art.gift),
      button('BtnHub', art.hub),
      button('BtnSpeaker', art.speaker),
      button('BtnMic', art.voice, { active: false }),
    ],
  },
};
