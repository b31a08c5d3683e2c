import { ApiConfig } from '#framework/bridge/ApiConfig';
import { BaseModel } from '#framework/core/BaseModel';
import {
  type Fields,
  firstOf,
  ifPresent,
  isRecord,
  numberOf,
  recordsOf,
  textOf,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { sanitizeImageUrl } from '#framework/core/helpers/webAddress';
import type { JoinRoomSnapshot } from '#framework/room/join/JoinRoomResult';
import { copyOfRoom, leaderOf, withTopPatch } from './roomSnapshot';
import { exactCount } from './stackPresentation';

/** Anything but the ticket count may have changed. */
export const MINING_EVENT = 'mining:updated';
export const MINING_PHASE_EVENT = 'mining:phase';
export const MINING_DIG_EVENT = 'mining:dig';
export const MINING_TICKET_EVENT = 'mining:ticket';

/** A factor for a volume as the server sets it; 1 for anything out of range. */
export function toVolumeScale(value: unknown): number {
  const scale = toNumber(value);
  return scale >= 0.1 && scale <= 10 ? scale : 1;
}

/** The half of `MiningModel` that knows the room and the member in it; the match is the other half. */
export class MiningRoomModel extends BaseModel<{
  [MINING_EVENT]: [];
  [MINING_PHASE_EVENT]: [];
  [MINING_DIG_EVENT]: [];
  [MINING_TICKET_EVENT]: [];
}> {
  userId = '';
  nickname = '';
  avatar = '';
  /** -1 while there is no room. */
  roomId = -1;
  /** The member's encrypted id. */
  selfUid = '';
  selfMemberId = '';
  /** The room as the host describes it, unread: title, leader, `member_list`, `mic_areas` and the rest. */
  roomSnapshot: Fields | null = null;
  onMic = false;
  remainingSeconds = 0;
  /** -1 while unknown. */
  myCoins = -1;
  currentRoundCoins: number | null = null;
  /** -1 while unknown. */
  selfTicketCount = -1;
  bgmVolume = 1;

  /** Whether the member leads the room. */
  get canChangeRoomType(): boolean {
    const leaderId = textOf(leaderOf(this.roomSnapshot), 'id');
    return leaderId !== '' && leaderId === (this.selfUid || ApiConfig.uid);
  }

  updateFromServer(record?: Fields | null): void {
    if (!record) return;
    const { user } = record;
    this.userId = ifPresent(firstOf(user, 'userId'), toText) ?? this.userId;
    this.nickname = ifPresent(firstOf(user, 'nickname'), toText) ?? this.nickname;
    this.avatar = ifPresent(firstOf(user, 'avatar'), sanitizeImageUrl) ?? this.avatar;
    this.roomId = numberOf(record, ['room_id', 'roomId'], this.roomId);
    this.notify(MINING_EVENT);
  }

  applyJoinRoomSnapshot({ room, self_uid, self_member_id }: JoinRoomSnapshot): void {
    this.roomSnapshot = copyOfRoom(room);
    this.selfUid = self_uid;
    this.selfMemberId = self_member_id;
    this._claimSelfProfile(room);
    this._takeRoomId(firstOf(room, 'id', 'room_id'));
    const stat = (...names: string[]) => numberOf(room, names, Number.NaN);
    this.setRoomStats({
      remainingSeconds: stat('remaining_time', 'remaining_seconds', 'left_time', 'round_left_time'),
      myCoins: stat('my_coins', 'my_coin', 'my_mining_coins', 'self_coins'),
    });
    this.notify(MINING_EVENT);
  }

  applyRoomTopPatch(patch: unknown): void {
    if (!isRecord(patch)) return;
    const room = withTopPatch(this.roomSnapshot, patch);
    this.roomSnapshot = room;
    if (Array.isArray(patch.member_list)) this._claimSelfProfile(room);
    // The pretty id is only for display, so it must never replace a real one.
    this._takeRoomId(room.id, room.room_id, room.pretty_id);
    this.notify(MINING_EVENT);
  }

  /** Announces fields that were written directly. */
  noteMicProjected(): void {
    this.notify(MINING_EVENT);
  }

  setRoomStats(stats: { remainingSeconds?: number; myCoins?: number }): void {
    let hasChanged = false;
    for (const name of ['remainingSeconds', 'myCoins'] as const) {
      if (!Number.isFinite(stats[name]) || toCount(stats[name]) === this[name]) continue;
      this[name] = toCount(stats[name]);
      hasChanged = true;
    }
    if (hasChanged) this.notify(MINING_EVENT);
  }

  tickRemaining(seconds: number): void {
    if (this.remainingSeconds > 0)
      this.setRoomStats({ remainingSeconds: this.remainingSeconds - Math.floor(seconds) });
  }

  setCurrentRoundCoins(coins: number | null): void {
    if (coins === this.currentRoundCoins || (coins !== null && exactCount(coins) === undefined)) return;
    this.currentRoundCoins = coins;
    this.notify(MINING_EVENT);
  }

  setSelfTicketCount(count: number): void {
    const tickets = exactCount(count) ?? -1;
    if (tickets === this.selfTicketCount) return;
    this.selfTicketCount = tickets;
    this.notify(MINING_TICKET_EVENT);
  }

  /** Says nothing to listeners. */
  applyRoomAudio(audio: unknown): void {
    this.bgmVolume = ifPresent(firstOf(audio, 'bgm_volume', 'bgmVolume'), toVolumeScale) ?? this.bgmVolume;
  }

  private _takeRoomId(...candidates: unknown[]): void {
    this.roomId = candidates.map((id) => toNumber(id)).find((id) => id > 0) ?? this.roomId;
  }

  /** The room knows the member's present name and face better than the sign-in did. */
  private _claimSelfProfile(room: Fields): void {
    const memberId = this.selfMemberId || ApiConfig.memberId;
    const uid = this.selfUid || ApiConfig.uid;
    const members = recordsOf(room, 'member_list');
    const own =
      members.find((member) => uid && toText(firstOf(member, 'id', 'uid')) === uid) ??
      members.find((member) => memberId && toText(firstOf(member, 'member_id', 'memberId')) === memberId);
    this.nickname = textOf(own, 'nickname') || ApiConfig.nickname || this.nickname;
    this.avatar =
      [own?.avatar_url, own?.avatar, ApiConfig.avatar].map(sanitizeImageUrl).find(Boolean) ?? this.avatar;
    this.userId ||= memberId;
  }
}
