import {
  asRecord,
  type Fields,
  isRecord,
  listOf,
  numberOf,
  textOf,
  toNumber,
} from '#framework/core/helpers/record';
import type {
  FishingCatchEntry,
  FishingContributionSide,
  FishingEndedInfo,
} from '#games/fishing/core/FishingTypes';
import { parseRareLevel } from '#games/fishing/core/fishingFields';

const BREAKS = ['peer_abort', 'host_quit'] as const;
const RELATIONS = ['friend', 'cp', 'playmate'] as const;

/** The result of a match, from the payload of its "ended" event. */
export function parseEnded(payload: Fields): FishingEndedInfo {
  const reason = textOf(payload, 'reason');
  const relation = textOf(payload, 'relation_type').toLowerCase();
  return {
    reason: BREAKS.find((known) => known === reason) ?? (reason ? 'normal' : ''),
    fishCoinReeler: toNumber(payload.fish_coin_reeler),
    fishCoinCaster: toNumber(payload.fish_coin_caster),
    fishSilverReeler: toNumber(payload.fish_silver_reeler),
    fishSilverCaster: toNumber(payload.fish_silver_caster),
    contribution: parseContribution(payload.contribution),
    fishes: listOf(payload, 'fishes').filter(isRecord).map(parseCatch),
    doubleEligible: payload.relation_double_eligible === true,
    doubleDeadlineMs: toNumber(payload.double_deadline_ms),
    relationType: RELATIONS.find((known) => known === relation) ?? 'none',
  };
}

function parseCatch(fish: Fields, index: number): FishingCatchEntry {
  return {
    order: toNumber(fish.round_no) || index + 1,
    fishName: textOf(fish, 'fish_name', 'name'),
    fishCoin: toNumber(fish.coin),
    rare: fish.rare === true || fish.rare === 'rare' || fish.rarity === 'rare',
    rareLevel: parseRareLevel(textOf(fish, 'rare_level', 'rareLevel')),
    fishIcon: textOf(fish, 'fish_icon', 'fishIcon', 'icon'),
    silverReward: toNumber(fish.silver),
  };
}

function parseContribution(contribution: unknown): FishingEndedInfo['contribution'] {
  const { reeler, caster } = asRecord(contribution);
  if (!isRecord(reeler) && !isRecord(caster)) return null;
  return { reeler: parseContributionSide(reeler), caster: parseContributionSide(caster) };
}

function parseContributionSide(side: unknown): FishingContributionSide {
  return {
    perfectCnt: numberOf(side, ['perfect_cnt', 'perfectCnt']),
    greatCnt: numberOf(side, ['great_cnt', 'greatCnt']),
    perfectBonusBp: numberOf(side, ['perfect_bonus_bp', 'perfectBonusBp']),
    greatBonusBp: numberOf(side, ['great_bonus_bp', 'greatBonusBp']),
    rodName: textOf(side, 'rod_name', 'rodName'),
    rodLevel: numberOf(side, ['rod_level', 'rodLevel']),
    rodBonusBp: numberOf(side, ['rod_bonus_bp', 'rodBonusBp']),
    totalDamage: numberOf(side, ['total_damage', 'totalDamage']),
  };
}
