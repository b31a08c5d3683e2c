/*
 * Describes the catch card as plain data: a mask over the screen, and a content node with two
 * layouts and one close button. Both layouts are built at once, and `FishingFishResult` shows one
 * and fills it. It finds nodes by name, so the layouts use the same names for the same things and
 * share the helpers here, which differ only in height and size. Texts that depend on the catch
 * start out empty.
 */
import type { NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { row } from '#framework/ui/kit/Layout';
import { mask, ribbon, type ToneName, words } from '#framework/ui/kit/specs';
import { FishingUiPaths as paths } from '#games/fishing/core/resources/FishingUiPaths';
import { RARE_LEVELS } from '#games/fishing/ui/rareLevels';
import { golden, icon, overWater, sea, text } from '#games/fishing/ui/specs';
import { FishingFishResult } from './FishingFishResult';

const COIN_TEXT_GAP = 12;
/**
 * Every level in `RARE_LEVELS` needs an entry, since `titles` looks up its ribbon's tone here.
 */
const TITLE_TONES = { A: 'green', S: 'blue', SS: 'pink', SSS: 'red' } satisfies Record<string, ToneName>;

/** The fish in its bubble, with the burst of light behind it. */
const fishDisplay = (y: number, scale: number): NodeSpec[] => [
  { name: 'SpineEffect', y },
  {
    name: 'FishDisplay',
    y,
    scale,
    children: [icon('Bubble', paths.fishResultBubble, 216), { name: 'FishIcon', size: [169, 151] }],
  },
];

/**
 * The name must stay `FishNameLabel` in both layouts, as `apply` writes to it without asking which
 * one shows.
 */
const fishName = (y: number, fontSize: number) =>
  words('FishNameLabel', [0, y, 400, 56], fontSize, overWater('', fontSize, { color: '#ffffff' }));

const caption = (y: number) => text('Caption', { text: '获得奖励', fontSize: 22, color: sea.foam }, { y });
const time = (y: number) => text('TimeLabel', { fontSize: 22, color: sea.foam }, { y });
/**
 * This spec and `goldValue` stand in both layouts: the normal one puts the figure first, the rare
 * one the coin.
 */
const goldIcon = icon('GoldIcon', paths.fishResultGoldCoin, 52);
const goldValue = text('GoldValue', golden('', 44));

const silver = (y: number): NodeSpec => ({
  name: 'SilverReward',
  y,
  size: [222, 52],
  // The 26 is half of the height of 52, so the two belong together.
  graphics: (pen) => pen.box(26).fill('#0be2ff', 40).box(26).stroke('#0be2ff', 2.4, 110),
  children: [
    row(
      'Silver',
      [icon('SilverIcon', paths.fishResultSilverCoin, 36), text('SilverValue', overWater('', 24))],
      {
        gap: COIN_TEXT_GAP,
      },
    ),
  ],
});

/**
 * Active from the start, while the rare layout waits hidden until `apply` chooses.
 */
const normal: NodeSpec = {
  name: 'NormalGroup',
  children: [
    { name: 'Card', y: 76, size: [480, 580], sprite: paths.fishResultNormalCard, blocksTouch: true },
    ...fishDisplay(196, 1.1),
    ribbon('鱼儿上钩！', 'gold', { y: 362 }),
    fishName(46, 40),
    caption(-2),
    row('GoldRow', [goldValue, goldIcon], { y: -48, gap: COIN_TEXT_GAP }),
    silver(-112),
    time(-170),
  ],
};

/**
 * The ribbons lie on one spot, each named by its level, so that `apply` can show `TitleFrames/SS`
 * and hide the others.
 */
const titles = RARE_LEVELS.map((level) => ribbon(`${level}级稀有鱼`, TITLE_TONES[level], { name: level }));

const rare: NodeSpec = {
  name: 'RareGroup',
  active: false,
  children: [
    { name: 'Card', y: 30, size: [507, 720], sprite: paths.fishResultRareCard, blocksTouch: true },
    ...fishDisplay(164, 1.45),
    { name: 'TitleFrames', y: 386, scale: 1.1, children: titles },
    fishName(-32, 46),
    caption(-88),
    row('GoldRow', [goldIcon, goldValue], { y: -138, gap: COIN_TEXT_GAP }),
    silver(-208),
    time(-274),
  ],
};

/**
 * The mask has a `FillScreen` of its own and stands outside `Content`, so the card's opening scale
 * and fade leave it alone. It comes first, to lie behind the card.
 */
export const prefabs = {
  [paths.prefabFishResult]: {
    name: 'FishingFishResult',
    with: [FillScreen, FishingFishResult],
    children: [
      { ...mask(180, '#000000'), button: 1, blocksTouch: true, with: [FillScreen] },
      { name: 'Content', children: [normal, rare, icon('CloseBtn', paths.fishResultClose, 72)] },
    ],
  },
} satisfies Record<string, NodeSpec>;
