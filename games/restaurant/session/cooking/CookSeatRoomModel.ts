import { BaseModel } from '#framework/core/BaseModel';
import type { NewParts } from '#framework/core/helpers/FetchedState';
import { type Fields, isRecord, toId, toNumber } from '#framework/core/helpers/record';
import { learnFromLateStamp } from '#framework/core/serverClock';
import { dataCenter } from '#games/restaurant/core/dataCenter';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import {
  type CookRoomSeat,
  holdsOrder,
  isIdle,
  memberIdOf,
  micNumOf,
  orderIdOf,
  readCookRoomSeat,
  seatRecordsIn,
  stampOf,
} from './CookRoomSeat';
import { orderPart, roomSeats, stovePart } from './refreshCookRoomSeats';

export const COOK_SEAT_ROOM_EVENT = 'cook:seat-room-changed';
/** Friends on the mic have changed an order's time; null when the model was emptied. */
export const COOK_SPEED_EVENT = 'cook:speed-changed';

export interface CookSpeedChange {
  orderId: string;
  /** The "cook_speed" push as it came. */
  payload: Fields;
}

/** Who cooks which order on which seat, and how much friends have sped each order up. */
export class CookSeatRoomModel extends BaseModel<{
  [COOK_SEAT_ROOM_EVENT]: [];
  [COOK_SPEED_EVENT]: [change: CookSpeedChange | null];
}> {
  private readonly _seats = new Map<number, CookRoomSeat>();
  private readonly _speeds = new Map<string, Fields>();
  /** The orders that were on a stove at some time since the room was entered. */
  private readonly _orderIds = new Set<string>();

  get seats(): CookRoomSeat[] {
    return [...this._seats.values()];
  }

  /**
   * Replaces all seats, idle ones included, but for those that `newParts` names. An answer without any is taken for a
   * hiccup of the server.
   */
  applyRoomSeats(data: unknown, newParts: NewParts = new Set()): void {
    if (seatRecordsIn(data).length === 0) {
      const { size } = this._seats;
      if (size > 0) console.warn('[CookSeatRoom] room_seats empty, keep sync snapshot', size);
      return;
    }
    const hasNews = ({ micNum }: CookRoomSeat) => newParts.has(stovePart(micNum));
    const kept = this.seats.filter((seat) => hasNews(seat) || newParts.has(orderPart(seat.orderId)));
    this._seats.clear();
    for (const seat of this._read(data)) if (!hasNews(seat)) this._seats.set(seat.micNum, seat);
    for (const seat of kept) this._put(seat);
    this.notify(COOK_SEAT_ROOM_EVENT);
  }

  /** Merges seats. A member and an order are each on one seat only: the record that comes last wins. */
  applySeatSync(payload: unknown): void {
    let hasChanged = false;
    for (const seat of this._read(payload)) {
      roomSeats.noteNews(stovePart(seat.micNum));
      if (isIdle(seat) || !seat.memberId || !seat.orderId) {
        if (this._seats.delete(seat.micNum)) hasChanged = true;
        continue;
      }
      this._put(seat);
      hasChanged = true;
    }
    if (hasChanged) this.notify(COOK_SEAT_ROOM_EVENT);
  }

  applyCookSpeed(payload: unknown): void {
    const orderId = orderIdOf(payload);
    if (!isRecord(payload) || !orderId) return;
    this._speeds.set(orderId, payload);
    this.notify(COOK_SPEED_EVENT, { orderId, payload });
  }

  getLastSpeed(orderId: unknown): Fields | null {
    return this._speeds.get(toId(orderId)) ?? null;
  }

  getByMic(micNum: unknown): CookRoomSeat | null {
    return this._seats.get(toNumber(micNum)) ?? null;
  }

  /** The stove on which a member cooks, else the last on which they hold an order. */
  findByMemberId(memberId: unknown): CookRoomSeat | null {
    const id = toId(memberId);
    const own = this.seats.filter((seat) => id !== '' && seat.memberId === id && holdsOrder(seat));
    return own.find((seat) => seat.cookState.toLowerCase() === 'cooking') ?? own.at(-1) ?? null;
  }

  /** The stove that shows an order, even an idle one. */
  findByOrderId(orderId: unknown): CookRoomSeat | null {
    const id = toId(orderId);
    if (!id) return null;
    return this.seats.find((seat) => seat.orderId === id && seat.micCookType !== MicCookType.Hang) ?? null;
  }

  /** Whether an order has been on a stove. Until then, one that no stove shows can't be told from one that has ended. */
  hasShown(orderId: string): boolean {
    return this._orderIds.has(orderId);
  }

  isCookingActive(micNum: unknown): boolean {
    const seat = this.getByMic(micNum);
    return seat !== null && holdsOrder(seat);
  }

  reset(): void {
    this._seats.clear();
    this._speeds.clear();
    this._orderIds.clear();
    this.notify(COOK_SEAT_ROOM_EVENT);
    this.notify(COOK_SPEED_EVENT, null);
  }

  /** Takes the cook and the order off their former seats. */
  private _put(seat: CookRoomSeat): void {
    for (const { micNum, memberId, orderId } of this.seats) {
      const isOutdated = memberId === seat.memberId || orderId === seat.orderId;
      if (!isOutdated || micNum === seat.micNum) continue;
      this._seats.delete(micNum);
      roomSeats.noteNews(stovePart(micNum));
    }
    this._seats.set(seat.micNum, seat);
  }

  /** One at a time, since a record without a seat number is placed by those stored before it. */
  private *_read(payload: unknown): Generator<CookRoomSeat> {
    for (const record of seatRecordsIn(payload)) {
      const micNum = this._place(record);
      this._orderIds.add(orderIdOf(record));
      if (micNum <= 0) continue;
      const seat = readCookRoomSeat(record, micNum, stampOf(payload));
      if (seat.remainAtMs) learnFromLateStamp(seat.remainAtMs);
      yield seat;
    }
  }

  private _place(record: Fields): number {
    if (micNumOf(record) > 0) return micNumOf(record);
    const memberId = memberIdOf(record);
    const known = this.findByOrderId(orderIdOf(record)) ?? this.findByMemberId(memberId);
    if (known || !memberId) return known?.micNum ?? 0;
    const stoves = dataCenter().mic.seats.filter((seat) => seat.micCookType !== MicCookType.Hang);
    return stoves.find((seat) => seat.memberId === memberId || seat.uid === memberId)?.micNum ?? 0;
  }
}
