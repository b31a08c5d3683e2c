/*
 * Describes the card of one catch: picture, name, coins and, where there is any, silver. A rare
 * fish gets its level's background and mark, or the general rare ones when its level isn't a known
 * one. CatchGrid builds the card and then loads the picture into "Fish", which is left without a
 * sprite here.
 */
import type { NodeSpec } from '#engine/view/build';
import { row } from '#framework/ui/kit/Layout';
import { words } from '#framework/ui/kit/specs';
import type { FishingCatchEntry } from '#games/fishing/core/FishingTypes';
import { FishingUiPaths as paths } from '#games/fishing/core/resources/FishingUiPaths';
import { rareLevelOf } from '#games/fishing/ui/rareLevels';
import { golden, icon, overWater, sea, text } from '#games/fishing/ui/specs';

/**
 * CatchGrid reckons with this height too: its rows are 148 apart, which leaves 8 between cards.
 */
export const CARD_HEIGHT = 140;

const BACKGROUNDS = {
  A: paths.settleFishCardA,
  S: paths.settleFishCardS,
  SS: paths.settleFishCardSs,
  SSS: paths.settleFishCardSss,
};

/** One catch in the settlement. The fish's picture goes into its child "Fish". */
export function fishCardSpec(fish: FishingCatchEntry): NodeSpec {
  const level = rareLevelOf(fish.rareLevel);
  const rareBackground = level ? BACKGROUNDS[level] : paths.settleFishCardRare;
  const hasSilver = fish.silverReward > 0;
  // Silver takes the bottom of the card, so the name and the coins move up by 18: the coins from
  // -52 to -34, with the pill at -57.
  const lift = hasSilver ? 18 : 0;
  const coins = text('Coins', { text: String(fish.fishCoin), fontSize: 18, bold: true, color: '#f02f76' });
  return {
    name: `Fish_${fish.order}`,
    size: [100, CARD_HEIGHT],
    sprite: fish.rare ? rareBackground : paths.settleFishCardNormal,
    children: [
      { name: 'Fish', y: 38, size: [72, 58] },
      ...(fish.rare ? [level ? levelMark(level) : rareTag] : []),
      words('Name', [0, lift - 22, 88, 40], 18, {
        text: fish.fishName,
        color: sea.deep,
        lineHeight: 20,
        wrap: true,
        valign: 'bottom',
      }),
      row('CoinRow', [coins, icon('Coin', paths.settleIconCoin, 18)], { y: lift - 52, gap: 2 }),
      ...(hasSilver ? [silverPill(fish.silverReward)] : []),
    ],
  };
}

/**
 * Anchored at its left edge, so that "A" and "SSS" start at the same place.
 */
const levelMark = (level: string) => text('Level', golden(level, 18), { x: -44, y: 56, anchor: [0, 0.5] });

const rareTag: NodeSpec = {
  name: 'RareTag',
  y: 57,
  sprite: paths.settleTagRare,
  children: [text('Label', overWater('稀有', 18))],
};

const silverPill = (silver: number) =>
  row(
    'SilverPill',
    [text('Silver', { text: `+${silver}`, fontSize: 18 }), icon('Icon', paths.settleIconSilver, 20)],
    { y: -57, gap: 2, padding: [8, 0], graphics: (pen) => pen.box(10).fill(sea.deep, 190) },
  );
