import { BaseModel } from '#framework/core/BaseModel';
import {
  asRecord,
  type Fields,
  isRecord,
  listOf,
  textOf,
  toFlag,
  toId,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { memberIds } from '#games/restaurant/core/memberIds';
import { MIC_COOK_KIND_ORDER, type MicCookKind, micCookTypeToKind } from '#games/restaurant/mic/MicCookType';
import type { MicKindSummary, MicSeatData } from '#games/restaurant/mic/MicSeatData';

/** The list of seats was replaced. */
export const MIC_EVENT = 'mic:updated';
/** Someone began or stopped speaking. */
export const MIC_SPEAK_EVENT = 'mic:speaking';

/** A mic area's `state`. */
export enum MicAreaLock {
  Unlocked = 1,
  Locked = 2,
}

/** The host reports speakers again and again; one who is silent for this long has stopped. */
const SPEAK_HOLD_MS = 900;

/** The room's mic seats, which double as cook stations, and who is speaking. */
export class MicModel extends BaseModel<{ [MIC_EVENT]: []; [MIC_SPEAK_EVENT]: [] }> {
  seats: MicSeatData[] = [];
  /** Member ids and uids, each with the timer that ends its speaking. */
  private readonly _speaking = new Map<string, ReturnType<typeof setTimeout>>();
  private _selfMemberIdHint = '';

  rebuildFromRoom(room: unknown): void {
    this._replaceSeats(MicModel.projectSeats(room));
  }

  setSeats(seats: readonly MicSeatData[]): void {
    this._replaceSeats([...seats]);
  }

  updateFromServer(data: unknown): void {
    const { seats } = asRecord(data);
    if (Array.isArray(seats)) this._replaceSeats(seats);
  }

  reset(): void {
    for (const timer of this._speaking.values()) clearTimeout(timer);
    this._speaking.clear();
    this._replaceSeats([]);
  }

  /** The host reports the viewer as speaker "0"; this is the member id that it stands for. */
  setSelfMemberIdHint(id: unknown): void {
    this._selfMemberIdHint = toId(id);
  }

  applyRtcSpeak(userId: unknown): void {
    const speaker = toText(userId);
    if (!speaker) return;
    const id = speaker === '0' ? this._selfMemberIdHint : speaker;
    if (!id) {
      console.warn('[MicModel] RTC speak userId=0 且无 self_member_id，忽略');
      return;
    }
    const running = this._speaking.get(id);
    clearTimeout(running);
    this._speaking.set(
      id,
      setTimeout(() => {
        this._speaking.delete(id);
        this._speakersChanged();
      }, SPEAK_HOLD_MS),
    );
    if (running === undefined) this._speakersChanged();
  }

  findSelfSeat(uid: unknown, memberId: unknown): MicSeatData | null {
    return MicModel.findSelfSeatIn(this.seats, uid, memberId);
  }

  firstEmptyMicNum(kind: MicCookKind): number | null {
    return MicModel.firstEmptyMicNumIn(this.seats, kind);
  }

  aggregateByCookType(): MicKindSummary[] {
    return MicModel.aggregateSeats(this.seats);
  }

  private _replaceSeats(seats: MicSeatData[]): void {
    this.seats = seats;
    this._markSpeakers();
    this.notify(MIC_EVENT);
  }

  private _speakersChanged(): void {
    this._markSpeakers();
    this.notify(MIC_SPEAK_EVENT);
  }

  private _markSpeakers(): void {
    for (const seat of this.seats) {
      seat.speaking = [seat.memberId, seat.uid].some((id) => id !== undefined && this._speaking.has(id));
    }
    if (this._speaking.size > 0 && !this.seats.some((seat) => seat.speaking)) {
      const seated = this.seats.filter((seat) => seat.uid).map((seat) => seat.memberId);
      console.warn(
        '[MicModel] RTC speaking 无麦位命中',
        [...this._speaking.keys()],
        'seats.memberId=',
        seated,
      );
    }
  }

  /** The seats of a room record from the server, in ascending order. */
  static projectSeats(room: unknown): MicSeatData[] {
    return listOf(room, 'mic_areas')
      .map(asRecord)
      .sort((a, b) => toNumber(a.mic_num) - toNumber(b.mic_num))
      .filter((area) => !toFlag(area.sightless))
      .map((area, index) => projectSeat(room, area, index));
  }

  /** The room member with either id, whichever field holds it. */
  static findMember(room: unknown, uid: unknown, memberId?: unknown): Fields | null {
    const wanted = [uid, memberId].map(toId).filter(Boolean);
    const members = listOf(room, 'member_list').filter(isRecord);
    return members.find((member) => memberIds(member).some((id) => wanted.includes(id))) ?? null;
  }

  /** The member's avatar frame. */
  static resolveBrand(member: unknown): Fields | null {
    const { brand, avatar_frame, stateInfo, state_info } = asRecord(member);
    const frames = [brand, avatar_frame, asRecord(stateInfo).avatar_frame, asRecord(state_info).avatar_frame];
    return frames.find(isRecord) ?? null;
  }

  static resolveFrameUrl(frame: Fields | null): string | null {
    // Some frame records give their picture by a method.
    const url = toText(
      frame?.decorate ?? (typeof frame?.getDecorate === 'function' ? frame.getDecorate() : ''),
    );
    return looksLikeHttpUrl(url) ? url : null;
  }

  /** Prefers an id made of digits, as member ids are; the others may be encrypted user ids. */
  static resolveMemberId(member: unknown, areaMemberId: unknown): string {
    const { member_id, zb_uid } = asRecord(member);
    const ids = [member_id, areaMemberId, zb_uid].map(toId).filter(Boolean);
    return ids.find((id) => /^\d+$/.test(id)) ?? ids[0] ?? '';
  }

  static findSelfSeatIn(seats: readonly MicSeatData[], uid: unknown, memberId: unknown): MicSeatData | null {
    const own = [uid, memberId].map(toId).filter(Boolean);
    return seats.find((seat) => own.some((id) => id === seat.uid || id === seat.memberId)) ?? null;
  }

  static firstEmptyMicNumIn(seats: readonly MicSeatData[], kind: MicCookKind): number | null {
    return MicModel.aggregateSeats(seats).find((summary) => summary.kind === kind)?.micNum ?? null;
  }

  /** One entry for each way of cooking, or none while the room has no seats. */
  static aggregateSeats(seats: readonly MicSeatData[]): MicKindSummary[] {
    if (!seats.some((seat) => seat.kind)) return [];
    return MIC_COOK_KIND_ORDER.map((kind) => {
      const open = seats.filter((seat) => seat.kind === kind && !seat.locked);
      const free = open.filter((seat) => !seat.uid);
      return {
        id: `kind-${kind}`,
        kind,
        remain: free.length,
        locked: open.length === 0,
        micNum: free.find((seat) => (seat.micNum ?? 0) > 0)?.micNum,
      };
    });
  }
}

function projectSeat(room: unknown, area: Fields, index: number): MicSeatData {
  const uid = toId(area.uid) || undefined;
  const member = uid ? MicModel.findMember(room, uid, area.member_id) : null;
  const micNum = toNumber(area.mic_num, Number.NaN);
  const levelLocked = toFlag(area.level_locked);
  return {
    id: `mic-${Number.isNaN(micNum) ? index : micNum}`,
    micNum: Number.isNaN(micNum) ? undefined : micNum,
    kind: micCookTypeToKind(area.mic_cook_type),
    micCookType: toNumber(area.mic_cook_type),
    uid,
    memberId: MicModel.resolveMemberId(member, area.member_id) || undefined,
    name: textOf(member, 'nickname', 'game_nickname'),
    avatarUrl: textOf(member, 'avatar_url', 'avatar') || null,
    frameUrl: MicModel.resolveFrameUrl(MicModel.resolveBrand(member)),
    micState: member ? Number(member.mic_state) : undefined,
    locked: levelLocked || toNumber(area.state) === MicAreaLock.Locked,
    levelLocked,
    speaking: false,
  };
}
