/*
 * Lays out the flower collection page and the four dialogs that open for a flower. The page has a
 * progress bar, a list of three columns and a button for the rules. The dialogs share a frame with
 * a picture, description and confirm button, while `dialogs` gives each its caption, height and
 * status box. Everything in a dialog is placed from its top edge or its bottom edge, so the height
 * decides the space left between status and button.
 */
import type { NodeSpec } from '#engine/view/build';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { button, ink, panel, plate, roundButton, words } from '#framework/ui/kit/specs';
import { bed, meadow, page, pageList } from '#games/garden/ui/specs';
import { FLOWER_CARD } from './flowerCard';
import type { FlowerDialogName } from './flowerDialogs';
import { GardenFlowerCollectionPopup } from './GardenFlowerCollectionPopup';

interface DialogParts {
  confirm: string;
  height: number;
  /** What it says about how far the owner is, `top` being where that begins. */
  status: (top: number) => NodeSpec;
}

/**
 * Sets the panel's width and, through it, the place of the close button.
 */
const DIALOG_WIDTH = 720;
/** How far the close button stands from the dialog's edges. */
const CORNER = 47;

/**
 * Takes the top edge and converts it to the centre that `y` means, so callers needn't know the
 * half height.
 */
const hollow = (top: number, height: number, children: NodeSpec[]): NodeSpec => ({
  name: 'Status',
  y: top - height / 2,
  size: [620, height],
  sprite: 'common/hollow',
  children,
});

const fragmentStatus = (top: number): NodeSpec =>
  hollow(top, 156, [
    words('ConditionTitle', [0, 40, 480, 42], 30, { text: '花种解锁条件：' }),
    { name: 'FragmentIcon', x: -192, y: -26, size: [72, 72] },
    words('FragmentLabel', [60, -26, 410, 48], 34, { bold: true, align: 'left' }),
  ]);

const upgradeStatus = (top: number): NodeSpec =>
  hollow(top, 120, [
    { name: 'LockIcon', x: -246, y: 2, size: [64, 64], sprite: 'common/lock' },
    words('UpgradeLabel', [34, 0, 480, 48], 34, { bold: true }),
  ]);

/**
 * Icon, caption and value in one row. The node is named after the caption, so rewording the
 * caption changes the path to the value.
 */
const statusLine = (title: string, icon: string, y: number, value: NodeSpec): NodeSpec => ({
  name: `${title}Line`,
  y,
  children: [
    { name: 'Sign', x: -262, size: [48, 48], sprite: `common/${icon}` },
    words('Title', [-144, 0, 164, 44], 30, { text: title, align: 'left' }),
    value,
  ],
});

/**
 * All three values begin at -50: the grow time is anchored there, and the 220 wide labels are
 * centred at 60.
 */
const plantStatus = (top: number): NodeSpec =>
  hollow(top, 250, [
    statusLine('成熟时长:', 'clock', 72, {
      name: 'GrowTimeText',
      x: -50,
      anchor: [0, 0.5],
      richText: { fontSize: 32, lineHeight: 36, color: ink.text, align: 'left' },
    }),
    statusLine(
      '每次产量：',
      'basket',
      -4,
      words('YieldLabel', [60, 0, 220, 44], 32, { bold: true, align: 'left' }),
    ),
    statusLine(
      '花朵币：',
      'coin',
      -78,
      words('CoinValueLabel', [60, 0, 220, 44], 32, { bold: true, align: 'left' }),
    ),
  ]);

/**
 * Each height is the offset where the status starts, plus the box's height, plus 208.
 * UpgradeDialog is 496 + 120 + 208 = 824, and PlantDialog, whose status starts lower, is 552 + 250
 * + 208 = 1010. Keeping the sum leaves 44 between the box and the button. FragmentDialog and
 * UnlockDialog differ only in the caption.
 */
const dialogs: Record<FlowerDialogName, DialogParts> = {
  PlantDialog: { confirm: '去种植', height: 1010, status: plantStatus },
  UpgradeDialog: { confirm: '去升级', height: 824, status: upgradeStatus },
  FragmentDialog: { confirm: '去获取', height: 860, status: fragmentStatus },
  UnlockDialog: { confirm: '解锁', height: 860, status: fragmentStatus },
};

const flowerDialog = (name: FlowerDialogName): NodeSpec => {
  const { confirm, height, status } = dialogs[name];
  // The y of the top edge, as the origin is the centre; `-top` is the bottom edge, from which the
  // button is placed. At a height of 860 the button is centred at 112 - 430 = -318.
  const top = height / 2;
  // The plant dialog alone gets the hint, which moves its status down by 56, and a congratulation
  // that floats above the panel and stays hidden until it is switched on.
  const isPlant = name === 'PlantDialog';
  // The panel is passed `close: false` because the dialog brings its own BtnClose, set 47 in from
  // the top and right edges: x is 360 - 47 = 313.
  return panel(
    DIALOG_WIDTH,
    height,
    '',
    [
      meadow(top - 240, 620, 290),
      { name: 'Rays', y: top - 240, size: [340, 340], sprite: 'common/rays' },
      plate('FlowerPlate', 0, top - 240, 230),
      words('DescriptionLabel', [0, top - 440, 620, 84], 31, { wrap: true, lineHeight: 42, bold: true }),
      ...(isPlant
        ? [
            words('PlantHintLabel', [0, top - 500, 620, 42], 29),
            {
              name: 'Congratulation',
              y: top + 124,
              size: [600, 104] as const,
              sprite: 'common/pill',
              active: false,
              children: [
                words('CongratulationLabel', [0, 3, 540, 70], 48, {
                  text: '恭喜你,已解锁新花种',
                  bold: true,
                  color: ink.warning,
                }),
              ],
            },
          ]
        : []),
      status(isPlant ? top - 552 : top - 496),
      button('ConfirmButton', confirm, { y: 112 - top, size: [320, 104] }),
      {
        name: 'BtnClose',
        x: DIALOG_WIDTH / 2 - CORNER,
        y: top - CORNER,
        sprite: 'common/close',
        button: true,
      },
    ],
    { name, tone: 'green', close: false },
  );
};

/**
 * One prefab is made for each key of `dialogs`, named after it, so the record is the only place to
 * add a dialog. The cast is needed because Object.keys returns plain strings. `satisfies` checks
 * the trees against NodeSpec without widening the type of the export.
 */
export const prefabs = {
  'prefab/daduzaru/popup/flowerShop/GardenFlowerCollectionPopup': page(
    GardenFlowerCollectionPopup,
    'green',
    [
      {
        name: 'Progress',
        pin: { top: 118 },
        children: [
          words('ProgressTitle', [-232, 18, 180, 44], 32, { text: '收集进度', bold: true, align: 'left' }),
          words('ProgressLabel', [232, 18, 180, 44], 34, { bold: true, align: 'right' }),
          progressBar('ProgressBar', [0, -26, 640, 22], { rim: 5 }),
        ],
      },
      pageList('FlowerGrid', 180, 126, { cell: FLOWER_CARD, gap: [12, 20], columns: 3, padding: [20, 12] }),
      bed,
    ],
    [{ ...roundButton('QuestionButton', 'question', [0, 0], 78, 'blue'), pin: { left: 24, top: 92 } }],
  ),
  ...Object.fromEntries(
    (Object.keys(dialogs) as FlowerDialogName[]).map((name) => [
      `prefab/daduzaru/popup/flowerShop/innerDialog/${name}`,
      flowerDialog(name),
    ]),
  ),
} satisfies Record<string, NodeSpec>;
