import { serverNow } from '#framework/core/serverClock';
import { dataCenter } from '#games/restaurant/core/dataCenter';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { MIC_EVENT } from '#games/restaurant/mic/MicModel';
import type { CookEventTip, TipOwner } from './CookEventTip';
import { COOK_SEAT_ROOM_EVENT } from './CookSeatRoomModel';
import { roomSeats, tipPart } from './refreshCookRoomSeats';

/** The tip that was set, the seat whose tip was cleared, or nothing when several may have changed. */
export type TipChange = CookEventTip | { micNum: number } | undefined;

type Timer = ReturnType<typeof setTimeout>;

/** A timer may fire a little early, when its tip wouldn't have ended yet. */
const EXPIRY_SLACK_MS = 30;
/** A longer delay would make a timer fire at once. */
const LONGEST_DELAY_MS = 2 ** 31 - 1;

/** The stove of an order that is cooking, else that of a member. */
export function stoveOf({ orderId, memberId }: TipOwner): number | undefined {
  const seats = dataCenter().cookSeatRoom;
  const byOrder = seats.findByOrderId(orderId)?.micNum;
  return seats.isCookingActive(byOrder) ? byOrder : seats.findByMemberId(memberId)?.micNum;
}

/** At most one tip for each seat. Tips end by themselves, and follow their cooks from seat to seat. */
export class TipTable {
  private readonly _tips = new Map<number, CookEventTip>();
  private readonly _expiries = new Map<number, Timer>();
  private readonly _onChange: (change: TipChange) => void;
  private readonly _onArrival: () => void;
  /** While set, changes are told once at the end, and nothing counts as an arrival. */
  private _batch: { isDirty: boolean } | null = null;
  private _relocation: Timer | undefined;
  private _stopFollowing: (() => void) | undefined;

  constructor(onChange: (change: TipChange) => void, onArrival: () => void) {
    this._onChange = onChange;
    this._onArrival = onArrival;
  }

  get all(): CookEventTip[] {
    return [...this._tips.values()];
  }

  at(micNum: number): CookEventTip | undefined {
    return this._tips.get(micNum);
  }

  /** A member, an order and an event each show on one seat only, and nobody on a chat seat has a tip. */
  set(tip: CookEventTip): void {
    if (micSeatOf(tip)?.micCookType === MicCookType.Hang) {
      this.clear((other) => other.memberId === tip.memberId);
      return;
    }
    const isArrival = !this._batch && !this.all.some((other) => isRepeat(tip, other));
    this.clear((other) => other.micNum !== tip.micNum && sharesAnId(tip, other));
    this._tips.set(tip.micNum, tip);
    roomSeats.noteNews(tipPart(tip.micNum));
    this._restartExpiry(tip);
    this._changed({ ...tip });
    this._followSeats();
    if (isArrival) this._onArrival();
  }

  clear(isMeant: (tip: CookEventTip) => boolean): void {
    for (const { micNum } of this.all.filter(isMeant)) {
      roomSeats.noteNews(tipPart(micNum));
      if (!this._tips.delete(micNum)) continue;
      clearTimeout(this._expiries.get(micNum));
      this._expiries.delete(micNum);
      if (this._tips.size === 0) this._unfollowSeats();
      this._changed({ micNum });
    }
  }

  /** Makes several changes as one, so that no listener sees half of them. */
  batch(work: () => void): void {
    const batch = { isDirty: false };
    this._batch = batch;
    try {
      work();
    } finally {
      this._batch = null;
    }
    if (batch.isDirty) this._onChange(undefined);
  }

  /** Waits for the other changes of the same push, since seats and cooks are told one after the other. */
  scheduleRelocation(): void {
    if (this._tips.size === 0) return;
    this._relocation ??= setTimeout(() => {
      this._relocation = undefined;
      this.relocate();
    }, 0);
  }

  relocate(): void {
    this.batch(() => {
      const moves = this.all.flatMap((tip) => {
        const seat = micSeatOf(tip);
        const micNum = (seat ? seat.micNum : stoveOf(tip)) || tip.micNum;
        const isChatting = seat?.micCookType === MicCookType.Hang;
        return micNum !== tip.micNum || isChatting ? [{ tip, micNum }] : [];
      });
      if (moves.length === 0) return;
      // All are lifted before any is put down, or two cooks who swap seats would lose a tip.
      this.clear((other) => moves.some(({ tip }) => tip === other));
      for (const { tip, micNum } of moves) this.set({ ...tip, micNum });
    });
  }

  /** Drops all tips without calling anybody back. */
  reset(): void {
    this._unfollowSeats();
    for (const timer of [this._relocation, ...this._expiries.values()]) clearTimeout(timer);
    this._relocation = undefined;
    this._expiries.clear();
    this._tips.clear();
  }

  private _changed(change: TipChange): void {
    if (this._batch) this._batch.isDirty = true;
    else this._onChange(change);
  }

  private _restartExpiry(tip: CookEventTip): void {
    clearTimeout(this._expiries.get(tip.micNum));
    const delay = Math.min(LONGEST_DELAY_MS, Math.max(0, tip.expireAtMs - serverNow()) + EXPIRY_SLACK_MS);
    const expire = () => {
      // The clock was put right meanwhile.
      if (tip.expireAtMs > serverNow()) this._restartExpiry(tip);
      else this.clear((other) => other === tip);
    };
    this._expiries.set(tip.micNum, setTimeout(expire, delay));
  }

  private _followSeats(): void {
    if (this._stopFollowing || this._tips.size === 0) return;
    const { mic, cookSeatRoom } = dataCenter();
    mic.on(MIC_EVENT, this.scheduleRelocation, this);
    cookSeatRoom.on(COOK_SEAT_ROOM_EVENT, this.scheduleRelocation, this);
    this._stopFollowing = () => {
      mic.targetOff(this);
      cookSeatRoom.targetOff(this);
    };
  }

  private _unfollowSeats(): void {
    this._stopFollowing?.();
    this._stopFollowing = undefined;
  }
}

function micSeatOf({ memberId }: CookEventTip) {
  return dataCenter().mic.findSelfSeat(memberId, memberId);
}

/** Whether a tip only says again what another says, perhaps on another seat. */
function isRepeat(tip: CookEventTip, other: CookEventTip): boolean {
  if (tip.type !== other.type) return false;
  return tip.eventId && other.eventId ? tip.eventId === other.eventId : tip.micNum === other.micNum;
}

function sharesAnId(tip: CookEventTip, other: CookEventTip): boolean {
  return (['memberId', 'orderId', 'eventId'] as const).some((id) => tip[id] && tip[id] === other[id]);
}
