/*
 * Lays out the shop that offers a missing prop: a question, a card with the goods and three terms,
 * and two buttons. The panel's title, the question and the terms' values are blank here, since the
 * popup writes them on opening for the prop in question.
 */
import type { NodeSpec } from '#engine/view/build';
import { button, plate, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { rivalInk } from '#games/restaurant/rivals/look';
import { CARD, kitchenPanel } from '#games/restaurant/ui/specs';
import { RevengeStockPopup } from './RevengeStockPopup';

/**
 * A title and its value meet in the middle: the title ends at 90 and the value begins at 92. The
 * name is a prefix, so 'Buy' makes BuyTitle and BuyVal, and the popup writes to the latter.
 */
const term = (name: string, y: number, title: string): NodeSpec[] => [
  words(`${name}Title`, [20, y, 140, 38], 26, { text: title, align: 'right' }),
  words(`${name}Val`, [184, y, 184, 40], 29, { bold: true, color: rivalInk.red, align: 'left' }),
];

/**
 * The prompt takes two lines of 44, which fit its height of 96. The buttons differ in width, yet
 * together they reach from -288 to 288, with 20 between them.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.revengeStockPopup]: popup(
    RevengeStockPopup,
    kitchenPanel(660, 640, '', [
      words('Prompt', [0, 186, 560, 96], 31, { bold: true, lineHeight: 44 }),
      {
        name: 'GoodsCard',
        y: -14,
        size: [588, 268],
        sprite: CARD,
        children: [
          plate('Goods', -166, 3, 216),
          ...term('Buy', 68, '购买内容：'),
          ...term('Cost', 3, '花费：'),
          ...term('Use', -62, '本次使用：'),
        ],
      },
      button('BtnCancel', '取消', { x: -152, y: -222, size: [272, 88], tone: 'blue' }),
      button('BtnBuy', '购买并释放', { x: 146, y: -222, size: [284, 88], tone: 'gold' }),
    ]),
  ),
};
