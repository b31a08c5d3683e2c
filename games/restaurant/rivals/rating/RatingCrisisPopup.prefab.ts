import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, list, popup, words } from '#framework/ui/kit/specs';
import { Tabs } from '#framework/ui/kit/Tabs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { rivalInk, warningBar } from '#games/restaurant/rivals/look';
import { starRow } from '#games/restaurant/rivals/stars';
import { CARD, HOLLOW, kitchen, kitchenPanel, overKitchen } from '#games/restaurant/ui/specs';
import { RatingCrisisPopup } from './RatingCrisisPopup';
import { REVIEW_ROW } from './reviewRow';

const { rating } = RestaurantUiPaths;

const figure = (name: string, title: string, x: number, y: number): NodeSpec =>
  row(
    `${name}Line`,
    [
      { name: `${name}Prefix`, label: { text: title, fontSize: 24, bold: true, color: rivalInk.dark } },
      { name, label: { fontSize: 30, bold: true, color: rivalInk.red } },
    ],
    { x, y },
  );

const ratingBar: NodeSpec = {
  name: 'RatingBar',
  y: 436,
  size: [616, 124],
  sprite: CARD,
  children: [
    figure('LabScore', '当前评分：', -176, 26),
    starRow(-176, -18, 42),
    {
      name: 'Divider',
      x: -44,
      size: [3, 76],
      opacity: 90,
      sprite: { frame: 'common/white', color: ink.soft },
    },
    { name: 'Face', x: 14, y: 2, size: [84, 84], sprite: rating.angryFace },
    figure('LabToday', '今日差评记录：', 174, 2),
  ],
};

function tab(name: string, x: number, title: string, count: string): NodeSpec {
  const size = [300, 76] as const;
  const outline = { color: kitchen.cocoa, width: 2.5 };
  return {
    name,
    x,
    size,
    button: 0.95,
    children: [
      { name: 'SelectedIcon', size, sprite: 'common/button_red' },
      { name: 'NormalIcon', size, sprite: 'common/tab_off' },
      row(
        'Words',
        [
          { name: 'Label', label: overKitchen(title, 28) },
          { name: count, richText: { fontSize: 22, bold: true, outline } },
        ],
        { y: 3, gap: 6 },
      ),
    ],
  };
}

const reviews: NodeSpec = {
  name: 'ListWrap',
  y: 280,
  anchor: [0.5, 1],
  size: [616, 708],
  sprite: HOLLOW,
  children: [
    list(
      'Scroll',
      { cell: REVIEW_ROW, gap: [0, 8], padding: [4, 4] },
      { pin: { left: 4, right: 4, top: 8, bottom: 8 } },
    ),
    {
      name: 'Empty',
      y: -270,
      children: [
        { name: 'Picture', sprite: rating.releasedCatHappy },
        words('Praise', [0, -150, 500, 44], 32, { text: '餐厅口碑声名远扬', bold: true }),
        words('KeepOn', [0, -196, 500, 36], 26, { text: '继续保持！', color: ink.soft }),
      ],
    },
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.ratingCrisisPopup]: popup(
    RatingCrisisPopup,
    kitchenPanel(680, 1150, '餐厅口碑', [
      ratingBar,
      {
        name: 'Tabs',
        y: 326,
        with: [Tabs],
        children: [
          tab('TabRecv', -156, '收到差评', 'RecvCount'),
          tab('TabSent', 156, '我方差评', 'SentCount'),
        ],
      },
      reviews,
      warningBar('CrisisTip', [0, -378, 616, 60], '差评危机中，订单营业额-50%', 28),
      {
        name: 'FooterRecv',
        y: -464,
        children: [
          button('BtnClear', '解除差评', { size: [320, 88], tone: 'gold' }),
          words('RoleTip', [0, -62, 500, 28], 21, { text: '仅家族长/副家族长可操作', color: ink.soft }),
        ],
      },
      { name: 'FooterSent', y: -488, children: [button('BtnOk', '我知道了', { size: [320, 88] })] },
    ]),
  ),
};
