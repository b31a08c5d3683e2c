import { ApiConfig } from '#framework/bridge/ApiConfig';
import {
  type Fields,
  firstOf,
  listOf,
  numberOf,
  recordOf,
  recordsOf,
  textOf,
  toText,
} from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import { dataCenter } from '#games/mining/models';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import { normalizeMemberSex } from '#games/mining/session/model/normalizeMemberSex';

/** Writes one seat into the mic model; without a record, as empty. */
export function setSeat(micNum: number, record: MicSeatInfo = { micNum, state: MicState.Empty }): void {
  const { mic } = dataCenter();
  const others = mic.seats.filter((seat) => seat.micNum !== micNum);
  mic.applySeats([...others, record].sort((a, b) => a.micNum - b.micNum));
}

/** The nickname of who sits there, else the seat's number. */
export function seatName(micNum: number): string {
  return toText(dataCenter().mic.seatAt(micNum)?.nickname) || `${micNum}号麦`;
}

export function seatOfMember(memberId: string): MicSeatInfo | undefined {
  const isTheirs = (seat: MicSeatInfo) => seat.state === MicState.Occupied && seat.memberId === memberId;
  return memberId ? dataCenter().mic.seats.find(isTheirs) : undefined;
}

/** The id by which the server's games know this member; empty if nobody has said it. */
export function resolveSelfMemberId(): string {
  const { mining, mic } = dataCenter();
  return toText(mining.selfMemberId) || toText(mic.seatAt(mic.selfMicNum)?.memberId);
}

/** The member's own seat from what is known here, to be shown until the server's push brings it. */
export function selfSeat(micNum: number): MicSeatInfo {
  const { mining } = dataCenter();
  const entry = ownMemberEntry();
  const brand = recordOf(entry, 'brand');
  const avatar = firstOf(entry, 'avatar', 'avatar_url');
  const avatars = [mining.avatar, toText(avatar) || textOf(avatar, 'url'), ApiConfig.avatar];
  return {
    micNum,
    state: MicState.Occupied,
    memberId: mining.selfMemberId || ApiConfig.memberId || `local-self-${micNum}`,
    encId: ApiConfig.uid || undefined,
    sex: normalizeMemberSex(entry?.sex) ?? normalizeMemberSex(ApiConfig.sex),
    nickname: toText(mining.nickname) || textOf(entry, 'nickname') || toText(ApiConfig.nickname) || '我',
    avatar: avatars.map(sanitizeImageUrl).find(Boolean) ?? '',
    namingName: textOf(entry, 'naming_name'),
    namingType: textOf(entry, 'naming_type'),
    namingExpireAt: numberOf(entry, 'naming_expire_at'),
    titleUrl: imageText(brand.title) || imageText(entry?.title),
    pendantUrl: imageText(brand.pendant) || imageText(entry?.pendant),
    nameColors: listOf(brand, 'color_nick').map(toText),
  };
}

/** A seat of the demo room. */
export function mockSeat(micNum: number, isOwn: boolean): MicSeatInfo {
  const { selfMemberId, nickname } = dataCenter().mining;
  const seat = { micNum, state: MicState.Occupied, avatar: MiningUiPaths.settle.avatarDefault };
  if (!isOwn)
    return { ...seat, memberId: `local-peer-${micNum}`, sex: 1, nickname: micNum === 3 ? '小石头' : '阿铜' };
  return {
    ...seat,
    memberId: selfMemberId || `local-self-${micNum}`,
    sex: normalizeMemberSex(ApiConfig.sex),
    nickname: nickname || '小矿工',
  };
}

function ownMemberEntry(): Fields | undefined {
  const { roomSnapshot, selfMemberId, selfUid } = dataCenter().mining;
  return recordsOf(roomSnapshot, 'member_list').find(
    (member) =>
      (selfMemberId && textOf(member, 'member_id', 'memberId') === selfMemberId) ||
      (selfUid && textOf(member, 'id', 'uid') === selfUid),
  );
}

function imageText(value: unknown): string {
  return toText(value) || textOf(value, 'url', 'image_url', 'image');
}
