import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { onTone, type Place, toneInk, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { OrderCellMetrics as M } from '#games/restaurant/orders/OrderCellMetrics';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { CASH, GLASS, kitchen } from '#games/restaurant/ui/specs';
import { OrderCardCell } from './OrderCardCell';

const ART = 'restaurant/ui/order';
const size = [M.width, M.height] as const;
const SELECT_LINE = 4;
const SELECT_RADIUS = 13;

/** A picture with a word on it. */
const sign = (name: string, picture: string, [x, y, ...box]: Place, label: NodeSpec['label']): NodeSpec => ({
  name,
  x,
  y,
  size: box,
  sprite: `${ART}/${picture}`,
  children: [{ name: 'Word', y: 1, label }],
});

const stamp = (status: string, place: Place, text: string, color: string): NodeSpec => ({
  ...sign(status, `ic_order_invalid_${status}`, place, { text, color, fontSize: 30, bold: true }),
  angle: 12,
});

const ready: NodeSpec = {
  name: 'StateReady',
  children: [
    { name: 'DishArea', y: 45, size: [184, 132], sprite: `${ART}/img_order_dish_area` },
    { name: 'Dish', y: 44, size: [150, 120] },
    words('Name', [0, -39, 184, 30], 23, { bold: true, color: kitchen.cocoa }),
    row(
      'RevRow',
      [
        { name: 'IcCash', size: [34, 34], sprite: CASH },
        { name: 'RevValue', label: { fontSize: 27, bold: true, color: kitchen.herb } },
      ],
      { y: -69, gap: 6 },
    ),
    row(
      'TimeRow',
      [
        { name: 'IcTimer', size: [24, 24], sprite: `${ART}/ic_order_timer` },
        { name: 'TimeRt', richText: { fontSize: 21, bold: true } },
      ],
      { y: -98, gap: 6 },
    ),
    { name: 'Cook', x: M.cookX, y: M.cookY, size: [M.cookSize, M.cookSize] },
    sign(
      'Tag',
      'img_order_tag_mystery',
      [M.tagMysteryX, M.tagMysteryY, M.tagMysteryW, M.tagMysteryH],
      onTone('神秘订单', 'violet', 20),
    ),
    sign(
      'StockEnough',
      'img_order_tag_stock_enough',
      [M.stockEnoughX, M.stockEnoughY, M.stockEnoughW, M.stockEnoughH],
      onTone('库存充足', 'green', 20),
    ),
    {
      name: 'SelectBorder',
      size: [M.width - SELECT_LINE, M.height - SELECT_LINE],
      graphics: (pen) => pen.box(SELECT_RADIUS).stroke('#90d323', SELECT_LINE),
      children: [{ name: 'Tick', x: 74, y: -92, size: [40, 40], sprite: 'common/check_on' }],
    },
  ],
};

const preparing: NodeSpec = {
  name: 'StatePreparing',
  children: [
    { name: 'Cat', y: 32, sprite: `${ART}/img_order_preparing_cat` },
    { name: 'CountdownPlate', y: -78, size: [180, 56], sprite: GLASS },
    { name: 'CountdownRt', y: -78, richText: { fontSize: 23, bold: true } },
  ],
};

export const orderCard: NodeSpec = {
  name: 'OrderCard',
  size,
  button: 0.97,
  with: [OrderCardCell],
  children: [
    {
      // All that is dimmed together.
      name: 'Face',
      children: [
        { name: 'CardBg', size, sprite: `${ART}/img_order_card_normal` },
        ready,
        preparing,
        {
          ...sign(
            'DoubleBadge',
            'img_order_double_2x',
            [M.doubleBadgeX, M.doubleBadgeY, M.doubleBadge, M.doubleBadge],
            onTone('x2', 'red', 25),
          ),
          angle: M.doubleBadgeRotZ,
        },
      ],
    },
    {
      name: 'InvalidBadge',
      children: [
        stamp('expired', [-6, 42, 132, 60], '已过期', '#6c7690'),
        stamp('abandoned', [3, 40, 138, 62], '已遗弃', toneInk.gold),
        stamp('deleted', [-2, 45, 132, 60], '已删除', toneInk.red),
      ],
    },
    {
      name: 'ClaimAvatar',
      x: M.claimAvatarX,
      y: M.claimAvatarY,
      size: [M.claimAvatar, M.claimAvatar],
      with: [RoundAvatar],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = { [RestaurantPrefabPaths.orderCard]: orderCard };
