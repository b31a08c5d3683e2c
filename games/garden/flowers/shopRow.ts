import type { NodeSpec } from '#engine/view/build';
import { button, ink } from '#framework/ui/specs';
import { coins, plate, stepper, words } from '#games/garden/flowers/specs';

export const SHOP_ROW = [716, 180] as const;

/** An item of the shop. The first of a section also carries its heading. */
export const shopRow: NodeSpec = {
  name: 'ShopItem',
  size: SHOP_ROW,
  sprite: 'common/card',
  children: [
    {
      name: 'Heading',
      y: SHOP_ROW[1] / 2 + 38,
      children: [
        { name: 'Leaf', x: -322, size: [52, 52], sprite: 'common/leaf' },
        words('SectionTitle', [-120, 0, 330, 48], 34, { bold: true, align: 'left' }),
      ],
    },
    { ...plate('ItemPlate', -270, 4, 134), button: 0.92 },
    words('ItemNameLabel', [-52, 48, 272, 44], 31, { bold: true, align: 'left' }),
    coins('PriceLabel', -78, 4, 220),
    words('LimitLabel', [-52, -42, 272, 32], 23, { color: ink.soft, align: 'left' }),
    stepper(214, 40, 250, words('QuantityLabel', [0, 1, 100, 44], 30, { bold: true })),
    button('BuyButton', '购买', { tone: 'gold', x: 214, y: -38, size: [250, 80], fontSize: 32 }),
  ],
};
