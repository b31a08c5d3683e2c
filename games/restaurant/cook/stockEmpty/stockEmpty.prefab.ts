import type { NodeSpec } from '#engine/view/build';
import { button, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { EMPTY_CRATE, GLASS, kitchenPanel, overKitchen } from '#games/restaurant/ui/specs';
import { CookStockEmptyPopup } from './CookStockEmptyPopup';
import { CookStockEmptyTipView } from './CookStockEmptyTipView';

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.cookStockEmptyPopup]: popup(
    CookStockEmptyPopup,
    kitchenPanel(656, 722, '温馨提示', [
      { name: 'Crate', y: 165, sprite: EMPTY_CRATE },
      words('Headline', [0, 10, 500, 48], 37, { bold: true, color: '#572d14' }),
      { name: 'Body', y: -92, richText: { fontSize: 28, lineHeight: 38, maxWidth: 500 } },
      button('BtnPutBack', '放回订单', { x: -130, y: -244, size: [243, 100], tone: 'red', fontSize: 36 }),
      button('BtnOk', '我知道了', { x: 130, y: -244, size: [243, 100], fontSize: 36 }),
    ]),
  ),
  [RestaurantPrefabPaths.cookStockEmptyTip]: {
    name: 'CookStockEmptyTip',
    // Narrow enough to stay clear of the float buttons, which stand over the station's right edge.
    size: [440, 196],
    active: false,
    with: [CookStockEmptyTipView],
    children: [
      {
        name: 'TipBanner',
        y: 46,
        size: [440, 104],
        sprite: GLASS,
        children: [
          { name: 'Crate', x: -158, y: 6, size: [108, 84], sprite: EMPTY_CRATE },
          words('Message', [54, 0, 300, 84], 26, {
            ...overKitchen('鱼用完啦！\n放回订单，请家人接力吧', 26),
            color: '#ffffff',
            align: 'left',
            wrap: true,
          }),
        ],
      },
      button('BtnPutBack', '放回订单', { y: -58, size: [243, 80], tone: 'red' }),
    ],
  },
};
