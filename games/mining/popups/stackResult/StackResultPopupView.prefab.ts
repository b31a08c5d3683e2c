/*
 * Lays out the result of the stacking challenge from top to bottom: faces and score, two combo
 * figures, the unlocked mine and a bar with the countdown. The view finds these nodes by name and
 * fills them, so the names are a contract between the two. Texts and pictures that depend on the
 * result start out empty or with a placeholder.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { turningRays } from '#framework/ui/kit/rays';
import { ink, onTone, popup, words } from '#framework/ui/kit/specs';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { golden, mine, minePanel, overRock } from '#games/mining/ui/specs';
import { StackResultPopupView } from './StackResultPopupView';

const number = (name: string): NodeSpec => ({ name, label: { fontSize: 44, bold: true, color: '#e07a10' } });

const score: NodeSpec[] = [
  { name: 'AvatarLeft', x: -206, y: 306, size: [128, 128] },
  { name: 'AvatarRight', x: 206, y: 306, size: [128, 128] },
  { name: 'Laurels', y: 292, sprite: MiningUiPaths.stack.resultLaurel },
  words('ScoreTitle', [0, 370, 200, 40], 28, { text: '本局得分', bold: true }),
  { name: 'ScoreValue', y: 300, size: [160, 110], label: golden('0', 88, { overflow: 'shrink' }) },
];

/**
 * The name is the stem of three node names: 'Combo' gives ComboCard, ComboTitle and ComboFigure.
 * The value's label is named by the caller, as the view writes to it directly. At x -140 and 140,
 * two cards 264 wide leave a gap of 16.
 */
const figure = (name: string, x: number, title: string, value: NodeSpec[]): NodeSpec => ({
  name: `${name}Card`,
  x,
  y: 142,
  size: [264, 124],
  sprite: 'common/card',
  children: [
    words(`${name}Title`, [0, 30, 220, 34], 25, { text: title }),
    row(`${name}Figure`, value, { y: -16, gap: 6 }),
  ],
});

/**
 * The icon has no frame and both labels are empty until the view knows the mine; with a server
 * that can be some time after opening.
 */
const unlocked: NodeSpec = {
  name: 'TierCard',
  y: -118,
  size: [544, 364],
  sprite: MiningUiPaths.stack.resultCardLarge,
  children: [
    turningRays(52, 270, '#ffd873'),
    { name: 'OreIcon', y: 56, size: [190, 190], sprite: { frame: null } },
    row(
      'Unlocked',
      [
        { name: 'UnlockText', label: overRock('', 32) },
        { name: 'TierName', label: golden('', 46) },
      ],
      { y: -80, gap: 12 },
    ),
    words('TierRange', [0, -136, 480, 36], 25, { color: mine.gem }),
  ],
};

/**
 * The view binds no tap to this name; it listens on the whole content. The small faces overlap by
 * 12, being 60 wide and 48 apart, and the timer is moved right to clear them.
 */
const enter: NodeSpec = {
  name: 'EnterButton',
  y: -376,
  size: [500, 100],
  sprite: 'common/button_gold',
  children: [
    { name: 'MiniAvatarLeft', x: -190, y: 3, size: [60, 60] },
    { name: 'MiniAvatarRight', x: -142, y: 3, size: [60, 60] },
    row(
      'Timer',
      [
        { name: 'TimerNumber', label: onTone('3', 'gold', 40) },
        { name: 'TimerText', label: onTone('', 'gold', 32) },
      ],
      { x: 56, y: 3 },
    ),
  ],
};

const content = minePanel(
  640,
  940,
  '堆叠挑战完成',
  [
    ...score,
    figure('Combo', -140, '最高连击', [
      number('ComboValue'),
      { name: 'ComboUnit', label: { text: '次', fontSize: 25, color: ink.text } },
    ]),
    figure('ComboScore', 140, '连击得分', [number('ComboScoreValue')]),
    unlocked,
    enter,
  ],
  { close: null, button: 1 },
);

/**
 * Keyed by the same path that the view gives as its prefabPath.
 */
export const prefabs = {
  [MiningUiPaths.prefabStackResultPopup]: popup(StackResultPopupView, content),
} satisfies Record<string, NodeSpec>;
