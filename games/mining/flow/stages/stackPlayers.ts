/*
 * Gives the stack its two players and finds the seat whose turn it is from the active player's id.
 */
import { toText } from '#framework/core/helpers/record';
import { seatName, seatOfMember } from '#games/mining/flow/seats/seatRecords';
import { dataCenter } from '#games/mining/models';
import { isPlayerSeat } from '#games/mining/room/mic/seatNumbers';
import type { StackPlayer, StackState } from '#games/mining/stack/StackTypes';

/** Seat 2's player and seat 3's. The server's `participants` count before who sits there now. */
export function stackPlayers(participants: readonly string[] = []): [StackPlayer, StackPlayer] {
  // A list of any length but two is ignored whole, and both ids then come from the seats.
  const [leftId = '', rightId = ''] = participants.length === 2 ? participants.map(toText) : [];
  const left = playerAt(2, leftId);
  const right = playerAt(3, rightId);
  // The two ids must differ, or the turn couldn't be traced to one seat.
  return [left, right.id === left.id ? { ...right, id: 'local-seat-3' } : right];
}

/** The seat whose turn it is. */
export function activeSeat({ players, activePlayerIndex }: StackState): number {
  const micNum = seatOfMember(players[activePlayerIndex]?.id ?? '')?.micNum ?? 0;
  // An id that leads to no player seat falls back on the order: index 1 is seat 3, anything else
  // seat 2.
  if (isPlayerSeat(micNum)) return micNum;
  return activePlayerIndex === 1 ? 3 : 2;
}

function playerAt(micNum: number, participantId: string): StackPlayer {
  const id = participantId || dataCenter().mic.seatAt(micNum)?.memberId || `local-seat-${micNum}`;
  return { id, name: seatOfMember(participantId)?.nickname || seatName(micNum) };
}
