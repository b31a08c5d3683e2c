import { BaseModel } from '#framework/core/BaseModel';
import { toCount, toText, withoutGaps } from '#framework/core/helpers/record';

/** The seats, the own seat or the players' relation have changed. */
export const MIC_EVENT = 'mic:updated';
export const MIC_SPEAK_EVENT = 'mic:speak';

export const MicState = { Empty: 'empty', Occupied: 'occupied', Locked: 'locked' } as const;
export type MicState = (typeof MicState)[keyof typeof MicState];

/** Seat 1 is the room's host; these two play, and the rest are guests. */
export const PLAYER_SEATS: readonly number[] = [2, 3];

/** How a member looks on a seat. Texts that aren't known are empty. */
export interface MemberProfile {
  nickname?: string;
  /** 1 is female. */
  sex?: 0 | 1;
  avatar: string;
  frameUrl: string;
  /** The animated avatar frame. */
  svgaName: string;
  namingName: string;
  namingType: string;
  /** When the naming badge ends, in seconds since the epoch; 0 for never. */
  namingExpireAt: number;
  titleUrl: string;
  pendantUrl: string;
  nameColors: string[];
  /** Above 0 for a newcomer. */
  isMengNew?: number;
  isFishingMengNew?: number;
  canAcceptStudent?: number;
}

export interface MicSeatInfo extends Partial<MemberProfile> {
  micNum: number;
  state: MicState;
  /** The numeric id, which the match uses; empty for an occupant known only by `encId`. */
  memberId?: string;
  /** The encrypted id, which the room and its relations use. */
  encId?: string;
  /** Kept by the model. */
  speaking?: boolean;
}

/** How the two players stand to each other. */
export interface PairRelation {
  type: 'cp' | 'friend' | 'none';
  level: number;
  /** The server's number: 1 for a couple, 2 to 4 for the kinds of close friends. */
  kind?: number;
  frozen?: boolean;
  keepsakeImage?: string;
  keepsakeOnlyForCp?: boolean;
}

export const EMPTY_RELATION: Readonly<PairRelation> = Object.freeze({ type: 'none', level: 0 });

export function normalizeMemberSex(value: unknown): 0 | 1 | undefined {
  return ([0, 1] as const).find((sex) => String(sex) === toText(value));
}

/** The host repeats its notice for as long as a member speaks, and doesn't always tell of the end. */
const SPEAKING_MS = 1200;

const keyOf = (seat: MicSeatInfo) =>
  (seat.state === MicState.Occupied && (seat.memberId || seat.encId)) || '';

/** The room's seats as the host last told them, and who is speaking. */
export class MicModel extends BaseModel<{
  [MIC_EVENT]: [];
  [MIC_SPEAK_EVENT]: [{ memberId: string; speaking: boolean }];
}> {
  seats: MicSeatInfo[] = [];
  /** -1 while the member has no seat. */
  selfMicNum = -1;
  relation: PairRelation = { ...EMPTY_RELATION };
  /** Grows whenever relations must be looked up again. */
  relationRevision = 0;
  private readonly _speakingTimers = new Map<string, ReturnType<typeof setTimeout>>();

  get onMic(): boolean {
    return this.selfMicNum > 0;
  }

  /** The seat of this number, if somebody sits on it. */
  occupantOf(micNum: number): MicSeatInfo | undefined {
    return this.seats.find((seat) => seat.micNum === micNum && seat.state === MicState.Occupied);
  }

  /** A member who stays on some seat goes on speaking. */
  applySeats(seats: readonly MicSeatInfo[]): void {
    const speakers = new Set(this.seats.filter(({ speaking }) => speaking).map(keyOf));
    this.seats = seats.map((seat) => ({ ...seat, speaking: speakers.has(keyOf(seat)) }));
    for (const key of this._speakingTimers.keys()) if (!this._seatOf(key)) this._clearTimer(key);
    this.notify(MIC_EVENT);
  }

  setSelfMicNum(micNum: number): void {
    this.selfMicNum = micNum;
    this.notify(MIC_EVENT);
  }

  setRelation(given: PairRelation | null): void {
    const { type, level, kind, frozen, keepsakeImage, keepsakeOnlyForCp } = given ?? EMPTY_RELATION;
    const relation = withoutGaps<PairRelation>({
      type: type === 'cp' || type === 'friend' ? type : 'none',
      level: toCount(level),
      kind: kind || undefined,
      frozen: frozen || undefined,
      keepsakeImage: keepsakeImage || undefined,
      keepsakeOnlyForCp: keepsakeOnlyForCp || undefined,
    });
    if (JSON.stringify(relation) === JSON.stringify(this.relation)) return;
    this.relation = relation;
    this.notify(MIC_EVENT);
  }

  refreshRelations(): void {
    this.relationRevision += 1;
    this.notify(MIC_EVENT);
  }

  /** By either of the member's ids. */
  setSpeaking(id: string, speaking: boolean): void {
    const seat = this._seatOf(id);
    if (!seat) return;
    const key = keyOf(seat);
    this._clearTimer(key);
    if (speaking) {
      const timer = setTimeout(() => this.setSpeaking(key, false), SPEAKING_MS);
      this._speakingTimers.set(key, timer);
    }
    if (seat.speaking === speaking) return;
    seat.speaking = speaking;
    this.notify(MIC_SPEAK_EVENT, { memberId: key, speaking });
  }

  reset(): void {
    this.selfMicNum = -1;
    this.relation = { ...EMPTY_RELATION };
    this.applySeats([]);
  }

  private _seatOf(id: string): MicSeatInfo | undefined {
    return id
      ? this.seats.find((seat) => keyOf(seat) && [seat.memberId, seat.encId].includes(id))
      : undefined;
  }

  private _clearTimer(key: string): void {
    clearTimeout(this._speakingTimers.get(key));
    this._speakingTimers.delete(key);
  }
}
