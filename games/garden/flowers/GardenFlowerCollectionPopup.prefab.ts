/*
 * Lays out the flower collection page and the four dialogs about a single flower. The page shows
 * collecting progress above a grid of three columns. Each dialog is assembled by `flowerDialog`
 * from an entry in `dialogs`, which supplies the button caption, the height and a builder for the
 * status box. Positions are counted down from the dialog's top edge, so the heights and the status
 * boxes have to be changed together.
 */
import type { NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { button, ink, onTone, panel } from '#framework/ui/specs';
import { FLOWER_CARD } from '#games/garden/flowers/flowerCard';
import type { FlowerDialogName } from '#games/garden/flowers/flowerDialogs';
import { GardenFlowerCollectionPopup } from '#games/garden/flowers/GardenFlowerCollectionPopup';
import { coins, page, plate, roundButton, words } from '#games/garden/flowers/specs';

interface DialogParts {
  confirm: string;
  height: number;
  /** What it says about how far the owner is, `top` being where that begins. */
  status: (top: number) => NodeSpec;
}

/**
 * Here `y` is the centre of the box, so callers pass their top less half the height.
 */
const hollow = (y: number, height: number, children: NodeSpec[]): NodeSpec => ({
  name: 'Status',
  y,
  size: [540, height],
  sprite: 'common/hollow',
  children,
});

/**
 * Subtracting 66, half of 132, makes the box begin exactly at `top`.
 */
const fragmentStatus = (top: number): NodeSpec =>
  hollow(top - 66, 132, [
    words('ConditionTitle', [0, 32, 480, 36], 25, { text: '花种解锁条件：', color: ink.soft }),
    { name: 'FragmentIcon', x: -176, y: -22, size: [56, 56] },
    words('FragmentLabel', [32, -22, 340, 42], 29, { bold: true, align: 'left' }),
  ]);

const upgradeStatus = (top: number): NodeSpec =>
  hollow(top - 52, 104, [words('UpgradeLabel', [0, 0, 480, 44], 29, { bold: true })]);

/**
 * The node name is built from the caption, so changing the caption renames the line. The value
 * keeps its own name inside it.
 */
const statusLine = (title: string, y: number, value: NodeSpec): NodeSpec => ({
  name: `${title}Line`,
  y,
  children: [words('Title', [-176, 0, 140, 40], 26, { text: title, align: 'left' }), value],
});

/**
 * The grow time is anchored at its left edge at -116, where the yield label also begins: -6 less
 * half of 220.
 */
const plantStatus = (top: number): NodeSpec =>
  hollow(top - 102, 204, [
    statusLine('成熟时长:', 60, {
      name: 'GrowTimeText',
      x: -116,
      anchor: [0, 0.5],
      richText: { fontSize: 26, color: ink.text, align: 'left' },
    }),
    statusLine('每次产量：', 0, words('YieldLabel', [-6, 0, 220, 40], 29, { bold: true, align: 'left' })),
    statusLine('花朵币：', -60, coins('CoinValueLabel', -16, 0, 200)),
  ]);

/**
 * FragmentDialog and UnlockDialog differ only in the button. Heights follow the status box: 132
 * against 104 is 28 more, and so is 768 against 740. Keep that difference when a box changes, or
 * the gap above the button shifts.
 */
const dialogs: Record<FlowerDialogName, DialogParts> = {
  PlantDialog: { confirm: '去种植', height: 896, status: plantStatus },
  UpgradeDialog: { confirm: '去升级', height: 740, status: upgradeStatus },
  FragmentDialog: { confirm: '去获取', height: 768, status: fragmentStatus },
  UnlockDialog: { confirm: '解锁', height: 768, status: fragmentStatus },
};

const flowerDialog = (name: FlowerDialogName): NodeSpec => {
  const { confirm, height, status } = dialogs[name];
  // The origin is the panel's centre, so this is the y of its top edge. For UpgradeDialog, 740
  // gives 370: the status box runs from -30 to -134 and the button is centred at -266.
  const top = height / 2;
  // Only the plant dialog has the hint line, which pushes its status box down by 48, and the
  // congratulation above the panel, which starts hidden.
  const isPlant = name === 'PlantDialog';
  return panel(
    640,
    height,
    '',
    [
      { name: 'Rays', y: top - 190, size: [400, 400], sprite: 'common/rays' },
      plate('FlowerPlate', 0, top - 190, 220),
      words('DescriptionLabel', [0, top - 348, 520, 68], 26, { wrap: true, lineHeight: 36 }),
      ...(isPlant
        ? [
            words('PlantHintLabel', [0, top - 412, 540, 40], 25, { color: ink.soft }),
            {
              name: 'CongratulationLabel',
              y: top + 120,
              label: onTone('恭喜你,已解锁新花种', 'gold', 52),
              active: false,
            },
          ]
        : []),
      status(isPlant ? top - 448 : top - 400),
      button('ConfirmButton', confirm, { y: 104 - top, size: [300, 98] }),
    ],
    { name, tone: 'green' },
  );
};

/**
 * The progress fill starts with no width and is anchored at its left end, so widening it extends
 * it to the right. It begins 6 inside the 652 wide background, which makes 640 a full bar with
 * even margins. The dialog paths come from the keys of `dialogs`, so a new entry there gets its
 * prefab without a change here.
 */
export const prefabs = {
  'prefab/daduzaru/popup/flowerShop/GardenFlowerCollectionPopup': page(
    'GardenFlowerCollectionPopup',
    GardenFlowerCollectionPopup,
    'green',
    [
      {
        name: 'Progress',
        pin: { top: 122 },
        children: [
          words('ProgressTitle', [-232, 16, 180, 40], 28, { text: '收集进度', bold: true, align: 'left' }),
          words('ProgressLabel', [232, 16, 180, 40], 30, { bold: true, align: 'right' }),
          { name: 'ProgressBg', y: -26, size: [652, 32], sprite: 'common/bar' },
          {
            name: 'ProgressFill',
            x: -320,
            y: -26,
            anchor: [0, 0.5],
            size: [0, 22],
            sprite: 'common/bar_green',
          },
        ],
      },
      {
        name: 'FlowerGrid',
        pin: { left: 28, right: 28, top: 182, bottom: 30 },
        mask: { radius: 24 },
        with: [[ListView, { cell: FLOWER_CARD, gap: [14, 18], columns: 3, padding: [10, 20] }]],
        children: [{ name: 'Content' }],
      },
    ],
    [{ ...roundButton('QuestionButton', 'question', [0, 0], 78, 'blue'), pin: { right: 24, top: 92 } }],
  ),
  ...Object.fromEntries(
    (Object.keys(dialogs) as FlowerDialogName[]).map((name) => [
      `prefab/daduzaru/popup/flowerShop/innerDialog/${name}`,
      flowerDialog(name),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
