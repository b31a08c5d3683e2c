/*
 * Merges the snapshot's owner, the owner's entry in the member list and the member on seat 1 into
 * one profile. For the chip's own name, picture and frame the snapshot goes first and the seat
 * fills gaps. For the returned seat it is the other way round: the seat's values stay and the
 * owner's profile fills in.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { firstOf, isRecord, listOf, numberOf, textOf, toText } from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import type { MicSeatInfo } from '#games/mining/room/mic/MicModel';
import { ownerUidsOf, type RoomOwner } from './roomOwner';

/** Who the host chip shows. */
export interface HostProfile {
  uid: string;
  nickname: string;
  avatar: string;
  svgaName: string;
  frameUrl: string;
  /** The member on seat 1, with what the owner's profile adds; null while it is empty. */
  seat: MicSeatInfo | null;
}

/** The room's owner as the snapshot has them. The member on the host's seat fills the gaps. */
export function hostProfileOf(
  room: RoomOwner,
  seat: MicSeatInfo | null,
  { selfUid, unnamed }: { selfUid: string; unnamed: string },
): HostProfile {
  const { ext, owner, member } = room;
  // `??` passes over null and undefined alone, so an empty `owner_nickname` ends this chain, and
  // the next line goes on to the seat's name.
  const name = toText(ext.owner_nickname ?? owner.nickname ?? member?.nickname);
  const nickname = name || toText(seat?.nickname) || unnamed;
  const [ownerUid = ''] = ownerUidsOf(room);
  // The test for an empty `selfUid` matters: when both ids are unknown they are equal as empty
  // strings, and the viewer's own picture would appear as the owner's.
  const ownAvatar = selfUid && selfUid === ownerUid ? ApiConfig.avatar : '';
  const avatars = [owner.avatar_url, owner.avatar, ext.owner_avatar, member?.avatar_url, member?.avatar];
  const brand = member?.brand ?? owner.brand;
  return {
    uid: ownerUid || (seat?.encId ?? ''),
    nickname,
    avatar: firstPicture(...avatars, ownAvatar, seat?.avatar),
    svgaName: textOf(brand, 'svga_name', 'svgaName') || toText(seat?.svgaName),
    frameUrl: firstPicture(firstOf(brand, 'decorate'), seat?.frameUrl),
    seat: seat && withOwnerProfile(seat, room, nickname),
  };
}

function withOwnerProfile(seat: MicSeatInfo, { owner, member }: RoomOwner, nickname: string): MicSeatInfo {
  const profile = member ?? owner;
  const style = profile.brand ?? firstOf(profile.state_info, 'avatar_frame') ?? profile.avatar_frame;
  // An empty list counts as missing. With [] on the seat and two colours in the style, the style's
  // two are taken. If none has an entry the result is undefined, which becomes [] below.
  const colors = [
    seat.nameColors ?? [],
    listOf(style, 'color_nick', 'colorNick', 'nickColors'),
    listOf(profile, 'color_nick', 'nameColors'),
  ].find((list) => list.length > 0);
  // A new object is returned, so the seat that was passed in keeps its own values.
  return {
    ...seat,
    nickname: toText(seat.nickname) || textOf(profile, 'nickname') || textOf(owner, 'nickname') || nickname,
    namingName: toText(seat.namingName) || textOf(profile, 'naming_name', 'namingName'),
    namingType: toText(seat.namingType) || textOf(profile, 'naming_type', 'namingType'),
    namingExpireAt: seat.namingExpireAt || numberOf(profile, ['naming_expire_at', 'namingExpireAt']),
    titleUrl: firstPicture(seat.titleUrl, firstOf(style, 'title'), profile.title),
    pendantUrl: firstPicture(seat.pendantUrl, firstOf(style, 'pendant'), profile.pendant),
    nameColors: (colors ?? []).map(toText).filter(Boolean),
  };
}

/** A picture is an address, or a record that holds one. */
function firstPicture(...pictures: unknown[]): string {
  const addressOf = (picture: unknown) =>
    isRecord(picture) ? textOf(picture, 'url', 'image_url', 'image', 'icon', 'decorate') : picture;
  // Candidates are sanitized before the search, so one that comes out empty gives way to the next.
  // If none is left the result is an empty string.
  return pictures.map(addressOf).map(sanitizeImageUrl).find(Boolean) ?? '';
}
