/*
 * Describes the nodes of the stacking HUD as plain data: seat card, score bar, mine progress, drop
 * panel, banner and score gain. StackHudView builds each spec and attaches a view component, which
 * then finds its child nodes by the names given here. Renaming a node therefore means changing the
 * view that looks it up. Texts and pictures that depend on the game are placeholders until the
 * view writes them.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { onTone, words } from '#framework/ui/kit/specs';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { GLASS, golden, mine, overRock } from '#games/mining/ui/specs';
import { DELTA_DIGITS } from './StackScoreDeltaView';
import { TIER_SLOTS } from './tierSlots';

const paths = MiningUiPaths.stack;
const white = { color: '#ffffff', bold: true };

/**
 * `more` is spread last, so it can add children or a position and can also override the name, size
 * or sprite.
 */
const glass = (name: string, width: number, height: number, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  size: [width, height],
  sprite: GLASS,
  ...more,
});

/**
 * Used for both seats: StackHudView overrides the name with StackSeat2 or StackSeat3. PillBg has a
 * drawing function that draws nothing, because StackSeatCardView paints the pill itself whenever
 * the turn or the occupant changes. Empty is the faint disc behind the avatar, which stays when
 * the avatar is hidden.
 */
export const seatCard: NodeSpec = {
  name: 'StackSeatCard',
  size: [324, 172],
  button: 0.98,
  children: [
    glass('CardBg', 324, 172),
    { name: 'Empty', x: -74, size: [136, 136], opacity: 30, sprite: 'common/disc' },
    { name: 'Avatar', x: -74, size: [136, 136] },
    {
      name: 'SeatTag',
      x: 80,
      y: 52,
      children: [
        { name: 'TagBg', size: [96, 36], sprite: MiningUiPaths.mic.tag2 },
        words('TagLabel', [0, 1, 80, 28], 21, white),
      ],
    },
    words('Name', [80, 8, 140, 32], 25, { text: '矿工', color: '#ffffffee' }),
    {
      name: 'StatePill',
      x: 80,
      y: -44,
      children: [
        { name: 'PillBg', size: [116, 44], graphics: () => {} },
        words('StateLabel', [0, 0, 100, 32], 24, { text: '等待中', bold: true }),
      ],
    },
  ],
};

/**
 * The Score row is anchored at its left end and the Gap row at its right end, so longer texts grow
 * towards the middle of the bar and not over its edges. The empty labels are filled by
 * StackScoreBarView.
 */
export const scoreBar: NodeSpec = glass('StackScoreBar', 660, 72, {
  children: [
    { name: 'Star', x: -290, size: [48, 48], sprite: 'common/star' },
    row(
      'Score',
      [
        { name: 'ScoreTitle', label: overRock('当前得分', 26) },
        { name: 'ScoreValue', label: golden('0', 46) },
      ],
      { x: -258, anchor: [0, 0.5], gap: 10 },
    ),
    row(
      'Gap',
      [
        { name: 'GapTitle', label: overRock('', 24, { bold: false }) },
        { name: 'GapValue', label: overRock('', 32, { color: mine.gem }) },
        { name: 'GapUnit', label: overRock('分', 24, { bold: false }) },
      ],
      { x: 304, anchor: [1, 0.5], gap: 4 },
    ),
  ],
});

/**
 * ProgressFill is anchored at its lower end and starts with no height, so StackMineProgressView
 * only has to set the height to make it grow upwards. Its foot at -205 lies 2 above the track's
 * lower end at -207. The icon, value and name nodes are generated from TIER_SLOTS, and the view
 * builds the same names from the same list.
 */
export const mineProgress: NodeSpec = {
  name: 'StackMineProgress',
  children: [
    glass('Panel', 132, 516, { y: -10 }),
    { name: 'Track', x: -39, size: [24, 414], graphics: (pen) => pen.box(12).fill('#140d2b', 200) },
    {
      name: 'ProgressFill',
      x: -39,
      y: -205,
      size: [20, 0],
      anchor: [0.5, 0],
      graphics: (pen) => pen.box(10).fill(['#fff3a8', '#ff9a3c']),
    },
    { name: 'Cursor', x: -39, size: [30, 30], graphics: (pen) => pen.circle(0, 0, 12).fill('#ffffff') },
    ...TIER_SLOTS.flatMap(({ name, y, icon }): NodeSpec[] => [
      { name: `${name}Icon`, x: 12, y, size: [66, 66], sprite: icon },
      { name: `${name}Value`, x: 60, y: y - 14, anchor: [1, 0.5], label: golden('', 20) },
      words(`${name}Name`, [17, y - 42, 84, 26], 19, white),
    ]),
  ],
};

/** It keeps to the right of its place: on a wide screen the tower's foot comes down to its height. */
export const placePanel: NodeSpec = {
  name: 'StackPlacePanel',
  children: [
    {
      name: 'PlaceButton',
      x: 62,
      y: -92,
      size: [216, 136],
      button: 0.95,
      children: [
        { name: 'Glow', opacity: 140, sprite: 'mining/ui/stack/place_glow' },
        { name: 'BtnBg', sprite: paths.placeHandBgGray },
        { name: 'Hand', x: -56, anchor: [0.5, 0.24], sprite: paths.placeHandGray },
        { name: 'PlaceText', x: 34, y: 21, label: onTone('放置', 'gold', 46) },
        words('SubText', [0, -31, 170, 28], 21, { text: '超时自动放置', color: '#4a2c10', bold: true }),
      ],
    },
    {
      name: 'Actor',
      x: 66,
      y: 14,
      size: [208, 76],
      button: 0.97,
      children: [
        glass('LabelBg', 180, 56, { x: 14 }),
        words('ActorLabel', [36, 0, 116, 30], 22, { ...white, text: '2号麦放置' }),
        { name: 'AvatarImage', x: -66, size: [72, 72] },
      ],
    },
    glass('Countdown', 92, 64, {
      x: -104,
      y: -122,
      children: [
        row('Seconds', [
          { name: 'Number', label: overRock('', 42) },
          { name: 'Unit', label: overRock('秒', 20) },
        ]),
      ],
    }),
  ],
};

/**
 * Starts inactive, since the banner shows only while its view plays it. A long mine name shrinks
 * to fit the 380 wide title.
 */
export const tierToast: NodeSpec = {
  name: 'StackMineTierToast',
  active: false,
  sprite: paths.tierToastBg,
  children: [{ name: 'Title', size: [380, 64], label: golden('', 42, { overflow: 'shrink' }) }],
};

/**
 * Has a node for each name in DELTA_DIGITS, all starting with the picture of 0.
 * StackScoreDeltaView places them, swaps their pictures and turns off those a short number doesn't
 * need.
 */
export const scoreDelta: NodeSpec = {
  name: 'StackScoreDelta',
  active: false,
  children: [
    { name: 'Plus', sprite: paths.scorePlus },
    ...DELTA_DIGITS.map((name) => ({ name, sprite: `${paths.scoreDigitPrefix}0` })),
  ],
};

/**
 * `satisfies` checks each value as a NodeSpec without widening the type of the table's keys.
 */
export const prefabs = {
  [MiningUiPaths.prefabStackSeatCard]: seatCard,
  [MiningUiPaths.prefabStackScoreBar]: scoreBar,
  [MiningUiPaths.prefabStackMineProgress]: mineProgress,
  [MiningUiPaths.prefabStackPlacePanel]: placePanel,
  [MiningUiPaths.prefabStackTierToast]: tierToast,
  [MiningUiPaths.prefabStackScoreDelta]: scoreDelta,
} satisfies Record<string, NodeSpec>;
