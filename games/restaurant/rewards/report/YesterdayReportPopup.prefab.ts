/*
 * Lays out the report as two like boards, one for the family and one for its members, above a
 * single button. Each board has a title, a summary and a scrolling list whose rows are all built
 * in advance. The code that fills the boards hides the rows it has no entry for and finds the rest
 * by name, so both boards must keep the same names inside.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { column, row } from '#framework/ui/kit/Layout';
import { button, ink, onTone, popup, type ToneName, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { kitchen, kitchenPanel } from '#games/restaurant/ui/specs';
import { YesterdayReportPopup } from './YesterdayReportPopup';

const art = RestaurantUiPaths.hallRewards;
/**
 * This also caps what is shown, as entries are matched to existing rows and any further ones are
 * left out.
 */
const MOST_ROWS = 8;

const plain = (name: string, text = ''): NodeSpec => ({
  name,
  label: { text, fontSize: 23, color: ink.text },
});
const number = (name: string, fontSize: number): NodeSpec => ({
  name,
  label: { fontSize, bold: true, color: kitchen.tomato },
});

/**
 * Medal and Rank share one place, and filling the row leaves just one of them visible. Reward is
 * anchored at its left edge, so when a long amount shrinks it, it still starts at -4, in line with
 * the name.
 */
const memberRow = (position: number): NodeSpec => ({
  name: `Row_${position}`,
  size: [270, 88],
  sprite: art.rowBg,
  children: [
    { name: 'Medal', x: -108, size: [48, 44], sprite: art.rank1 },
    words('Rank', [-108, 0, 40, 36], 28, { bold: true, color: ink.soft }),
    {
      name: 'Avatar',
      x: -47,
      size: [72, 72],
      mask: { shape: 'ellipse' },
      children: [{ name: 'Face', size: [72, 72], sprite: art.avatarPlaceholder }],
    },
    words('Name', [61, 17, 130, 32], 24, { bold: true, align: 'left', overflow: 'clamp' }),
    row(
      'Reward',
      [plain('Share', '瓜分'), number('Amount', 24), { name: 'Coin', size: [24, 24], sprite: art.coin }],
      { x: -4, y: -17, anchor: [0, 0.5], gap: 3 },
    ),
  ],
});

/**
 * The list is 344 high while eight rows need 760, so it is masked and scrolls. Columns and rows
 * lay out their children themselves, which lets the total and its unit stay together whatever the
 * number's length.
 */
const board = (name: string, x: number, sprite: string, title: string, tone: ToneName): NodeSpec => ({
  name,
  x,
  y: 36,
  size: [296, 532],
  sprite,
  children: [
    { name: 'Tab', x: 18, y: 238, label: onTone(title, tone, 28) },
    { name: 'SummaryBg', y: 158, sprite: art.summaryBg },
    column(
      'Summary',
      [plain('Caption'), row('Total', [number('Number', 32), plain('Unit', '银币')], { gap: 4 })],
      { y: 158 },
    ),
    {
      name: 'ListHost',
      y: -78,
      size: [270, 344],
      mask: {},
      with: [component(ScrollView, { elastic: true })],
      children: [
        column(
          'Content',
          Array.from({ length: MOST_ROWS }, (_, i) => memberRow(i + 1)),
          { gap: 8 },
        ),
      ],
    },
  ],
});

/**
 * The boards stand 312 apart and are 296 wide, which leaves 16 between them.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.yesterdayReportPopup]: popup(
    YesterdayReportPopup,
    kitchenPanel(700, 780, '昨日战绩', [
      board('FamilyCol', -156, art.boardFamily, '家族榜', 'gold'),
      board('PersonalCol', 156, art.boardPersonal, '个人榜', 'blue'),
      button('BtnOk', '知道了', { y: -298, size: [416, 100] }),
    ]),
  ),
};
