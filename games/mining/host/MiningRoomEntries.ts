/*
 * Reads the host's side entries into a fixed shape and decides when and to whom they are shown.
 * Parsing fills gaps with hidden or zero values, so that readers need no checks of their own once
 * they have an entry. The mentor offer is stricter: it is dropped whole if its ids don't fit
 * together, and whether a viewer sees it is decided apart from the other entries.
 */
import { clamp } from '#framework/core/helpers/numbers';
import { asRecord, firstOf, numberOf, recordsOf, textOf } from '#framework/core/helpers/record';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';

export const MINING_ROOM_ENTRIES_CHANGED = 'mining:room-entries-changed';

declare module '#framework/core/EventManager' {
  interface BusEvents {
    [MINING_ROOM_ENTRIES_CHANGED]: null;
  }
}

/** An offer to take an apprentice ("shoutu") or a master ("baishi"). */
export interface MentorEntry {
  kind: 'shoutu' | 'baishi';
  /**
   * The one the offer is aimed at: the student for 'shoutu', the teacher for 'baishi'.
   */
  targetId: string;
  studentId: string;
  teacherId: string;
}

/** The host's own features that have a button at the room's side. */
export interface RoomEntries {
  roomId: string;
  /** `progress` is in degrees. */
  redPacket: { visible: boolean; action: string; amountText: string; progress: number; remainSec: number };
  hostTask: { visible: boolean; scoreText: string; rank: number };
  graduation: { visible: boolean; unread: boolean };
  mentor: MentorEntry | null;
  banners: { id: string; image: string; text: string; textColor: string }[];
}

export type RoomEntryKind =
  'redPacket' | 'hostTask' | 'graduation' | 'banner' | 'mentorShoutu' | 'mentorBaishi';

/** Null unless the payload names its room. */
export function parseRoomEntries(payload: unknown): RoomEntries | null {
  // A number becomes text here, so room 12 is kept as '12'.
  const roomId = textOf(payload, 'roomId');
  if (!roomId) return null;
  const { redPacket, hostTask, graduation, mentor } = asRecord(payload);
  // Only the boolean `true` counts; a 1 or the text 'true' leaves the entry hidden.
  const isVisible = (entry: unknown) => firstOf(entry, 'visible') === true;
  // An amount of '12.50 元' becomes '12.50', and an empty one '0.00'. Progress stays within 0 to
  // 360, and banners without an id or an image are left out.
  return {
    roomId,
    redPacket: {
      visible: isVisible(redPacket),
      action: textOf(redPacket, 'action') || 'hidden',
      amountText: textOf(redPacket, 'amountText').replace(/[\s元]+$/, '') || '0.00',
      progress: clamp(numberOf(redPacket, 'progress'), 0, 360),
      remainSec: Math.max(0, numberOf(redPacket, 'remainSec')),
    },
    hostTask: {
      visible: isVisible(hostTask),
      scoreText: textOf(hostTask, 'scoreText') || '0',
      rank: Math.max(0, numberOf(hostTask, 'rank')),
    },
    graduation: { visible: isVisible(graduation), unread: firstOf(graduation, 'unread') === true },
    mentor: readMentor(mentor),
    banners: recordsOf(payload, 'banners')
      .map((banner) => ({
        id: textOf(banner, 'id'),
        image: textOf(banner, 'image'),
        text: textOf(banner, 'text'),
        textColor: textOf(banner, 'textColor'),
      }))
      .filter(({ id, image }) => id && image),
  };
}

function readMentor(entry: unknown): MentorEntry | null {
  const kind = firstOf(entry, 'kind');
  if (kind !== 'shoutu' && kind !== 'baishi') return null;
  const targetId = textOf(entry, 'targetId');
  const studentId = textOf(entry, 'studentId');
  const teacherId = textOf(entry, 'teacherId');
  // Both ids are needed and must differ, since nobody can be their own master.
  if (!studentId || !teacherId || studentId === teacherId) return null;
  // With student 7 and teacher 9, a 'shoutu' must target 7 and a 'baishi' 9; any other target
  // voids the offer.
  return targetId === (kind === 'shoutu' ? studentId : teacherId)
    ? { kind, targetId, studentId, teacherId }
    : null;
}

export function roomEntriesVisible(
  isChatExpanded: boolean,
  isStacking: boolean,
  entries: RoomEntries | null,
): boolean {
  if (!isChatExpanded || isStacking || !entries) return false;
  const { redPacket, hostTask, graduation, banners } = entries;
  // The mentor offer isn't counted, so it alone doesn't make these entries visible.
  return redPacket.visible || hostTask.visible || graduation.visible || banners.length > 0;
}

export function mentorEntriesAllowed(phase: MiningPhase): boolean {
  return phase === MiningPhase.Idle || phase === MiningPhase.Ready;
}

/** The entry, if it is between the room's host and the player on seat 3, and the viewer is the one to ask. */
export function mentorEntryForViewer(
  entry: MentorEntry | null | undefined,
  viewerIds: readonly string[],
  seat3Ids: readonly string[],
  hostIds: readonly string[],
): MentorEntry | null {
  // Each person may go by several ids, so one match in each list is enough.
  if (!entry || !seat3Ids.includes(entry.studentId) || !hostIds.includes(entry.teacherId)) return null;
  // The viewer must be the side that isn't the target: with teacher 9 as host and student 7 on
  // seat 3, a 'shoutu' is shown to 9 and a 'baishi' to 7.
  return viewerIds.includes(entry.kind === 'shoutu' ? entry.teacherId : entry.studentId) ? entry : null;
}
