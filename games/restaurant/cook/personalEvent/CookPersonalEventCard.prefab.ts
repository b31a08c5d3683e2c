import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { golden, overKitchen } from '#games/restaurant/ui/specs';
import { CookFireSliderView } from './CookFireSliderView';
import { CookPersonalEventCardView } from './CookPersonalEventCardView';
import {
  BANNER_SIZE,
  FIRE_SLIDER_H,
  FIRE_SLIDER_W,
  FIRE_TRACK,
  PERSONAL_CARD_H,
  PERSONAL_CARD_W,
} from './PersonalEventLayout';

const art = RestaurantUiPaths.cookPersonal;
const { low, high, y: trackY } = FIRE_TRACK;

const pill = (name: string, y: number, fontSize: number): NodeSpec => ({
  name,
  y,
  size: [256, 48],
  sprite: art.timerBg,
  children: [{ name: 'Label', richText: { fontSize, bold: true } }],
});

const cookFireSlider: NodeSpec = {
  name: 'CookFireSlider',
  size: [FIRE_SLIDER_W, FIRE_SLIDER_H],
  with: [CookFireSliderView],
  children: [
    { name: 'Bg', x: 8, y: 8, size: [470, 112], sprite: art.timerBg },
    { name: 'Track', x: (low + high) / 2, y: trackY, sprite: art.fireSliderTrack },
    words('Low', [low - 72, trackY, 60, 34], 24, overKitchen('小火', 24, { color: '#c4ecff' })),
    words('High', [high + 72, trackY, 60, 34], 24, overKitchen('大火', 24, { color: '#ffb08a' })),
    { name: 'Arrow', x: 14, y: trackY, sprite: art.fireSliderArrow },
    words('Tip', [0, -25, 240, 28], 21, { text: '向左拖动，调小火力', color: '#ffffff' }),
    {
      name: 'Knob',
      x: high,
      y: trackY,
      sprite: art.fireSliderKnob,
      children: [{ name: 'Flame', y: 2, sprite: art.fireSliderFlame }],
    },
    { name: 'Hand', sprite: art.fireSliderHand },
  ],
};

export const cookPersonalEventCard: NodeSpec = {
  name: 'CookPersonalEventCard',
  size: [PERSONAL_CARD_W, PERSONAL_CARD_H],
  active: false,
  with: [CookPersonalEventCardView],
  children: [
    { name: 'HitArea' },
    {
      name: 'Banner',
      size: BANNER_SIZE,
      sprite: art.tipFlip,
      children: [words('Words', [44, 0, 184, 54], 42, overKitchen('', 42, { color: '#ffffff' }))],
    },
    pill('Timer', 0, 24),
    { name: 'ActionFire', y: -155, children: [cookFireSlider] },
    {
      name: 'Result',
      y: 110,
      size: [480, 160],
      sprite: art.okFlip,
      children: [words('Words', [58, -2, 250, 70], 54, golden('', 54))],
    },
    pill('ResultAmount', -120, 24),
  ],
};

export const prefabs = {
  [RestaurantPrefabPaths.cookPersonalEventCard]: cookPersonalEventCard,
  [RestaurantPrefabPaths.cookFireSlider]: cookFireSlider,
};
