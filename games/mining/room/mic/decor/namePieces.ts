import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import { colorRuns, type NameText, namingOf } from '#games/mining/room/nameText';

/** One part of a decorated name. A picture is as high as the line; `aspect` holds until it has loaded. */
export type NamePiece = NameText | { name: string; picture: string; aspect: number };

export const NAME_ART = 'mining/room/chat';
export const DEFAULT_ROOM_MODE = 20;

/** The badges' widths at a height of 28. */
export const BADGE_WIDTHS = {
  ic_mentor_can_accept_student: 78,
  ic_fishing_meng_new: 89.25,
  public_live_ic_new_flag: 38.8,
};
export type NameBadge = keyof typeof BADGE_WIDTHS;

/** The badge before a seated member's name, or "". Two of them only the room's owner sees. */
export function micNameBadgeOf(
  seat: MicSeatInfo | null | undefined,
  isRoomOwner: boolean,
  roomMode = DEFAULT_ROOM_MODE,
): NameBadge | '' {
  if (seat?.state !== MicState.Occupied) return '';
  const { sex, canAcceptStudent, isFishingMengNew, isMengNew = 0 } = seat;
  if (isRoomOwner && (roomMode === 20 || roomMode === 24)) {
    if (sex === 1 && (canAcceptStudent === 1 || canAcceptStudent === 2))
      return 'ic_mentor_can_accept_student';
    if (sex === 0 && isFishingMengNew === 1) return 'ic_fishing_meng_new';
  }
  return isMengNew > 0 ? 'public_live_ic_new_flag' : '';
}

/** Title, naming, name and pendant of a member, from left to right. */
export function namePiecesOf(seat: MicSeatInfo, color: string, useNameColors: boolean): NamePiece[] {
  const [title, pendant] = [seat.titleUrl?.trim(), seat.pendantUrl?.trim()];
  const naming = namingOf(seat);
  return [
    ...(title ? [{ name: 'Title', picture: title, aspect: 3 }] : []),
    ...(naming
      ? [naming.words, { name: 'NamingDecoration', picture: `${NAME_ART}/${naming.ornament}`, aspect: 1 }]
      : []),
    ...colorRuns(seat.nickname?.trim() || '矿工', useNameColors ? seat.nameColors : [], color),
    ...(pendant ? [{ name: 'Pendant', picture: pendant, aspect: 1 }] : []),
  ];
}
