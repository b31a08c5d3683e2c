/*
 * Takes the mentor offer from the bridge on each call and drops it unless the phase and the seats
 * still fit.
 */
import { MiningBridge } from '#games/mining/host/MiningBridge';
import {
  type MentorEntry,
  mentorEntriesAllowed,
  mentorEntryForViewer,
} from '#games/mining/host/MiningRoomEntries';
import { dataCenter } from '#games/mining/models';
import { leaderIdsOf, ownIds, type RoomOwner } from './roomOwner';

/** The host's mentor offer, if it is for the own member and still fits who sits where. */
export function currentMentorEntry(room: RoomOwner, hostUid: string): MentorEntry | null {
  const entry = MiningBridge.roomEntries?.mentor;
  if (!entry || !mentorEntriesAllowed(dataCenter().mining.phase)) return null;
  // A baishi offer ends once its teacher is not on seat 1. Other kinds skip this test.
  if (entry.kind === 'baishi' && !idsOnSeat(1).includes(entry.teacherId)) return null;
  return mentorEntryForViewer(entry, ownIds(), idsOnSeat(3), leaderIdsOf(room, hostUid));
}

/**
 * Gives both kinds of id without blanks. A free seat gives an empty list.
 */
function idsOnSeat(micNum: number): string[] {
  const seat = dataCenter().mic.occupantAt(micNum);
  return [seat?.encId, seat?.memberId].flatMap((id) => id || []);
}
