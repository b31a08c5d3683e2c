import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { progressBar } from '#framework/ui/kit/ProgressBar';
import { button, icon, ink, type Look, onTone, popup, words } from '#framework/ui/kit/specs';
import { Tabs } from '#framework/ui/kit/Tabs';
import { closeButton } from '#framework/ui/kit/theme';
import { OrderCellMetrics as M } from '#games/restaurant/orders/OrderCellMetrics';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { CASH, CHEF_HAT, kitchen, kitchenPanel } from '#games/restaurant/ui/specs';
import { OrderGridView } from './OrderGridView';
import { OrderPopup } from './OrderPopup';
import { orderCard } from './orderCard.prefab';

const ART = 'restaurant/ui/order';
const WIDTH = M.gridWidth;
/** Where the words of a block begin. */
const LEFT = 16 - WIDTH / 2;

const block = (name: string, y: number, height: number, children: NodeSpec[], look = 'plain'): NodeSpec => ({
  name,
  y,
  size: [WIDTH, height],
  sprite: `${ART}/img_order_block_${look}`,
  children,
});

const text = (name: string, words: string, fontSize: number, look: Look = {}): NodeSpec => ({
  name,
  label: { text: words, fontSize, bold: true, color: kitchen.cocoa, ...look },
});

const heading = (y: number, picture: string, title: string, ...more: NodeSpec[]): NodeSpec =>
  row('Heading', [icon('Icon', picture, 32), text('Caption', title, 23), ...more], {
    x: LEFT,
    y,
    gap: 8,
    anchor: [0, 0.5],
  });

const figure = (name: string, x: number, y: number): NodeSpec => ({
  name,
  x,
  y,
  anchor: [0, 0.5],
  richText: { fontSize: 22 },
});

const complete = block('ModuleComplete', 512, 54, [
  heading(1, `${ART}/ic_order_tab_clipboard`, '今日完成订单情况'),
  row('Stats', [figure('FamilyDone', 0, 0), figure('MyDone', 0, 0)], { x: -LEFT, gap: 18, anchor: [1, 0.5] }),
]);

const revenue = block('ModuleRevenue', 424, 112, [
  heading(32, CASH, '今日营业情况'),
  figure('FamilyRev', LEFT + 40, -1),
  figure('MyRev', LEFT + 40, -31),
]);

const mystery = block(
  'ModuleMystery',
  317,
  92,
  [
    heading(21, `${ART}/ic_order_mystery`, '富豪神秘订单', {
      name: 'TagSlotBoost',
      size: [104, 32],
      sprite: `${ART}/img_order_tag_mystery`,
      children: [{ name: 'LblSlotBoost', y: 1, label: onTone('', 'violet', 21) }],
    }),
    progressBar('ProgressBg', [150, 21, 216, 20], {
      tone: 'gold',
      children: [{ name: 'LblProgress', label: onTone('', 'gold', 20) }],
    }),
    words('Desc', [-4, -20, 512, 28], 21, { text: '家族每消费20万银币，富豪神秘订单坑位+5', align: 'left' }),
    {
      name: 'BtnHelp',
      x: 286,
      y: 21,
      size: [56, 56],
      reach: [8, 12],
      button: 0.9,
      children: [icon('Icon', `${ART}/ic_order_help`, 32)],
    },
  ],
  'mystery',
);

const fact = (name: string, x: number, caption: string, value: NodeSpec): NodeSpec => ({
  name,
  x,
  y: -38,
  children: [
    { ...text('Caption', caption, 19, { bold: false, color: ink.text }), y: 16 },
    { ...value, y: -13 },
  ],
});

const status = block(
  'StatusBar',
  194,
  144,
  [
    heading(47, CHEF_HAT, '我的订单状态'),
    {
      name: 'Body',
      children: [
        {
          name: 'DishGroup',
          x: -242,
          y: -20,
          children: [
            { name: 'Dish', size: [116, 92] },
            { name: 'Cook', x: 44, y: -30, size: [32, 32] },
            words('DishName', [240, 32, 320, 30], 24, { bold: true, align: 'left', color: kitchen.cocoa }),
          ],
        },
        fact('EstGroup', -124, '订单耗时', { name: 'EstValue', richText: { fontSize: 25, bold: true } }),
        fact('LeftGroup', -14, '剩余耗时', { name: 'LeftValue', richText: { fontSize: 25, bold: true } }),
        fact(
          'RevGroup',
          108,
          '订单收益',
          words('RevenueValue', [0, 0, 130, 32], 25, { bold: true, color: kitchen.herb }),
        ),
        button('BtnPutBack', '放回', { x: 244, y: -22, size: [124, 68], tone: 'red' }),
      ],
    },
    {
      name: 'Empty',
      y: -20,
      children: [
        { ...icon('Clipboard', `${ART}/ic_order_empty_clipboard`, 84), x: -222 },
        words('Headline', [60, 18, 440, 32], 26, { text: '当前无订单', bold: true, align: 'left' }),
        words('Hint', [60, -18, 440, 28], 21, {
          text: '分分秒秒都是钞票，别错过赚钱的机会！',
          align: 'left',
        }),
      ],
    },
  ],
  'status',
);

const tab = (name: string, x: number, title: NodeSpec[]): NodeSpec => ({
  name,
  x,
  size: [240, 49],
  reach: [10, 10],
  button: 1,
  children: [
    { name: 'SelectedIcon', size: [240, 49], sprite: `${ART}/img_order_tab_on` },
    { name: 'NormalIcon', size: [240, 49], sprite: `${ART}/img_order_tab_off` },
    row('TitleRow', title, { y: 2, gap: 4 }),
  ],
});

const tabs: NodeSpec = {
  name: 'Tabs',
  y: 86,
  with: [Tabs],
  children: [
    tab('TabAll', -136, [
      text('Title', '全部订单', 23),
      text('ParenL', '（', 23),
      icon('CountIcon', `${ART}/ic_order_tab_clipboard`, 32),
      text('CountNum', '0', 23, { color: '#e0246c' }),
      text('ParenR', '）', 23),
    ]),
    tab('TabExpired', 136, [text('Title', '失效订单', 23)]),
  ],
};

const grid: NodeSpec = {
  name: 'OrderGrid',
  y: -216,
  size: [WIDTH, 532],
  mask: {},
  with: [
    component(ScrollView, { inertia: false }),
    component(ListView, { cell: [M.width, M.height], gap: [M.gapX, M.gapY], columns: M.cols }),
    component(OrderGridView, { card: orderCard }),
  ],
  children: [{ name: 'Content' }],
};

const footerButton = (name: string, x: number, sprite: string, children: NodeSpec[]): NodeSpec => ({
  name,
  x,
  size: [288, 84],
  sprite,
  button: true,
  children,
});

const footer: NodeSpec = {
  name: 'Footer',
  y: -533,
  children: [
    footerButton('BtnDelete', -156, 'common/button_off', [
      { ...icon('Icon', `${ART}/ic_order_delete`, 36), x: -40 },
      { name: 'Label', x: 24, label: onTone('删除', 'red', 32) },
      { ...text('TipLabel', '仅族长/副族长可操作', 20, { bold: false, color: '#666666' }), y: -16 },
    ]),
    footerButton('BtnClaim', 156, 'common/button_green', [
      { ...icon('Icon', CHEF_HAT, 46), x: -44, y: 3 },
      { name: 'Label', x: 24, y: 2, label: onTone('认领', 'green', 34) },
    ]),
  ],
};

// The board is as wide as the screen, which would cut a button on its corner.
const close = closeButton('BtnClose', 314, 596);

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.orderPopup]: popup(
    OrderPopup,
    kitchenPanel(700, 1218, '家族订单', [complete, revenue, mystery, status, tabs, grid, footer, close], {
      close: null,
    }),
  ),
};
