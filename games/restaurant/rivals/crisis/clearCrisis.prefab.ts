/*
 * Lays out both popups around the end of a crisis, the question and the result. Small builders
 * make the pieces that recur, constants hold the cards, and the exported record puts them together
 * under the paths that the popup classes name. Fixed wording stands here, while the amounts and
 * the star label are left empty for the classes to write by node name.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, popup, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { rivalInk } from '#games/restaurant/rivals/look';
import { starRow } from '#games/restaurant/rivals/stars';
import { CARD, CASH, golden, HOLLOW, kitchen, kitchenPanel, SLATE } from '#games/restaurant/ui/specs';
import { ClearCrisisConfirmPopup } from './ClearCrisisConfirmPopup';
import { ClearCrisisSuccessPopup } from './ClearCrisisSuccessPopup';

const { rating } = RestaurantUiPaths;

/**
 * Both popups have a headline and a note, and only the height and the words differ.
 */
const headline = (y: number, text: string) =>
  words('Headline', [0, y, 600, 52], 38, { text, bold: true, color: kitchen.tomato });

const note = (y: number, text: string) => words('Note', [0, y, 560, 30], 22, { text, color: ink.soft });

/**
 * With its centre at 18 and a height of 236, the card reaches down to -100. The benefits start at
 * -202 + 86 = -116, so a change of either size eats into a gap of 16. ClearCrisisConfirmPopup
 * writes the cost into `AmountLab`.
 */
const costCard: NodeSpec = {
  name: 'CostCard',
  y: 18,
  size: [608, 236],
  sprite: SLATE,
  children: [
    words('CostTitle', [0, 80, 540, 36], 26, {
      text: '本次消耗家族营业额',
      bold: true,
      color: kitchen.cream,
    }),
    row(
      'AmountPad',
      [
        { name: 'Cash', sprite: CASH },
        { name: 'AmountLab', label: golden('', 60) },
      ],
      { y: 20, gap: 12 },
    ),
    words('Rule', [0, -64, 560, 68], 22, {
      text: '按危机触发时今日家族营业额的10%计算\n金额已锁定，不随当前营业额变化，最少5万',
      color: '#cfe3d8',
      lineHeight: 32,
    }),
  ],
};

/**
 * An icon above its label. The label is 180 wide and the columns are 196 apart, which leaves 16
 * between neighbours.
 */
const benefit = (x: number, text: string, icon: string): NodeSpec => ({
  name: 'Benefit',
  x,
  children: [
    { name: 'Icon', y: 24, size: [84, 84], sprite: icon },
    words('Label', [0, -46, 180, 34], 25, { text, bold: true }),
  ],
});

/**
 * The outer labels end at 196 + 90 = 286, inside the card's half width of 304. A longer label or a
 * fourth column would need new positions.
 */
const benefits: NodeSpec = {
  name: 'Benefits',
  y: -202,
  size: [608, 172],
  sprite: HOLLOW,
  children: [
    benefit(-196, '恢复5星评分', rating.releaseStar),
    benefit(0, '差评值清零', rating.releaseClean),
    benefit(196, '今日免受差评', rating.releaseShield),
  ],
};

/**
 * `value` is the name of the label node, not its text; the success popup fills it later. The title
 * covers x -264 to -24 and the value 24 to 264, so they meet in neither direction. `more` is added
 * last, for extras such as the stars.
 */
const infoRow = (name: string, y: number, title: string, value: string, more: NodeSpec[] = []): NodeSpec => ({
  name,
  y,
  children: [
    words('Name', [-144, 0, 240, 40], 28, { text: title, align: 'left' }),
    words(value, [144, 0, 240, 44], 32, { bold: true, color: rivalInk.red, align: 'right' }),
    ...more,
  ],
});

/**
 * The rows are 69 apart. Two of them share the label name `Val`, so the row names are part of the
 * path by which ClearCrisisSuccessPopup finds them; the rating's `StarLab` is unique and is found
 * by name alone.
 */
const infoCard: NodeSpec = {
  name: 'InfoCard',
  y: -122,
  size: [608, 236],
  sprite: CARD,
  children: [
    infoRow('RowRating', 72, '当前评分', 'StarLab', [starRow(90, 2, 42)]),
    infoRow('RowCrisis', 3, '当前差评值', 'Val'),
    infoRow('RowCost', -66, '本次消耗营业额', 'Val'),
  ],
};

/**
 * Each entry pairs a layout with the class that drives it, so the button names must stay those
 * that the class listens to: `BtnCancel` and `BtnConfirm` in the question, `BtnOk` in the result.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.clearCrisisConfirmPopup]: popup(
    ClearCrisisConfirmPopup,
    kitchenPanel(680, 980, '解除差评危机', [
      { name: 'Cat', y: 310, sprite: rating.releaseCatWorried },
      headline(176, '刷好评，挽回餐厅口碑'),
      costCard,
      benefits,
      note(-314, '保护持续至今日24:00'),
      button('BtnCancel', '暂不处理', { x: -152, y: -394, size: [280, 88], tone: 'blue' }),
      button('BtnConfirm', '确认解除', { x: 152, y: -394, size: [280, 88] }),
    ]),
  ),
  [RestaurantPrefabPaths.clearCrisisSuccessPopup]: popup(
    ClearCrisisSuccessPopup,
    kitchenPanel(680, 860, '危机解除', [
      { name: 'Rays', y: 240, size: [340, 340], sprite: 'common/rays' },
      { name: 'Cat', y: 240, sprite: rating.releasedCatHappy },
      headline(96, '餐厅口碑恢复啦'),
      words('Sub', [0, 42, 560, 36], 26, { text: '订单营业额已恢复正常' }),
      infoCard,
      button('BtnOk', '我知道了', { y: -306, size: [320, 88] }),
      note(-374, '今日差评记录仍保留'),
    ]),
  ),
};
