import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { FLOAT_BROWN, FloatActionsView } from './FloatActionsView';
import { FloatCookingStatus } from './FloatCookingStatus';

const art = RestaurantUiPaths.float;
const caption = { fontSize: 22, bold: true, color: FLOAT_BROWN };

const statusBadge: NodeSpec = {
  name: 'StatusBadge',
  y: 76,
  size: [164, 28],
  scale: 1.35,
  active: false,
  with: [FloatCookingStatus],
  children: [
    { name: 'Bg', sprite: art.status },
    { name: 'Cash', x: -66, sprite: art.cash },
    words('Amount', [-24, 0, 56, 24], 19, { bold: true, align: 'left', color: '#ffdd29' }),
    { name: 'Timer', x: 18, sprite: art.timer },
    words('Time', [55, 0, 46, 24], 18, { bold: true, align: 'left', color: '#ffffff' }),
  ],
};

const button = (name: string, y: number, sprite: string, children: NodeSpec[]): NodeSpec => ({
  name,
  y,
  size: [122, 112],
  sprite,
  button: true,
  children,
});

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.floatActions]: {
    name: 'FloatActions',
    size: [122, 240],
    with: [FloatActionsView],
    children: [
      button('BtnCook', 64, art.cook, [{ name: 'Label', y: -36, label: caption }, statusBadge]),
      button('BtnOrder', -60, art.order, [
        { name: 'Label', y: -40, richText: caption },
        { name: 'Badge', x: 38, y: 38, sprite: art.orderBadge, active: false },
      ]),
    ],
  },
};
