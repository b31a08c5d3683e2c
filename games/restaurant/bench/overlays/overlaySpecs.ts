import { component, type NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, onTone, roundButton, words } from '#framework/ui/kit/specs';
import { COOK_BENCH_H, COOK_BENCH_W } from '#games/restaurant/bench/CookBenchAssets';
import { HOLLOW, kitchen, kitchenPanel } from '#games/restaurant/ui/specs';
import { type CookAddItemKind, CookAddItemPopupView, OVERLAY_PICTURES } from './CookAddItemPopupView';
import { CookRareFishPopupView } from './CookRareFishPopupView';

/**
 * A window over the dimmed bench. It keeps clear of what is drawn above the bench: the station's panels at the top, and
 * the room's floating buttons at the right.
 */
const overlay = (name: string, view: NodeSpec['with'], title: string, children: NodeSpec[]): NodeSpec => ({
  name,
  size: [COOK_BENCH_W, COOK_BENCH_H],
  active: false,
  blocksTouch: true,
  with: view,
  children: [
    {
      name: 'Dim',
      size: [COOK_BENCH_W, COOK_BENCH_H],
      opacity: 140,
      sprite: { frame: 'common/white', color: '#241408' },
    },
    kitchenPanel(580, 510, title, children, { x: -66, y: -44 }),
  ],
});

const note = (name: string, label: string, y: number, text = ''): NodeSpec =>
  row(
    name,
    [
      { name: 'InfoIcon', sprite: `${OVERLAY_PICTURES}info` },
      { name: label, label: { text, fontSize: 22, color: ink.text } },
    ],
    { y, gap: 8 },
  );

const itemCard = (index: number): NodeSpec => ({
  name: `Card${index}`,
  x: (index - 1) * 174,
  size: [170, 244],
  button: 0.97,
  children: [
    { name: 'Bg', size: [170, 244], sprite: `${OVERLAY_PICTURES}card_normal` },
    { name: 'Icon', y: 34, size: [132, 132] },
    words('NameLab', [0, -54, 146, 36], 28, { bold: true }),
    words('CountLab', [0, -88, 146, 28], 21),
    {
      name: 'BonusBadge',
      x: -38,
      y: 104,
      sprite: `${OVERLAY_PICTURES}badge_green`,
      children: [
        {
          name: 'BonusLab',
          size: [76, 32],
          label: {
            ...onTone('', 'green', 23),
            outline: { color: kitchen.cocoa, width: 2.5 },
            overflow: 'shrink',
          },
        },
      ],
    },
    { name: 'Check', x: 60, y: 100, sprite: `${OVERLAY_PICTURES}check` },
  ],
});

const itemOverlay = (name: string, kind: CookAddItemKind, title: string, tip: string) =>
  overlay(name, [component(CookAddItemPopupView, { kind })], title, [
    { name: 'CardList', y: 54, children: [0, 1, 2].map(itemCard) },
    note('TipRow', 'TipLab', -98, tip),
    {
      name: 'BtnRow',
      y: -172,
      children: [
        button('BtnMall', '去商城', { x: -122, size: [216, 82], tone: 'gold' }),
        button('BtnAdd', '添加', { x: 122, size: [216, 82] }),
      ],
    },
  ]);

const fishCard = (name: string, x: number, bonus: string, badge: string): NodeSpec => ({
  name,
  x,
  size: [260, 204],
  sprite: `${OVERLAY_PICTURES}card_normal`,
  children: [
    { name: 'Fish', x: -60, y: 24, size: [124, 100] },
    words('NameLab', [58, 58, 118, 34], 25, { bold: true }),
    {
      name: 'StockPill',
      x: 58,
      y: 18,
      size: [116, 44],
      sprite: 'common/pill',
      children: [words('StockLab', [0, 1, 96, 28], 21)],
    },
    {
      name: 'QtyBar',
      y: -58,
      size: [170, 44],
      sprite: 'common/field',
      children: [
        words('QtyLab', [0, 0, 90, 40], 30, { bold: true }),
        { ...roundButton('BtnMinus', 'minus', [-80, 0], 58), reach: [8, 8] },
        { ...roundButton('BtnPlus', 'plus', [80, 0], 58), reach: [8, 8] },
      ],
    },
    {
      name: 'Tag',
      x: -80,
      y: 92,
      sprite: OVERLAY_PICTURES + badge,
      children: [
        {
          name: 'Label',
          size: [78, 32],
          label: {
            ...onTone(bonus, 'green', 21),
            outline: { color: kitchen.cocoa, width: 2.5 },
            overflow: 'shrink',
          },
        },
      ],
    },
  ],
});

const rareFishOverlay = overlay('CookRareFishPopup', [CookRareFishPopupView], '添加稀有鱼', [
  {
    name: 'TipBanner',
    y: 150,
    size: [524, 74],
    sprite: HOLLOW,
    children: [
      words('Headline', [0, 15, 490, 32], 24, {
        text: '添加1条，提升营业额 100~500%',
        bold: true,
        color: kitchen.tomato,
      }),
      words('Limits', [0, -16, 512, 28], 21, {
        text: '至尊鱼1条+100%（上限5条）；七彩鱼1条+500%（上限3条）',
      }),
    ],
  },
  {
    name: 'Body',
    children: [
      {
        name: 'Products',
        y: -2,
        children: [
          fishCard('CardSupreme', -132, '+100%', 'badge_green'),
          fishCard('CardRainbow', 132, '+500%', 'badge_orange'),
        ],
      },
      note('ConfirmRow', 'ConfirmLab', -124),
      button('BtnAdd', '添加', { y: -183, size: [260, 76] }),
    ],
  },
]);

export const overlaySpecs: NodeSpec[] = [
  itemOverlay('CookAddPlatePopup', 'plate', '添加盘子', '一个订单只能添加一次盘子'),
  itemOverlay('CookAddSeasonPopup', 'season', '添加调料', '一个订单每个调料只能添加一次'),
  rareFishOverlay,
];
