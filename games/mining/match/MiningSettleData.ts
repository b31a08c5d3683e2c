/*
 * Prepares settlement data for display in two independent steps. One fills the gaps in a record
 * and groups its ores; the other overlays the server's results for the same session and works out
 * the totals and the doubling offer from them. Both return new objects and leave their input as it
 * was, though applying a settlement of another session hands back the data itself.
 */
import { isRecord, toNumber } from '#framework/core/helpers/record';
import { aggregateMiningDrops, buildSettleRows } from './MiningSettleRows';
import type {
  MiningPlayerResult,
  MiningSessionSettlement,
  MiningSettleData,
  MiningSettleSide,
} from './MiningSettleTypes';
import { hasMiningRelation } from './miningSettleTexts';

/** Groups the ores and puts numbers and lists where a caller left them out. */
export function normalizeMiningSettleData(data: MiningSettleData): MiningSettleData {
  // Taken out so that the key can be left off when it is undefined; toNumber would otherwise put a
  // value where the caller gave none.
  const { doubleBaseCoin } = data;
  return {
    ...data,
    caster: normalizeSide(data.caster),
    reeler: normalizeSide(data.reeler),
    ores: aggregateMiningDrops(Array.isArray(data.ores) ? data.ores : []),
    roundCoin: toNumber(data.roundCoin),
    roundSilver: toNumber(data.roundSilver),
    ...(doubleBaseCoin === undefined ? {} : { doubleBaseCoin: toNumber(doubleBaseCoin) }),
  };
}

/**
 * The side itself may be missing at run time despite its type, hence the optional chaining
 * throughout.
 */
function normalizeSide(side: MiningSettleSide): MiningSettleSide {
  // Typed as unknown because the entries are unchecked until the filter below drops those that are
  // not records with a string name.
  const rows: unknown[] = Array.isArray(side?.rows) ? side.rows : [];
  return {
    memberId: side?.memberId,
    nick: side?.nick ?? '',
    avatarUrl: side?.avatarUrl,
    oreCount: toNumber(side?.oreCount),
    rareCount: toNumber(side?.rareCount),
    coin: toNumber(side?.coin),
    rows: rows.filter((row) => isRecord(row) && typeof row.name === 'string') as MiningSettleSide['rows'],
  };
}

/** Puts the server's numbers in the place of the board's; a settlement of another session changes nothing. */
export function applyMiningSessionSettlement(
  data: MiningSettleData,
  settlement: MiningSessionSettlement,
): MiningSettleData {
  // Must come first: the numbers of another session would otherwise overwrite this board.
  if (data.sessionId !== settlement.sessionId) return data;
  const { players, doubleCoins } = settlement;
  const coinsOf = (list: MiningPlayerResult[]) => sum(list.map(({ coin }) => coin));
  // A member without an entry in doubleCoins has no bonus.
  const bonusOf = (list: MiningPlayerResult[]) => sum(list.map(({ memberId }) => doubleCoins[memberId] ?? 0));
  const own = players.filter(({ memberId }) => memberId === data.selfMemberId);
  // A viewer who is not among the settled players is a spectator, and so is one without a
  // selfMemberId that matches.
  const spectator = own.length === 0;
  // A spectator sees the doubling base of all players together, a player only their own.
  const counted = spectator ? players : own;
  // With 100 coins for 'a', 40 for 'b' and a bonus of 40 for 'b', roundCoin is 180, while
  // doubleBaseCoin is 100 for 'a', 80 for 'b' and 180 for a spectator. Doubling is offered only to
  // a player without a relation who has no bonus yet. The ores are listed catch by catch here;
  // grouping them is left to normalizeMiningSettleData.
  return {
    ...data,
    spectator,
    caster: settledSide(data.caster, players, 0),
    reeler: settledSide(data.reeler, players, 1),
    ores: players.flatMap(({ ores }) => ores),
    baseCoin: coinsOf(players),
    relationBonus: bonusOf(players),
    roundCoin: coinsOf(players) + bonusOf(players),
    roundSilver: sum(players.map(({ silver }) => silver)),
    doubleBaseCoin: coinsOf(counted) + bonusOf(counted),
    showDoubleBtn: !spectator && !hasMiningRelation(data.relation) && bonusOf(own) === 0,
  };
}

function settledSide(side: MiningSettleSide, players: MiningPlayerResult[], index: number): MiningSettleSide {
  // A known member id is looked up wherever the player stands in the list. The index, 0 for the
  // caster and 1 for the reeler, serves only cards without an id, so an unknown id never shows
  // someone else's numbers.
  const player = side.memberId ? players.find(({ memberId }) => memberId === side.memberId) : players[index];
  if (!player) return side;
  // The nick and avatar stay the board's. The ore count is the server's and may differ from the
  // number of listed ores, whereas rare ones are counted from that list.
  return {
    ...side,
    memberId: player.memberId,
    coin: player.coin,
    oreCount: player.count,
    rareCount: player.ores.filter(({ rare }) => rare).length,
    rows: buildSettleRows(player.ores),
  };
}

/**
 * Starts from 0, so an empty list gives 0 instead of making reduce throw.
 */
function sum(values: number[]): number {
  return values.reduce((total, value) => total + value, 0);
}
