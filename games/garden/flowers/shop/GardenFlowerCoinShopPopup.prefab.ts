import type { NodeSpec } from '#engine/view/build';
import { button, coins, panel, plate, words } from '#framework/ui/kit/specs';
import { bed, page, pageList } from '#games/garden/ui/specs';
import { GardenFlowerCoinShopPopup } from './GardenFlowerCoinShopPopup';
import { SHOP_ROW } from './shopRow';

const detailDialog = (name: string): NodeSpec =>
  panel(
    720,
    700,
    '详细说明',
    [
      { name: 'Rays', y: 150, size: [400, 400], sprite: 'common/rays' },
      plate('ItemPlate', 0, 150, 210),
      words('ItemNameLabel', [0, 6, 560, 54], 40, { bold: true }),
      { name: 'DescriptionBg', y: -104, size: [640, 140], sprite: 'common/hollow' },
      words('DescriptionLabel', [0, -104, 604, 110], 29, { wrap: true, lineHeight: 44 }),
      button('ConfirmButton', '确定', { y: -250, size: [300, 98] }),
    ],
    { name },
  );

export const prefabs = {
  'prefab/daduzaru/popup/flowerCoinShop/GardenFlowerCoinShopPopup': page(GardenFlowerCoinShopPopup, 'pink', [
    pageList('ShopGrid', 78, 126, { cell: SHOP_ROW, gap: [0, 24], padding: [0, 12] }),
    bed,
    {
      name: 'BalanceLine',
      size: [400, 76],
      pin: { bottom: 36 },
      sprite: 'common/pill',
      button: 0.96,
      children: [
        words('BalanceTitle', [-96, 2, 160, 44], 30, { text: '当前余额：', bold: true }),
        coins('BalanceLabel', 80, 2, 210, 36),
      ],
    },
  ]),
  'prefab/daduzaru/popup/flowerCoinShop/innerDialog/SeedFragmentDialog': detailDialog('SeedFragmentDialog'),
  'prefab/daduzaru/popup/flowerCoinShop/innerDialog/SpeedItemDialog': detailDialog('SpeedItemDialog'),
} satisfies Record<string, NodeSpec>;
