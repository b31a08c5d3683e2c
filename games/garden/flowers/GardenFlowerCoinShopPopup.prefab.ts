/*
 * Lays out the flower coin shop and its two detail dialogs as node trees, keyed by prefab path.
 * The page puts a tappable balance line above a masked list that draws its rows from SHOP_ROW.
 * Both dialogs come from one builder and differ only in their name.
 */
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { button, ink, panel } from '#framework/ui/specs';
import { GardenFlowerCoinShopPopup } from '#games/garden/flowers/GardenFlowerCoinShopPopup';
import { SHOP_ROW } from '#games/garden/flowers/shopRow';
import { coins, page, plate, words } from '#games/garden/flowers/specs';

/**
 * The item's name and description labels get no text here; only the title and the button caption
 * are fixed.
 */
const detailDialog = (name: string): NodeSpec =>
  panel(
    640,
    620,
    '详细说明',
    [
      plate('ItemPlate', 0, 132, 190),
      words('ItemNameLabel', [0, 4, 500, 50], 36, { bold: true }),
      words('DescriptionLabel', [0, -86, 520, 110], 26, { wrap: true, lineHeight: 40, color: ink.soft }),
      button('ConfirmButton', '确定', { y: -216, size: [280, 96] }),
    ],
    { name },
  );

/**
 * The balance line ends at 84 + 68 = 152, leaving 16 before the grid starts at 168. Pinned on four
 * sides, the grid follows the page's size.
 */
export const prefabs = {
  'prefab/daduzaru/popup/flowerCoinShop/GardenFlowerCoinShopPopup': page(
    'GardenFlowerCoinShopPopup',
    GardenFlowerCoinShopPopup,
    'pink',
    [
      {
        name: 'BalanceLine',
        size: [420, 68],
        pin: { top: 84 },
        sprite: 'common/pill',
        button: 0.96,
        children: [
          words('BalanceTitle', [-100, 1, 160, 44], 26, { text: '当前余额：', color: ink.soft }),
          coins('BalanceLabel', 78, 1, 200, 34),
        ],
      },
      {
        name: 'ShopGrid',
        pin: { left: 28, right: 28, top: 168, bottom: 30 },
        mask: { radius: 24 },
        with: [[ListView, { cell: SHOP_ROW, gap: [0, 16], padding: [6, 20] }]],
        children: [{ name: 'Content' }],
      },
    ],
  ),
  'prefab/daduzaru/popup/flowerCoinShop/innerDialog/SeedFragmentDialog': detailDialog('SeedFragmentDialog'),
  'prefab/daduzaru/popup/flowerCoinShop/innerDialog/SpeedItemDialog': detailDialog('SpeedItemDialog'),
} satisfies Record<string, NodeSpec>;
