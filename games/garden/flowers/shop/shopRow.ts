import type { NodeSpec } from '#engine/view/build';
import { button, coins, plate, stepper, words } from '#framework/ui/kit/specs';

export const SHOP_ROW = [716, 182] as const;

/** An item of the shop. The first of a section also carries its heading. */
export const shopRow: NodeSpec = {
  name: 'ShopItem',
  size: SHOP_ROW,
  sprite: 'common/card',
  children: [
    {
      name: 'Heading',
      y: 126,
      children: [
        { name: 'Garland', y: 64, sprite: 'daduzaru/popup/garland' },
        { name: 'Leaf', x: -322, size: [52, 52], sprite: 'common/leaf' },
        words('SectionTitle', [-120, 0, 330, 48], 36, { bold: true, align: 'left' }),
      ],
    },
    { ...plate('ItemPlate', -272, 3, 148), button: 0.92 },
    words('ItemNameLabel', [-50, 52, 272, 46], 34, { bold: true, align: 'left' }),
    coins('PriceLabel', -78, 4, 220, 33),
    words('LimitLabel', [-50, -44, 272, 38], 28, { align: 'left' }),
    stepper([218, 44, 250, 70], words('QuantityLabel', [0, 1, 100, 44], 34, { bold: true })),
    button('BuyButton', '购买', { tone: 'gold', x: 218, y: -38, size: [250, 82], fontSize: 34 }),
  ],
};
