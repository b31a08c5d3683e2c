/*
 * Lays out the settlement of a match: a window with two player cards, the ores that were found,
 * the total in a bar, and the buttons. Small builders make the parts that repeat, and `content`
 * stacks them. Values are left empty here and many nodes have no position yet, so this is a frame
 * to be filled through the node names. `prefabs` puts it over a dark mask and attaches the popup
 * class.
 */
import type { NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { turningRays } from '#framework/ui/kit/rays';
import { ink, type Look, mask, onTone, type Place, text, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { golden, overRock, SILVER_COIN, titleBoard, WINDOW } from '#games/mining/ui/specs';
import { NUMBERS } from './amountPairs';
import { MiningSettlePopup } from './MiningSettlePopup';

const paths = MiningUiPaths.settle;

/**
 * The outer node clips and the inner one moves. Content is anchored at the middle of its top edge,
 * so that it grows downwards when it gets taller than the window.
 */
const scroll = (name: string, [x, y, width, height]: Place): NodeSpec => ({
  name,
  x,
  y,
  size: [width, height],
  mask: {},
  with: [ScrollView],
  children: [{ name: 'Content', size: [width, height], anchor: [0.5, 1] }],
});

/**
 * Both cards use the same child names, so a search must start from `CasterCard` or `ReelerCard`.
 * At x -150 and 150 with a width of 286, they leave a gap of 14. The list spans y 106 to -90,
 * between the avatar's lower edge at 117 and the pill's upper edge at -103.
 */
const card = (name: string, x: number): NodeSpec => ({
  name,
  x,
  size: [286, 372],
  sprite: paths.cardBg,
  children: [
    { name: 'Avatar', x: -94, y: 143, size: [52, 52] },
    words('Nick', [34, 143, 180, 36], 25, { color: '#ffffff', bold: true, align: 'left' }),
    scroll('RowsScroll', [0, 8, 244, 196]),
    {
      name: 'CoinPill',
      y: -134,
      size: [252, 62],
      sprite: 'common/pill',
      children: [
        words('PillLabel', [-60, 2, 96, 30], 22, { text: '贡献矿分' }),
        words('PillValue', [50, 2, 116, 40], 30, { ...NUMBERS, color: '#e07a10', align: 'right' }),
      ],
    },
  ],
});

/**
 * Sits between the two cards, close to their top edge at 274 + 186 = 460. It follows them in
 * `content` so that it is drawn over them.
 */
const relation: NodeSpec = {
  name: 'Relation',
  y: 466,
  sprite: paths.relationHeart,
  children: [text('RelationText', onTone('', 'pink', 24), { x: 16 })],
};

const heading: Look = { fontSize: 26, bold: true, color: ink.text };

/**
 * The heading is cut into four texts because the number, `HeadC`, has its own colour and look. The
 * left ornament is the right one mirrored.
 */
const section: NodeSpec = {
  name: 'Section',
  y: -80,
  children: [
    row(
      'Head',
      [
        { name: 'HeadLineL', scale: [-1, 1], sprite: paths.headLine },
        text('HeadA', { ...heading, text: '本局收获' }),
        text('HeadB', { ...heading, text: '（共' }),
        text('HeadC', { ...heading, ...NUMBERS, color: '#e07a10' }),
        text('HeadD', { ...heading, text: '种）' }),
        { name: 'HeadLineR', sprite: paths.headLine },
      ],
      { y: 132 },
    ),
    scroll('OresScroll', [0, -21, 570, 252]),
  ],
};

/** A title and its value, which the popup places by their left edges. */
const pair = (title: string, value: string, words: string, look = golden('', 32)): NodeSpec[] => [
  text(title, overRock(words, 25), { anchor: [0, 0.5] }),
  text(value, { ...look, ...NUMBERS, align: 'left' }, { anchor: [0, 0.5] }),
];

/**
 * `BarNone` and `BarFriend` both get a `SilverRow` with the same names inside, so look these up
 * from the bar. The row is a node of its own, which lets its icon, title and value move or hide
 * together.
 */
const bar = (name: string, children: NodeSpec[]): NodeSpec => ({
  name,
  size: [586, 84],
  sprite: paths.cardBg,
  children: [
    { name: 'BarIcon', x: -251, size: [52, 52], sprite: 'common/coin' },
    ...children,
    {
      name: 'SilverRow',
      y: -29,
      children: [
        { name: 'SilverIcon', x: -251, size: [50, 50], sprite: SILVER_COIN },
        ...pair('SilverTitle', 'SilverValue', '本局获得银币', overRock('', 32, { color: '#dcf4ff' })),
      ],
    },
  ],
});

/**
 * The two parts of the total in `BarFriend`, under one node so that they can be placed as a group.
 */
const shares: NodeSpec = {
  name: 'Shares',
  children: [
    ...pair('RelBaseLabel', 'RelBaseValue', '基础矿分'),
    ...pair('RelBonusLabel', 'RelBonusValue', '关系加成', overRock('', 32, { color: '#ff9cc2' })),
  ],
};

/**
 * The two sums are separate texts in a row, since they differ in look and size; the row keeps 8
 * between them.
 */
const doubleButton: NodeSpec = {
  name: 'DoubleBtn',
  size: [560, 124],
  sprite: 'common/button_pink',
  button: 0.96,
  children: [
    { name: 'Heart', x: -220, y: 3, sprite: 'common/heart', size: [76, 76] },
    text('DoubleTitle', onTone('成为密友，矿分翻倍', 'pink', 30), { x: -10, y: 24 }),
    row(
      'DoubleSum',
      [text('DoubleSubNum', golden('', 34, NUMBERS)), text('DoubleSubRaw', onTone('', 'pink', 23))],
      {
        x: -10,
        y: -19,
        gap: 8,
      },
    ),
    text('DoubleArrow', onTone('›', 'pink', 64), { x: 226, y: 8 }),
  ],
};

const confirmButton: NodeSpec = {
  name: 'ConfirmBtn',
  size: [380, 100],
  sprite: 'common/button_green',
  button: true,
  children: [text('ConfirmLabel', onTone('我知道了', 'green', 36), { y: 3 })],
};

/**
 * The order is the drawing order: window, rays, treasure, then the rest. The title board's middle,
 * at 699, lies above the window's top edge at 636. `Buttons` starts both inactive and transparent,
 * so showing it takes activating the node and raising its opacity.
 */
const content: NodeSpec = {
  name: 'Content',
  children: [
    { name: 'PanelBg', size: [659, 1272], sprite: WINDOW, blocksTouch: true },
    turningRays(520, 360, '#ffd873'),
    { name: 'Treasure', y: 546, sprite: paths.box },
    titleBoard('本局结算', { y: 699 }),
    { name: 'Cards', y: 274, children: [card('CasterCard', -150), card('ReelerCard', 150)] },
    relation,
    section,
    bar('BarNone', pair('BarLabel', 'BarValue', '本局总矿分')),
    bar('BarFriend', [shares, ...pair('RelTotalLabel', 'RelTotalValue', '本局总矿分')]),
    words('Tip', [0, 0, 540, 28], 22, { text: '本局奖励将自动发放至参赛玩家账户', color: ink.soft }),
    {
      name: 'Buttons',
      active: false,
      opacity: 0,
      children: [doubleButton, confirmButton, closeButton('CloseBtn', 0, 0)],
    },
  ],
};

/**
 * The mask comes first so that it lies behind the content.
 */
export const prefabs = {
  [MiningUiPaths.prefabSettle]: {
    name: 'MiningSettlePopup',
    with: [MiningSettlePopup],
    children: [mask(180, '#000000'), content],
  },
} satisfies Record<string, NodeSpec>;
