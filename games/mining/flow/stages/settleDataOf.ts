/*
 * Builds what the settlement view shows from a round's board result. Coins, silver and ores are
 * summed over the players, each of the two playing seats gets a side with its name, face and rows,
 * and the relation between the seats decides whether the coins count double. If the session
 * already has a settlement from the server, these local figures go through it before they are
 * returned.
 */
import { toCount } from '#framework/core/helpers/record';
import type { MiningRoundResult } from '#games/mining/board/MiningRoundResult';
import { seatOfMember } from '#games/mining/flow/seats/seatRecords';
import { applyMiningSessionSettlement } from '#games/mining/match/MiningSettleData';
import { buildSettleRows } from '#games/mining/match/MiningSettleRows';
import type {
  MiningPlayerResult,
  MiningSettleData,
  MiningSettleSide,
} from '#games/mining/match/MiningSettleTypes';
import { hasMiningRelation } from '#games/mining/match/miningSettleTexts';
import { dataCenter } from '#games/mining/models';
import { otherPlayerSeat } from '#games/mining/room/mic/seatNumbers';

/** What the settlement shows: the board's result with the seats' faces, and the server's figures if they have come. */
export function settleDataOf(sessionId: string, result: MiningRoundResult): MiningSettleData {
  const { mining, mic } = dataCenter();
  const { players, spectator } = result;
  // A result without players counts as its own single player, so the sums below still have one
  // entry to work on.
  const counted = players.length > 0 ? players : [result];
  const baseCoin = toCount(counted.reduce((sum, { coin }) => sum + coin, 0));
  const relation = mic.relation.type;
  // With a relation, a base of 50 gives a bonus of 50 * (2 - 1) = 50 and a total of 100; without
  // one the bonus is 0 and the total stays 50.
  const factor = hasMiningRelation(relation) ? 2 : 1;
  const data: MiningSettleData = {
    sessionId,
    selfMemberId: mining.selfMemberId,
    spectator,
    caster: sideOf(players[0], 2),
    reeler: sideOf(players[1], 3),
    relation,
    ores: counted.flatMap(({ ores }) => ores),
    baseCoin,
    relationBonus: baseCoin * (factor - 1),
    roundCoin: baseCoin * factor,
    roundSilver: counted.reduce((sum, { silver }) => sum + silver, 0),
    doubleBaseCoin: toCount(result.coin) * factor,
    showDoubleBtn: factor === 1 && !spectator,
    doublePeerMemberId: mic.seatAt(otherPlayerSeat(mic.onMic ? mic.selfMicNum : 2))?.encId,
  };
  const settlement = mining.getSessionSettlement(sessionId);
  return settlement ? applyMiningSessionSettlement(data, settlement) : data;
}

/** A local round's players have no member ids, and go by their seat. */
function sideOf(player: MiningPlayerResult | undefined, micNum: number): MiningSettleSide {
  // A known member is looked up by id, wherever they sit now; `micNum` then only serves the
  // fallback name.
  const seat = player?.memberId ? seatOfMember(player.memberId) : dataCenter().mic.seatAt(micNum);
  const ores = player?.ores ?? [];
  return {
    memberId: player?.memberId || seat?.memberId,
    nick: seat?.nickname || `${micNum}号麦`,
    avatarUrl: seat?.avatar,
    oreCount: player?.count ?? 0,
    rareCount: ores.filter(({ rare }) => rare).length,
    coin: player?.coin ?? 0,
    rows: buildSettleRows(ores),
  };
}
