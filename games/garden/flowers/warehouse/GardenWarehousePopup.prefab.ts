import type { NodeSpec } from '#engine/view/build';
import { slider } from '#framework/ui/kit/Slider';
import { button, coins, ink, panel, plate, stepper, words } from '#framework/ui/kit/specs';
import { tabs } from '#framework/ui/kit/Tabs';
import { meadow, page, pageList } from '#games/garden/ui/specs';
import { GardenWarehousePopup } from './GardenWarehousePopup';
import { SellItemDialog } from './SellItemDialog';
import { WAREHOUSE_CARD } from './warehouseCard';

const heading = (text: string, y: number): NodeSpec => ({
  name: `${text}Heading`,
  y,
  children: [
    { name: 'Leaf', x: -104, size: [36, 36], sprite: 'common/leaf' },
    words('Label', [20, 0, 200, 40], 30, { text, bold: true, align: 'left' }),
  ],
});

const detailPanel: NodeSpec = {
  name: 'WarehouseDetailPanel',
  size: [744, 350],
  pin: { bottom: 36 },
  sprite: 'common/card',
  children: [
    plate('DetailPlate', -250, 58, 188),
    words('DetailNameLabel', [-250, -66, 216, 46], 34, { bold: true }),
    words('DetailCountLabel', [-250, -114, 216, 38], 27),
    heading('物品描述', 132),
    words('DetailDescLabel', [114, 72, 470, 76], 28, {
      wrap: true,
      lineHeight: 38,
      align: 'left',
      valign: 'top',
    }),
    heading('获取途径', 8),
    words('DetailSourceLabel', [114, -34, 470, 38], 28, { align: 'left' }),
    button('DetailButton', '', { tone: 'gold', x: 220, y: -108, size: [260, 92] }),
  ],
};

const rewardLine = (name: string, title: string, y: number, fontSize = 30): NodeSpec => ({
  name: `${name}RewardLine`,
  y,
  children: [
    words(`${name}RewardTitleLabel`, [-100, 0, 330, 48], fontSize, {
      text: title,
      bold: name === 'Total',
      align: 'left',
    }),
    coins(`${name}RewardValueLabel`, 186, 0, 200, fontSize + 3),
  ],
});

const sellDialog = panel(
  700,
  960,
  '出售物品',
  [
    plate('ProductPlate', -190, 300, 196),
    words('ItemNameLabel', [112, 360, 350, 54], 40, { bold: true, align: 'left' }),
    { name: 'PriceCoin', x: -42, y: 300, size: [44, 44], sprite: 'common/coin' },
    words('UnitPriceLabel', [138, 300, 300, 44], 32, { align: 'left' }),
    words('StockLabel', [112, 246, 350, 42], 30, { align: 'left' }),
    words('MinLabel', [-274, 138, 70, 40], 30),
    words('MaxLabel', [274, 138, 70, 40], 30),
    slider('Slider', 0, 138, 416),
    stepper([0, 36, 440, 84], {
      name: 'SellQuantityEditBox',
      size: [250, 60],
      editBox: { fontSize: 40, bold: true, color: ink.text, align: 'center', digits: true, maxLength: 9 },
    }),
    {
      name: 'RewardPanel',
      y: -158,
      size: [600, 232],
      sprite: 'common/hollow',
      children: [
        rewardLine('Base', '基础获得', 68),
        rewardLine('Bonus', '', 4),
        rewardLine('Total', '预计获得', -64, 36),
      ],
    },
    button('CancelButton', '取消', { tone: 'blue', x: -156, y: -364, size: [280, 100] }),
    button('ConfirmButton', '确认出售', { x: 156, y: -364, size: [280, 100] }),
  ],
  { name: 'SellItemDialog', with: [SellItemDialog] },
);

export const prefabs = {
  'prefab/daduzaru/popup/warehouse/GardenWarehousePopup': page(GardenWarehousePopup, 'gold', [
    tabs('WarehouseTabs', { FlowerTab: '鲜花', FragmentTab: '碎片', PropTab: '道具' }, { pin: { top: 122 } }),
    pageList('WarehouseGrid', 176, 400, {
      cell: WAREHOUSE_CARD,
      gap: [10, 16],
      columns: 3,
      padding: [16, 8],
    }),
    {
      name: 'EmptyHint',
      y: 140,
      active: false,
      children: [
        { name: 'Basket', size: [240, 240], sprite: 'daduzaru/popup/basket' },
        words('EmptyLabel', [0, -160, 400, 48], 34, { text: '这里还空着呢' }),
      ],
    },
    // Seen while there is nothing to tell about.
    { ...meadow(0, 730, 330), pin: { bottom: 48 } },
    detailPanel,
  ]),
  'prefab/daduzaru/popup/warehouse/innerDialog/SellItemDialog': sellDialog,
} satisfies Record<string, NodeSpec>;
