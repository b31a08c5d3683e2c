/*
 * Lays out the settlement: a panel of stacked sections with the rare fish banner below it.
 * FishingSettlePopup fills it by node name, and many names are put together from a prefix and a
 * suffix, so a renamed prefix has to change there as well. The texts and numbers given here are
 * what stands until the popup writes over them.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { column, row } from '#framework/ui/kit/Layout';
import { type Look, mask, onTone, ribbon, words } from '#framework/ui/kit/specs';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { FishingUiPaths as paths } from '#games/fishing/core/resources/FishingUiPaths';
import { golden, icon, overWater, sea, text } from '#games/fishing/ui/specs';
import { FishingSettlePopup } from './FishingSettlePopup';

/**
 * The sections share this width. FishingSettlePopup repeats it as 560 when it resizes CoinBlock.
 */
const WIDTH = 560;
/**
 * One colour for each grade, the same on both players' panels.
 */
const [AMBER, CYAN] = ['#ffb800', '#0be2ff'];
const white: Look = { color: '#ffffff' };
const plain = (words: string): Look => ({ text: words, fontSize: 23, color: sea.foam });
const hollow: NodeSpec['graphics'] = (pen) => pen.box(10).fill(sea.night, 110);

/**
 * Right-aligned at one x, so that the bonuses of the grades and of the rod end on the same edge.
 */
const percent = (name: string, y: number, color: string) =>
  words(name, [97, y, 60, 30], 21, { text: '+0%', color, bold: true, align: 'right' });

/** How often a player hit one grade, and the bonus that it brought. */
const gradeLine = (prefix: string, y: number, badge: string, label: string, color: string): NodeSpec[] => [
  icon(`${prefix}Badge`, badge, 28, { x: -112, y }),
  words(`${prefix}Label`, [-48, y, 90, 30], 21, { ...white, text: label, align: 'left' }),
  words(`${prefix}Count`, [32, y, 62, 30], 21, { ...white, text: '0次', align: 'right' }),
  percent(`${prefix}Pct`, y, color),
];

/**
 * One player's panel. The name goes before nearly every label, as in CasterStatsGoodPct, so that
 * the popup can find them from its root. Avatar alone has the same name on both sides and must be
 * looked up within its panel.
 */
const stats = (name: string, x: number, title: string, verb: string, more: NodeSpec[] = []): NodeSpec => ({
  name,
  x,
  size: [274, 270],
  sprite: paths.settleStatsPanel,
  children: [
    {
      name: 'Avatar',
      x: -88,
      y: 96,
      size: [48, 48],
      with: [component(RoundAvatar, { face: paths.marqueeAvatarDefault })],
    },
    text(`${name}Title`, overWater(title, 26), { x: 18, y: 96 }),
    ...gradeLine(`${name}Perfect`, 42, paths.settleBadgeS, `完美${verb}`, AMBER),
    ...gradeLine(`${name}Good`, 6, paths.settleBadgeA, `优秀${verb}`, CYAN),
    ...more,
    text(`${name}HpTip`, { ...plain('总贡献鱼生命值'), fontSize: 22 }, { y: -72 }),
    text(`${name}Hp`, golden('0', 32), { y: -105 }),
  ],
});

/**
 * Only the reeler has a rod. At y -30 it makes a third line, 36 below the second grade as that is
 * below the first.
 */
const rodLine = [
  words('ReelerStatsRodName', [-30, -30, 186, 30], 21, { ...white, align: 'left' }),
  percent('ReelerStatsRodPct', -30, '#b4e66a'),
];

/**
 * Two panels of 274 at -143 and 143 leave 12 between them and fill the 560 exactly. Relation sits
 * at 142, across the panels' upper edge at 135, and is hidden when the players have none.
 */
const bothSides: NodeSpec = {
  name: 'Stats',
  size: [WIDTH, 270],
  children: [
    stats('CasterStats', -143, '抛竿者表现', '抛竿'),
    stats('ReelerStats', 143, '拉竿者表现', '拉杆', rodLine),
    {
      name: 'Relation',
      y: 142,
      sprite: paths.settleRelationPlaymate,
      children: [text('RelationText', onTone('', 'pink', 22), { x: 14 })],
    },
  ],
};

const header: NodeSpec = {
  name: 'Header',
  size: [WIDTH, 44],
  children: [
    ribbon('本局结算', 'gold', { y: 44 }),
    icon('CloseBtn', paths.fishResultClose, 72, { x: 300, y: 40, button: true }),
  ],
};

/**
 * The title is rich text because the number of catches in it has a colour of its own.
 */
const catchSection: NodeSpec = {
  name: 'CatchSection',
  size: [WIDTH, 32],
  sprite: paths.settleSectionDivider,
  children: [{ name: 'CatchTitle', richText: { fontSize: 22, lineHeight: 26 } }],
};

/**
 * CatchGrid works in FishGrid: it fills Cards and toggles MoreBelow. That fade is 60 tall, so at y
 * -94 it ends at -124, the lower edge of the 248 tall view. The mask cuts off cards that are
 * scrolled out.
 */
const catches: NodeSpec = {
  name: 'Catches',
  size: [WIDTH, 268],
  graphics: hollow,
  children: [
    {
      name: 'FishGrid',
      size: [540, 248],
      mask: { radius: 12 },
      blocksTouch: true,
      children: [
        { name: 'Cards' },
        { name: 'MoreBelow', y: -94, sprite: 'fishing/ui/settle/settle_more_below' },
        text('EmptyLabel', plain('这一局没有钓到鱼')),
      ],
    },
  ],
};

/** A title with its number, in the labels `${name}Title` and `${name}Value`. */
const figure = (group: string, name: string, title: string) =>
  row(group, [text(`${name}Title`, plain(title)), text(`${name}Value`, golden('0', 26))], { gap: 10 });

/**
 * A picture on the left with lines of figures beside it. The lines are anchored at their left
 * edge, so that longer numbers grow to the right and never towards the picture.
 */
const block = (name: string, picture: NodeSpec, lines: NodeSpec[]): NodeSpec => ({
  name,
  size: [WIDTH, 60],
  graphics: hollow,
  children: [{ ...picture, x: -240 }, column('Lines', lines, { x: -204, anchor: [0, 0.5], align: 'start' })],
});

/**
 * Shares and Total make two lines in CoinBlock. Without a relation the popup hides RelationBonus
 * and Total and lets the base figure carry the whole sum, so one line remains.
 */
const coinBar = column(
  'CoinBar',
  [
    block('CoinBlock', icon('CoinIcon', paths.settleIconCoin, 44), [
      row(
        'Shares',
        [figure('Base', 'BaseCoin', '基础鱼币'), figure('RelationBonus', 'RelationBonus', '关系加成')],
        {
          gap: 28,
        },
      ),
      figure('Total', 'Coin', '本局到账'),
    ]),
    block('SilverBlock', icon('SilverIcon', paths.settleIconSilver, 44), [
      figure('Silver', 'Silver', '本局获得银币'),
    ]),
  ],
  { gap: 8 },
);

/**
 * DoubleSum is centred at x 20 between the heart, which ends at -166, and the arrow at 226. The
 * popup shrinks the row when it grows wider than that space allows.
 */
const doubleButton: NodeSpec = {
  name: 'DoubleBtn',
  size: [WIDTH, 116],
  sprite: 'common/button_pink',
  button: 0.96,
  children: [
    icon('Heart', paths.settleIconHeart, 68, { x: -200, y: 2 }),
    text('DoubleTitle', onTone('成为密友，鱼币翻倍', 'pink', 30), { x: 20, y: 22 }),
    row('DoubleSum', [text('DoubleValue', golden('0', 30)), text('DoubleSub', onTone('', 'pink', 20))], {
      x: 20,
      y: -16,
      gap: 8,
    }),
    text('DoubleArrow', onTone('›', 'pink', 56), { x: 226, y: 6 }),
  ],
};

const tip = text('Tip', { ...plain('鱼币已自动发放，无需手动领取'), fontSize: 22 });

/**
 * The fish is 96 tall on a banner of 92 and raised by 8, so it rises 10 above the banner's upper
 * edge.
 */
const rareBanner: NodeSpec = {
  name: 'RareFishBanner',
  size: [520, 92],
  sprite: 'common/button_violet',
  children: [
    { name: 'Fish', x: -176, y: 8, size: [120, 96], sprite: 'fishing/ui/rare/mystery_fish' },
    text('Label', golden('下局必中稀有鱼', 36), { x: 44, y: 2 }),
  ],
};

// Columns, so that the panel closes up around what a match leaves out.
const panel = column('PanelBg', [header, bothSides, catchSection, catches, coinBar, doubleButton, tip], {
  gap: 16,
  padding: [36, 34],
  sprite: paths.settlePanelBg,
});

/**
 * The banner is a sibling of the panel in the outer column, so hiding it leaves the panel's own
 * background as it is.
 */
export const prefabs = {
  [paths.prefabSettlePopup]: {
    name: 'FishingSettlePopup',
    with: [FishingSettlePopup],
    children: [mask(180, '#000000'), column('Content', [panel, rareBanner], { gap: 16, blocksTouch: true })],
  },
} satisfies Record<string, NodeSpec>;
