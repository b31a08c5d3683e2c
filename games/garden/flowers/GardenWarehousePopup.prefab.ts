/*
 * Lays out the warehouse page and the dialog for selling an item. The page has three tabs over one
 * grid, a hint for when there is nothing to show, and a panel at the bottom describing an item.
 * The sell dialog combines a slider, a stepper with a number box and three lines of expected
 * reward, and carries its own SellItemDialog component.
 */
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { button, ink, onTone, panel } from '#framework/ui/specs';
import { GardenWarehousePopup } from '#games/garden/flowers/GardenWarehousePopup';
import { SellItemDialog } from '#games/garden/flowers/SellItemDialog';
import { coins, page, plate, stepper, words } from '#games/garden/flowers/specs';
import { WAREHOUSE_CARD } from '#games/garden/flowers/warehouseCard';

/**
 * Both looks are built in the same place and at the same size, so switching tabs means showing one
 * and hiding the other.
 */
const tab = (name: string, text: string, x: number): NodeSpec => ({
  name,
  x,
  size: [224, 80],
  button: 0.96,
  children: [
    {
      name: 'SelectedIcon',
      size: [224, 80],
      sprite: 'common/tab_on',
      children: [{ name: 'Label', y: 2, label: onTone(text, 'green', 32) }],
    },
    {
      name: 'NormalIcon',
      size: [224, 80],
      sprite: 'common/tab_off',
      children: [words('Label', [0, 2, 200, 50], 32, { text, bold: true })],
    },
  ],
});

/**
 * The node name contains the caption. The left edge, -26 less 130, is -156, the same as that of
 * the 500 wide texts centred at 94.
 */
const heading = (text: string, y: number): NodeSpec =>
  words(`${text}Heading`, [-26, y, 260, 34], 24, { text, bold: true, align: 'left' });

/**
 * Its top lies at 34 + 292 = 326, so the grid, pinned 340 from the bottom, stays 14 clear; a
 * taller panel needs a larger pin there. The button's caption is blank, as it depends on the item.
 */
const detailPanel: NodeSpec = {
  name: 'WarehouseDetailPanel',
  size: [744, 292],
  pin: { bottom: 34 },
  sprite: 'common/hollow',
  children: [
    plate('DetailPlate', -264, 44, 146),
    words('DetailNameLabel', [-264, -56, 196, 40], 28, { bold: true }),
    words('DetailCountLabel', [-264, -98, 196, 32], 22, { color: ink.soft }),
    heading('物品描述', 108),
    words('DetailDescLabel', [94, 60, 500, 62], 23, {
      wrap: true,
      align: 'left',
      valign: 'top',
    }),
    heading('获取途径', 2),
    words('DetailSourceLabel', [94, -34, 500, 34], 23, { align: 'left' }),
    button('DetailButton', '', { tone: 'gold', x: 234, y: -90, size: [220, 80], fontSize: 31 }),
  ],
};

/**
 * The amount is set 3 larger than its title: 30 beside 27, or 34 beside 31 for the total.
 */
const rewardLine = (name: string, title: string, y: number, fontSize = 27): NodeSpec => ({
  name: `${name}RewardLine`,
  y,
  children: [
    words(`${name}RewardTitleLabel`, [-96, 0, 320, 40], fontSize, { text: title, align: 'left' }),
    coins(`${name}RewardValueLabel`, 172, 0, 180, fontSize + 3),
  ],
});

/**
 * Length of the slider's track; the progress and the touch area are worked out from it.
 */
const TRACK = 420;

/**
 * The progress is anchored at its left end at 2 - 210 = -208 and starts with no width, so 416
 * fills the track with 2 to spare at either end. The touch area reaches 20 past both ends and is
 * taller than the handle, which keeps the handle easy to grab at the limits.
 */
const slider: NodeSpec = {
  name: 'Slider',
  y: 122,
  children: [
    words('MinLabel', [-258, 0, 60, 36], 24, { color: ink.soft }),
    words('MaxLabel', [258, 0, 60, 36], 24, { color: ink.soft }),
    { name: 'SliderTrack', size: [TRACK, 26], sprite: 'common/bar' },
    { name: 'SliderProgress', x: 2 - TRACK / 2, anchor: [0, 0.5], size: [0, 22], sprite: 'common/bar_green' },
    { name: 'SliderHandle', size: [52, 55], sprite: 'common/knob_gold' },
    { name: 'SliderHitArea', size: [TRACK + 40, 60] },
  ],
};

/**
 * The number box takes digits only, nine at most, so typing can't go above 999999999. The bonus
 * line has no title here, unlike the base and total lines.
 */
const sellDialog = panel(
  660,
  880,
  '出售物品',
  [
    plate('ProductPlate', -188, 280, 164),
    words('ItemNameLabel', [82, 330, 340, 48], 36, { bold: true, align: 'left' }),
    { name: 'PriceCoin', x: -68, y: 278, size: [40, 40], sprite: 'common/coin' },
    words('UnitPriceLabel', [106, 278, 290, 40], 28, { align: 'left' }),
    words('StockLabel', [82, 230, 340, 36], 25, { color: ink.soft, align: 'left' }),
    slider,
    stepper(0, 32, 420, {
      name: 'SellQuantityEditBox',
      size: [250, 48],
      editBox: { fontSize: 32, bold: true, color: ink.text, align: 'center', digits: true, maxLength: 9 },
    }),
    {
      name: 'RewardPanel',
      y: -140,
      size: [560, 216],
      sprite: 'common/hollow',
      children: [
        rewardLine('Base', '基础获得', 62),
        rewardLine('Bonus', '', 4),
        rewardLine('Total', '预计获得', -58, 31),
      ],
    },
    button('CancelButton', '取消', { tone: 'gold', x: -146, y: -330, size: [260, 96] }),
    button('ConfirmButton', '确认出售', { x: 146, y: -330, size: [260, 96] }),
  ],
  { name: 'SellItemDialog', with: [SellItemDialog] },
);

/**
 * Tabs stand 240 apart and are 224 wide, leaving 16 between them. The empty hint starts hidden.
 */
export const prefabs = {
  'prefab/daduzaru/popup/warehouse/GardenWarehousePopup': page(
    'GardenWarehousePopup',
    GardenWarehousePopup,
    'gold',
    [
      {
        name: 'WarehouseTabs',
        pin: { top: 126 },
        children: [
          tab('FlowerTab', '鲜花', -240),
          tab('FragmentTab', '碎片', 0),
          tab('PropTab', '道具', 240),
        ],
      },
      {
        name: 'WarehouseGrid',
        pin: { left: 28, right: 28, top: 182, bottom: 340 },
        mask: { radius: 24 },
        with: [[ListView, { cell: WAREHOUSE_CARD, gap: [14, 16], columns: 3, padding: [6, 12] }]],
        children: [{ name: 'Content' }],
      },
      {
        name: 'EmptyHint',
        size: [200, 200],
        opacity: 110,
        active: false,
        children: [
          { name: 'Basket', size: [170, 170], sprite: 'common/basket' },
          words('EmptyLabel', [0, -120, 400, 40], 28, { text: '这里还空着呢' }),
        ],
      },
      detailPanel,
    ],
  ),
  'prefab/daduzaru/popup/warehouse/innerDialog/SellItemDialog': sellDialog,
} satisfies Record<string, NodeSpec>;
