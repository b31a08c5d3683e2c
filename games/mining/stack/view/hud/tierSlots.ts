import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';

const { oreStone, oreCopper, oreSilver, oreGold, oreDiamond } = MiningUiPaths.stack;

/** By a tier's place in its list, whatever the server calls it: its nodes on the progress bar, and its picture. */
export const TIER_SLOTS = [
  { name: 'TierStone', y: -192, icon: oreStone },
  { name: 'TierCopper', y: -96, icon: oreCopper },
  { name: 'TierSilver', y: 0, icon: oreSilver },
  { name: 'TierGold', y: 96, icon: oreGold },
  { name: 'TierDiamond', y: 192, icon: oreDiamond },
] as const;
