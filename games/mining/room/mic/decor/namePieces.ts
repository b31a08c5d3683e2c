import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';

/** One part of a decorated name. A picture is as high as the line; `aspect` holds until it has loaded. */
export type NamePiece =
  { text: string; color: string; isOutlined?: boolean } | { name: string; picture: string; aspect: number };

export const NAME_ART = 'mining/room/chat';
export const DEFAULT_ROOM_MODE = 20;

/** The badges' widths at a height of 28. */
export const BADGE_WIDTHS = {
  ic_mentor_can_accept_student: 78,
  ic_fishing_meng_new: 89.25,
  public_live_ic_new_flag: 38.8,
};
export type NameBadge = keyof typeof BADGE_WIDTHS;

export const NAMING_COLORS: Partial<Record<string, string>> = { cp: '#ff4273', friend: '#2965fb' };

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
  const colors = useNameColors ? (seat.nameColors ?? []).filter(isHexColor) : [];
  return [
    ...(title ? [{ name: 'Title', picture: title, aspect: 3 }] : []),
    ...namingOf(seat),
    ...colorRuns(seat.nickname?.trim() || '矿工', colors.length > 0 ? colors : [color]),
    ...(pendant ? [{ name: 'Pendant', picture: pendant, aspect: 1 }] : []),
  ];
}

export function isHexColor(text: string): boolean {
  return /^#[0-9a-f]{6}$/i.test(text);
}

function namingOf({ namingName, namingType = '', namingExpireAt = 0 }: MicSeatInfo): NamePiece[] {
  const color = Object.hasOwn(NAMING_COLORS, namingType) && NAMING_COLORS[namingType];
  if (!color || !namingName || namingExpireAt <= Date.now() / 1000) return [];
  return [
    { text: namingName, color, isOutlined: true },
    { name: 'NamingDecoration', picture: `${NAME_ART}/ic_naming_${namingType}_decoration`, aspect: 1 },
  ];
}

/** Splits a name into equal runs, one for each colour. */
export function colorRuns(name: string, colors: readonly string[]): { text: string; color: string }[] {
  const letters = [...name];
  const runOf = (index: number) => Math.floor((index * colors.length) / letters.length);
  return colors
    .map((color, run) => ({ color, text: letters.filter((_, index) => runOf(index) === run).join('') }))
    .filter(({ text }) => text);
}
