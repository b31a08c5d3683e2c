import { isRecord, listOf, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import { MicState } from '#games/restaurant/mic/MicState';

/** What the host's own screens need of someone in the room. */
export interface RoomMember {
  uid: string;
  id: string;
  name: string;
  avatar: string;
  family: string;
  familyId: number;
  role: number;
  /** The seat's number; 0 without one. */
  seat: number;
  isMuted: boolean;
  /** Played by the server. */
  isCompanion: boolean;
}

export const readMembers = (room: unknown): RoomMember[] =>
  listOf(room, 'member_list')
    .filter(isRecord)
    .map((member) => ({
      uid: textOf(member, 'uid'),
      id: textOf(member, 'member_id'),
      name: textOf(member, 'nickname'),
      avatar: textOf(member, 'avatar_url'),
      family: textOf(recordOf(member, 'family'), 'name'),
      familyId: numberOf(recordOf(member, 'family'), 'id'),
      role: numberOf(member, 'family_role'),
      seat: numberOf(member, 'mic_num'),
      isMuted: member.mic_state === MicState.Off,
      isCompanion: member.is_companion === true,
    }));
