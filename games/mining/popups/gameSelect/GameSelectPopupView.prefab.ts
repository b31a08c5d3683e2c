/*
 * Describes the node tree of the popup where two players choose a mine: a dark backdrop and a
 * panel with cards, buttons, a hint bar and a close button. The card and the button of a choice
 * share a prefix, Higher or Default, from which the view builds the names it looks up. The tree
 * starts as it looks without a pick: pictures off, faces and the mismatch hint hidden.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { everywhere, ink, onTone, words } from '#framework/ui/kit/specs';
import { closeButton } from '#framework/ui/kit/theme';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { overRock, titleBoard, WINDOW } from '#games/mining/ui/specs';
import { GameSelectPopupView } from './GameSelectPopupView';
import { GAME_PICK_TEXT } from './gamePick';

const paths = MiningUiPaths.gameSelect;
const HEIGHT = 984;

/**
 * The sprite is just the first picture; drawSelections swaps it with the picks. A tap on the card
 * counts like one on the button with the same prefix.
 */
const card = (name: string, x: number, sprite: string, caption: string): NodeSpec => ({
  name,
  x,
  sprite,
  button: 0.97,
  children: [{ name: 'Caption', y: -160, label: overRock(caption, 30) }],
});

/**
 * Gives two siblings, the button and the line that says who chose it. The line is anchored at its
 * right end, so it grows to the left when both seats are named. The button holds one hidden slot
 * for each player seat, and drawChoosers gives the slots their x when it shows them.
 */
const choiceButton = (prefix: string, y: number, text: string, more: NodeSpec[] = []): NodeSpec[] => [
  {
    name: `${prefix}Button`,
    y,
    sprite: paths.buttonOff,
    button: 0.97,
    children: [
      { name: 'Label', y: 3, label: overRock(text, 32, { outline: { color: '#6b3a12', width: 3.5 } }) },
      {
        name: 'SelectedAvatars',
        x: -10,
        y: 3,
        children: PLAYER_SEATS.map((seat) => ({ name: `Mic${seat}`, size: [60, 60], active: false })),
      },
      ...more,
    ],
  },
  {
    name: `${prefix}SelectedBy`,
    x: 252,
    y: y + 42,
    anchor: [1, 0.5],
    active: false,
    label: onTone('', 'green', 23),
  },
];

const recommended: NodeSpec = {
  name: 'Recommended',
  x: -226,
  y: 40,
  angle: 12,
  sprite: paths.recommended,
  children: [{ name: 'RecommendedLabel', y: 1, label: onTone('推荐', 'red', 22) }],
};

/**
 * HintImg and Hint are both in the row, and drawHint shows one of the two.
 */
const hintBar = row(
  'HintBar',
  [
    { name: 'HintLineLeft', sprite: paths.hintLineLeft },
    {
      name: 'HintImg',
      sprite: paths.hintIdle,
      children: [words('IdleHint', [0, 0, 260, 32], 23, { text: '双方选择一致即可开始' })],
    },
    {
      name: 'Hint',
      active: false,
      label: { text: '双方选择不一致，请重新确认', fontSize: 26, bold: true, color: '#ff2c5f' },
    },
    { name: 'HintLineRight', sprite: paths.hintLineRight },
  ],
  { y: -416, gap: 16 },
);

/**
 * blocksTouch keeps a tap on the panel from reaching Dim, which would cancel the choice. The title
 * and the close button are placed from HEIGHT: 984 / 2 - 6 = 486 for the title, and -492 - 60 =
 * -552 for the button, which is 60 below the lower edge.
 */
const panel: NodeSpec = {
  name: 'Panel',
  size: [680, HEIGHT],
  sprite: WINDOW,
  blocksTouch: true,
  children: [
    titleBoard('矿区难度选择', { y: HEIGHT / 2 - 6 }),
    words('Subtitle', [0, 388, 590, 36], 25, {
      text: '参与堆叠挑战，堆叠越高，可进入矿场等级越高！',
      color: ink.text,
    }),
    {
      name: 'Cards',
      y: 136,
      children: [
        card('HigherCard', -152, paths.higherCardOff, '更高矿区'),
        card('DefaultCard', 152, paths.defaultCardOff, GAME_PICK_TEXT.mining),
      ],
    },
    {
      name: 'Buttons',
      children: [
        ...choiceButton('Higher', -168, GAME_PICK_TEXT.stack, [recommended]),
        ...choiceButton('Default', -306, '进入默认矿场'),
      ],
    },
    hintBar,
    closeButton('Close', 0, -HEIGHT / 2 - 60),
  ],
};

/**
 * Dim has to come before the panel, so that it lies beneath it.
 */
export const prefabs = {
  'prefab/mining/room/shell/GameSelectPopup': {
    name: 'GameSelectPopup',
    size: [720, 1600],
    active: false,
    with: [GameSelectPopupView],
    children: [
      {
        name: 'Dim',
        pin: everywhere,
        opacity: 128,
        sprite: { frame: 'common/white', color: '#000000' },
        button: 1,
      },
      panel,
    ],
  },
} satisfies Record<string, NodeSpec>;
