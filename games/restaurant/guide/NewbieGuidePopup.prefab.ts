import type { NodeSpec } from '#engine/view/build';
import { everywhere, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { GLASS, kitchen, kitchenPanel, overKitchen } from '#games/restaurant/ui/specs';
import { GuideCookStep } from './GuideCookStep';
import { GuideHand } from './GuideHand';
import { NewbieGuidePopup } from './NewbieGuidePopup';

const art = RestaurantUiPaths.guide;
const PICTURE_Y = 90;

/** Points at this place of the page's picture. */
const hand = (x: number, y: number): NodeSpec => ({
  name: 'GuideHand',
  x,
  y: PICTURE_Y + y,
  with: [GuideHand],
  children: [
    { name: 'Light', size: [130, 130], sprite: 'common/glow' },
    { name: 'Hand', x: -48, y: -72, size: [120, 120], scale: [-1, 1], sprite: 'common/pointer' },
  ],
});

const cooking: NodeSpec[] = [
  {
    name: 'CookLoopHost',
    y: PICTURE_Y - 20,
    children: [{ name: 'Loop', skeleton: { path: 'restaurant/spine/guide/pot', paused: true } }],
  },
  { name: 'TimerBg', y: PICTURE_Y - 160, size: [320, 56], sprite: GLASS },
  { name: 'CookTimer', y: PICTURE_Y - 160, label: overKitchen('', 28) },
];

const PAGES: {
  title: string;
  picture: string;
  lines: string[];
  extras?: NodeSpec[];
  with?: NodeSpec['with'];
}[] = [
  {
    title: '认领订单',
    picture: art.step1,
    lines: ['客人点单啦！', '打开「订单」，挑一道鱼够用的菜'],
    extras: [hand(40, -70)],
  },
  {
    title: '上麦开火',
    picture: art.step2,
    lines: ['麦位就是灶台', '煎炸煮蒸烤，坐对灶台才能开火'],
    extras: [hand(170, 66)],
  },
  {
    title: '加点好料',
    picture: art.step3,
    lines: ['摆盘、调料、稀有鱼', '让菜更值钱，还可能撞上极品配方'],
  },
  {
    title: '看好火候',
    picture: art.step4,
    lines: ['翻面、加油、关小火', '忙不过来，就喊家人来帮忙'],
    extras: cooking,
    with: [GuideCookStep],
  },
  {
    title: '出餐冲榜',
    picture: art.step5,
    lines: ['每一单都算家族营业额', '和家人一起冲上榜单，瓜分银币'],
  },
];

const dots = (current: number) =>
  PAGES.map(
    (_, i): NodeSpec => ({
      name: 'Dot',
      x: 34 * (i - (PAGES.length - 1) / 2),
      y: -288,
      size: i === current ? [20, 20] : [14, 14],
      sprite: { frame: 'common/disc', color: i === current ? kitchen.tomato : '#e8c9a0' },
    }),
  );

const steps = PAGES.map(
  ({ title, picture, lines, extras = [], with: components }, i): NodeSpec => ({
    name: `Step${i + 1}`,
    size: [720, 1600],
    active: false,
    with: components,
    children: [
      kitchenPanel(660, 740, title, [], { close: null, name: 'Sheet', blocksTouch: false }),
      { name: 'Picture', y: PICTURE_Y, sprite: picture },
      words('Headline', [0, -172, 560, 50], 38, { text: lines[0], bold: true, color: kitchen.tomato }),
      words('Advice', [0, -228, 560, 40], 28, { text: lines[1] }),
      ...dots(i),
      ...extras,
      {
        name: 'Hint',
        y: -430,
        label: overKitchen(i < PAGES.length - 1 ? '点击屏幕继续' : '点击屏幕，开始营业', 30),
      },
    ],
  }),
);

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.newbieGuidePopup]: {
    name: 'NewbieGuidePopup',
    with: [NewbieGuidePopup],
    children: [
      { name: 'DimBg', pin: everywhere, opacity: 200, sprite: { frame: 'common/white', color: '#241408' } },
      { name: 'Steps', children: steps },
      { name: 'ClickArea', pin: everywhere, button: 1 },
      {
        name: 'SkipBtn',
        pin: { top: 170, right: 28, safe: true },
        sprite: art.skip,
        button: true,
        reach: [12, 12],
        children: [{ name: 'Label', x: -12, label: overKitchen('跳过', 28) }],
      },
    ],
  },
};
