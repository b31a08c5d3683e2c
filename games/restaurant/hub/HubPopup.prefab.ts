/*
 * Describes the hub popup as a tree of plain node specs, which `prefabs` offers under the popup's
 * path. Small helpers build the texts, avatars and cards; four sections made from them are stacked
 * on one long page, which scrolls over the wall while the house front stays in place. Positions
 * are worked out by hand from the middle of the parent, so a change to one height means moving its
 * neighbours.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import {
  button,
  everywhere,
  ink,
  type Look,
  mask,
  onTone,
  roundButton,
  type ToneName,
  toneInk,
  words,
} from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CHEF_HAT, GLASS, golden, kitchen, overKitchen, SLATE, titleSign } from '#games/restaurant/ui/specs';
import { HubPopup } from './HubPopup';

const { hub: art, hallRewards: ranks } = RestaurantUiPaths;
/**
 * Sections are 680 wide, with their left edge at -340, so rows that start here keep 36 units of
 * margin.
 */
const LEFT = -304;

/**
 * `look` overrides single label settings, such as the colour. A `label` inside `more` would
 * replace the whole label, because the spread is shallow.
 */
const text = (name: string, fontSize: number, look: Look = {}, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  label: { fontSize, color: ink.text, ...look },
  ...more,
});
const caption = (title: string, more?: Partial<NodeSpec>) => text('Caption', 25, { text: title }, more);
const figure = (name: string) => text(name, 28, { bold: true, color: kitchen.tomato });
const remark = (name: string) => text(name, 21, { color: '#9a7048' });
/**
 * The anchor sits on the left edge, so a row grows to the right as its figures get longer and its
 * start stays in line with the other rows. `as const` keeps the anchor a pair instead of a list of
 * numbers.
 */
const fromLeft = (y: number, x = LEFT) => ({ x, y, anchor: [0, 0.5], gap: 10 }) as const;

const avatar = (name: string, x: number, y: number, size: number): NodeSpec => ({
  name,
  x,
  y,
  size: [size, size],
  with: [component(RoundAvatar, { face: ranks.avatarPlaceholder })],
});

/** A card with its title on a red tab. `y` is the middle. */
const section = (name: string, title: string, y: number, height: number, children: NodeSpec[]): NodeSpec => ({
  name,
  y,
  size: [680, height],
  sprite: art.section,
  children: [{ name: 'Heading', x: -212, y: height / 2 - 32, label: onTone(title, 'red', 28) }, ...children],
});

/**
 * Gives two nodes to spread into a section: a caption and, 42 units below it, the figure. The
 * columns stand 204 apart and a figure is 190 wide, which leaves 14 between neighbours; a longer
 * number shrinks instead of running into the next.
 */
const chalked = (name: string, title: string, x: number): NodeSpec[] => [
  text('Caption', 22, { text: title, color: '#d7e6dc' }, { x, y: -2 }),
  { name, x, y: -44, size: [190, 44], label: golden('', 32, { overflow: 'shrink' }) },
];

/**
 * The sections keep 14 units between them. This one reaches from 492 down to 172, and the next,
 * with its middle at -14 and a height of 344, starts at 158.
 */
const family = section('SecFamily', 'Quendril战绩', 332, 320, [
  { ...roundButton('BtnInfo', 'question', [296, 120], 52, 'gold'), reach: [12, 12] },
  caption('家族名称', { x: LEFT, y: 68, anchor: [0, 0.5] }),
  words('TvFamilyName', [56, 68, 480, 38], 28, { text: '我的家族', bold: true, align: 'left' }),
  { name: 'Board', y: -22, size: [628, 118], sprite: SLATE },
  ...chalked('TvFamilyOrders', '累计完成订单', -204),
  ...chalked('TvFamilyRevenue', '今日营业额', 0),
  ...chalked('TvFamilyRank', '今日排行榜', 204),
  row(
    'FamilyBonusRow',
    [caption('预计奖金：'), figure('TvFamilyBonus'), { name: 'Coin', sprite: ranks.coin }],
    {
      y: -112,
      gap: 6,
    },
  ),
]);

/**
 * The three rows lie 50 units apart, at -16, -66 and -116.
 */
const mine = section('SecMine', '我的战绩', -14, 344, [
  button('BtnOrderHistory2', '我的订单历史', { x: 204, y: 128, tone: 'gold', size: [232, 64], fontSize: 25 }),
  avatar('MyAvatar', -264, 58, 76),
  words('TvMyName', [48, 58, 512, 40], 30, { text: '我', bold: true, align: 'left' }),
  row(
    'MyOrdersRow',
    [caption('我的累计完成订单'), figure('TvMyOrders'), remark('TvMyFamilyRank')],
    fromLeft(-16),
  ),
  row('MyRevenueRow', [caption('我的今日营业额'), figure('TvMyRevenue')], fromLeft(-66)),
  row('MyRankRow', [caption('个人榜排名'), figure('TvMyRank'), remark('TvMyBonus')], fromLeft(-116)),
]);

/** The winner stands in the middle, as on a podium. */
const PODIUM = [
  { x: 0, y: 54, size: 76, medal: ranks.rank1 },
  { x: -94, y: 46, size: 62, medal: ranks.rank2 },
  { x: 94, y: 46, size: 62, medal: ranks.rank3 },
];

/**
 * `more` can replace the place or the button setting but not the children, which come after it.
 * `kind` keeps the avatars of the two cards apart, as in "FAvatar1" and "PAvatar1". A medal
 * overlaps the lower right of its avatar: for the winner, 76 wide at (0, 54), it lands at (32,
 * 24).
 */
const rankCard = (name: string, kind: string, tone: ToneName, lines: string[], more: Partial<NodeSpec>) => ({
  name,
  y: -32,
  button: 0.97,
  ...more,
  children: [
    ...PODIUM.flatMap(({ x, y, size, medal }, i): NodeSpec[] => [
      avatar(`${kind}Avatar${i + 1}`, x, y, size),
      { name: 'Medal', x: x + size / 2 - 6, y: y - size / 2 + 8, scale: 0.8, sprite: medal },
    ]),
    { name: 'Enter', y: -34, label: onTone(lines[0]!, tone, 30) },
    text('About', 21, { text: lines[1], color: toneInk[tone], bold: true }, { y: -76 }),
  ],
});

/**
 * The section's own heading titles the family card on the left, so only the personal card on the
 * right needs a heading of its own.
 */
const rankings = section('SecRank', '家族榜单', -360, 320, [
  text('PersonalHeading', 26, { text: '个人榜单', bold: true }, { x: 162, y: 122 }),
  rankCard('BtnRankFamily', 'F', 'gold', ['进入家族榜', '查看家族营收排名'], {
    x: -162,
    sprite: art.rankFamily,
  }),
  rankCard('BtnRankPersonal', 'P', 'blue', ['进入个人榜', '查看个人营收排名'], {
    x: 162,
    sprite: art.rankPersonal,
  }),
]);

const entry = (name: string, title: string, x: number, sprite: string): NodeSpec => ({
  name,
  x,
  y: -26,
  size: [140, 150],
  button: 0.94,
  children: [{ name: 'Icon', y: 16, sprite }, text('Label', 24, { text: title, bold: true }, { y: -56 })],
});

/**
 * The entries are 140 wide and 160 apart, which leaves 20 between them.
 */
const entries = section('SecEntry', '功能入口', -658, 248, [
  entry('BtnRules', '游戏规则', -240, art.rules),
  entry('BtnCook', '去烹饪', -80, art.cook),
  entry('BtnFish', '鱼库', 80, art.fish),
  entry('BtnOrder', '订单', 240, art.order),
]);

/** The front of the house stays at the top, and the page slides below its awning. */
const front: NodeSpec = {
  name: 'HouseFront',
  size: [720, 242],
  anchor: [0.5, 1],
  blocksTouch: true,
  children: [
    { name: 'Front', y: -170, sprite: art.front },
    titleSign('Quendril', { y: -110, scale: 0.92 }),
    { name: 'BtnBack', x: -307, y: -104, sprite: art.back, button: 0.9 },
  ],
};

/**
 * The page spans 800 to -800. The house front covers the top 242 units, down to 558, so the badge
 * and the button at 525 begin just below it. The last section ends at -782; a taller one needs a
 * taller page as well.
 */
const page: NodeSpec = {
  name: 'Content',
  size: [720, 1600],
  children: [
    row(
      'FamilyBadge',
      [
        { name: 'Hat', size: [44, 44], sprite: CHEF_HAT },
        { name: 'TvBadgeName', label: overKitchen('我的家族', 26) },
      ],
      { ...fromLeft(525, -336), padding: [18, 6], sprite: GLASS },
    ),
    button('BtnRankCenter', '榜单中心', {
      x: 232,
      y: 525,
      tone: 'gold',
      size: [212, 60],
      icon: 'common/trophy',
    }),
    family,
    mine,
    rankings,
    entries,
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.hubPopup]: {
    name: 'HubPopup',
    with: [HubPopup],
    children: [
      mask(),
      // The texts can't be read over the dark room, and the wall's picture may be late.
      { name: 'BareWall', pin: everywhere, graphics: (pen) => pen.box().fill('#ffdfae') },
      {
        name: 'PageScroll',
        pin: everywhere,
        sprite: art.wall,
        blocksTouch: true,
        with: [ScrollView],
        children: [page],
      },
      front,
    ],
  },
};
