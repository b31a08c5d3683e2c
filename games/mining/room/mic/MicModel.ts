import { BaseModel } from '#framework/core/BaseModel';
import { toCount } from '#framework/core/helpers/record';

/** The seats, the own seat number or the players' relation have changed. */
export const MIC_EVENT = 'mic:updated';
export const MIC_SPEAK_EVENT = 'mic:speak';

export const MicState = { Empty: 'empty', Occupied: 'occupied', Locked: 'locked' } as const;
export type MicState = (typeof MicState)[keyof typeof MicState];

/** One seat with its occupant's profile. Seat 1 hosts, seats 2 and 3 play. */
export interface MicSeatInfo {
  micNum: number;
  state: MicState;
  memberId?: string;
  /** The occupant's encrypted user id. */
  encId?: string;
  nickname?: string;
  sex?: 0 | 1;
  avatar?: string;
  /** The avatar frame as a still picture, and as the name of a movie on the device. */
  frameUrl?: string;
  svgaName?: string;
  namingName?: string;
  namingType?: string;
  /** In seconds; 0 without a naming. */
  namingExpireAt?: number;
  titleUrl?: string;
  pendantUrl?: string;
  nameColors?: readonly string[];
  isMengNew?: number;
  isFishingMengNew?: number;
  canAcceptStudent?: number;
  /** Set by the model. */
  speaking?: boolean;
}

/** The relation between the players on seats 2 and 3. */
export interface PairRelation {
  type: 'cp' | 'friend' | 'none';
  level: number;
  /** The server's number: 1 is a couple, 2 to 4 are kinds of friends. */
  kind?: number;
  frozen?: boolean;
  keepsakeImage?: string;
  keepsakeOnlyForCp?: boolean;
}

export const EMPTY_RELATION: Readonly<PairRelation> = { type: 'none', level: 0 };

/** The host repeats its notice while a member speaks, and may never say that they stopped. */
const SPEAKING_MS = 1200;

type MicEvents = {
  [MIC_EVENT]: [];
  [MIC_SPEAK_EVENT]: [{ memberId: string; speaking: boolean }];
};

/** The mirror of the voice room's seats, which belong to the host. */
export class MicModel extends BaseModel<MicEvents> {
  seats: readonly MicSeatInfo[] = [];
  /** -1 when not on a seat. */
  selfMicNum = -1;
  relation: PairRelation = { ...EMPTY_RELATION };
  /** Raised when relations must be looked up again. */
  relationRevision = 0;

  private readonly _speakTimers = new Map<string, ReturnType<typeof setTimeout>>();

  get onMic(): boolean {
    return this.selfMicNum > 0;
  }

  seatAt(micNum: number): MicSeatInfo | null {
    return this.seats.find((seat) => seat.micNum === micNum) ?? null;
  }

  /** The seat of this number while somebody sits on it. */
  occupantAt(micNum: number): MicSeatInfo | null {
    const seat = this.seatAt(micNum);
    return seat?.state === MicState.Occupied ? seat : null;
  }

  /** The seat of a member, by either of their ids. */
  seatOf(id: string): MicSeatInfo | null {
    if (!id) return null;
    const isTheirs = (seat: MicSeatInfo) => seat.memberId === id || seat.encId === id;
    return this.seats.find((seat) => seat.state === MicState.Occupied && isTheirs(seat)) ?? null;
  }

  /** Members who stay on a seat go on speaking. */
  applySeats(seats: readonly MicSeatInfo[]): void {
    const speakers = new Set(this.seats.filter((seat) => seat.speaking).map(memberKeyOf));
    this.seats = seats.map((seat) => ({
      ...seat,
      speaking: seat.state === MicState.Occupied && speakers.has(memberKeyOf(seat)),
    }));
    for (const key of this._speakTimers.keys()) if (!this.seatOf(key)) this._stopTimer(key);
    this.notify(MIC_EVENT);
  }

  setSelfMicNum(micNum: number): void {
    this.selfMicNum = micNum;
    this.notify(MIC_EVENT);
  }

  setRelation(given: (Omit<Partial<PairRelation>, 'type'> & { type?: string }) | null | undefined): void {
    const { type, level, kind, keepsakeImage, frozen, keepsakeOnlyForCp } = given ?? EMPTY_RELATION;
    const relation: PairRelation = {
      type: type === 'cp' || type === 'friend' ? type : 'none',
      level: toCount(level),
      ...(kind ? { kind } : {}),
      ...(keepsakeImage ? { keepsakeImage } : {}),
      ...(frozen ? { frozen: true } : {}),
      ...(keepsakeOnlyForCp ? { keepsakeOnlyForCp: true } : {}),
    };
    if (JSON.stringify(relation) === JSON.stringify(this.relation)) return;
    this.relation = relation;
    this.notify(MIC_EVENT);
  }

  refreshRelations(): void {
    this.relationRevision += 1;
    this.notify(MIC_EVENT);
  }

  setSpeaking(id: string, speaking: boolean): void {
    const seat = this.seatOf(id);
    if (!seat) return;
    const key = memberKeyOf(seat);
    this._stopTimer(key);
    if (speaking) {
      const fallSilent = () => this.setSpeaking(key, false);
      this._speakTimers.set(key, setTimeout(fallSilent, SPEAKING_MS));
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

  /** Seats come from the host, not in a server's record. */
  updateFromServer(): void {}

  private _stopTimer(key: string): void {
    clearTimeout(this._speakTimers.get(key));
    this._speakTimers.delete(key);
  }
}

/** What tells a seat's member from the others; empty without a member. */
export function memberKeyOf(seat: MicSeatInfo): string {
  return seat.memberId || seat.encId || '';
}
