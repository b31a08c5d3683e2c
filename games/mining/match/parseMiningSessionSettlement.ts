/*
 * Turns the untyped result of a session into a settlement, or into null. Most ids and amounts are
 * read under a snake case or a camel case name and brought to plain text or a count. Players and
 * harvests get one shape first and then go to buildMiningPlayerResults, which makes the result of
 * each player; the double coins go past it, straight into a record by member id.
 */
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  listOf,
  recordOf,
  toCount,
  toText,
} from '#framework/core/helpers/record';
import { buildMiningPlayerResults, type MiningSettledHarvest } from './MiningPlayerResults';
import type { MiningSessionSettlement } from './MiningSettleTypes';

/** Anything but the result of a match that was played to its end gives null. */
export function parseMiningSessionSettlement(payload: unknown): MiningSessionSettlement | null {
  const result = asRecord(payload);
  const sessionId = toText(firstOf(result, 'session_id', 'sessionId'));
  // Junk entries and players without an id have to go before the length is checked: [{ base_coin:
  // 5 }] leaves nobody and so gives null.
  const players = listOf(result, 'players')
    .filter(isRecord)
    .map(playerOf)
    .filter(({ memberId }) => memberId);
  // Compared as it came, without toText, so ' NORMAL' is no finish.
  const finished = firstOf(result, 'terminal_reason', 'terminalReason') === 'NORMAL';
  if (!sessionId || !finished || players.length === 0) return null;
  // The ids are made unique, but the totals keep their repeats. Of a repeated member's double
  // coins the last entry wins: 5 and then 6 gives 6.
  return {
    sessionId,
    decisionId: toText(firstOf(result, 'decision_id', 'decisionId')),
    revision: toCount(result.revision),
    players: buildMiningPlayerResults({
      players: [...new Set(players.map(({ memberId }) => memberId))],
      harvests: listOf(result, 'harvests').filter(isRecord).map(harvestOf),
      totals: players,
      ores: [],
    }),
    doubleCoins: Object.fromEntries(players.map(({ memberId, doubleCoin }) => [memberId, doubleCoin])),
  };
}

function playerOf(player: Fields) {
  return {
    memberId: toText(firstOf(player, 'member_id', 'memberId')),
    coin: toCount(firstOf(player, 'base_coin', 'baseCoin')),
    silver: toCount(player.silver),
    doubleCoin: toCount(firstOf(player, 'double_coin', 'doubleCoin')),
  };
}

/**
 * The kind is compared strictly with three spellings, so the number 3 is a chest while the text
 * '3' counts as normal.
 */
function harvestOf(harvest: Fields): MiningSettledHarvest {
  const chest = recordOf(harvest, 'chest_reward');
  return {
    captureId: toText(firstOf(harvest, 'capture_id', 'captureId')),
    oreId: toText(firstOf(harvest, 'ore_id', 'oreId')),
    memberId: toText(firstOf(harvest, 'member_id', 'memberId')),
    mineralId: toText(firstOf(harvest, 'mineral_id', 'mineralId')),
    coin: toCount(harvest.coin),
    silver: toCount(harvest.silver),
    name: toText(harvest.name),
    icon: toText(harvest.icon),
    kind: [3, 'chest', 'MINING_ORE_CHEST'].some((kind) => kind === harvest.kind) ? 'chest' : 'normal',
    category: toCount(harvest.category),
    spec: toCount(harvest.spec),
    chestReward: { chestId: toText(chest.chest_id), name: toText(chest.name) },
  };
}
