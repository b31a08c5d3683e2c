import { type Fields, numberOf, optionalNumber, toCount, toId } from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';
import { type MicCookKind, micCookTypeToKind } from '#games/restaurant/mic/MicCookType';
import type { MicSeatData } from '#games/restaurant/mic/MicSeatData';
import { releasedOrders } from '#games/restaurant/orders/OrderActions';
import { ORDER_MAX_PUT_BACK } from '#games/restaurant/orders/OrderBagMapper';
import { OrderState } from '#games/restaurant/orders/OrderDto';
import {
  type CookRoomSeat,
  isPaused,
  orderIdOf,
  stampOf,
} from '#games/restaurant/session/cooking/CookRoomSeat';
import { PausableClock } from './PausableClock';

/**
 * The viewer's own order, merged from sources that come in any order and may contradict each other for a moment: the
 * center, the board and the station, the stoves, the mic seats and the pushes. A method that returns false has ignored
 * what it was given.
 */
export class OwnOrder {
  hasOrder = false;
  /** "" for none. */
  id = '';
  /** The stove that it needs. */
  kind: MicCookKind | null = null;
  revenue = 0;
  putBackRemain = ORDER_MAX_PUT_BACK;
  readonly clock = new PausableClock();
  /** Counts the writes. The center's answer is stale if one came after its request. */
  seq = 0;

  private readonly _onStockEmpty: (isEmpty: boolean, hasChanged: boolean) => void;
  private _isStockEmpty = false;
  private _isPaused = false;
  /** The order is said to cook; it shows so until the mic seats confirm that. */
  private _isOptimistic = false;
  /** Taken here, and not yet shown by the center. */
  private _pendingClaimId = '';
  private _seatRow: CookRoomSeat | null = null;
  private _isSeatMissing = false;
  /** The server has taken the viewer off the mic, and the mic seats don't say so yet. */
  private _isReleasedOff = false;

  constructor(onStockEmpty: (isEmpty: boolean, hasChanged: boolean) => void) {
    this._onStockEmpty = onStockEmpty;
  }

  get isStockEmpty(): boolean {
    return this._isStockEmpty;
  }

  /** Whether a push that names this order, or none, is about the one held. */
  isMeant(orderId: string): boolean {
    return this.hasOrder && this.id !== '' && (orderId === '' || orderId === this.id);
  }

  /** Where the viewer counts as sitting. A seat that confirms the claim ends the optimism. */
  resolveSeat(seat: MicSeatData | null): { onMic: boolean; onCookSeat: boolean } {
    const onMic = seat !== null && !this._isReleasedOff;
    const onCookSeat = onMic && this._fits(seat) && !this._isSeatMissing && !this._isPaused;
    if (!this._isOptimistic || !this.hasOrder) return { onMic, onCookSeat };
    if (onCookSeat) this._isOptimistic = false;
    return { onMic: true, onCookSeat: true };
  }

  isPausedAt(onCookSeat: boolean): boolean {
    return this.hasOrder && (this._isPaused || !onCookSeat || this._isStockEmpty);
  }

  /** The center's `my_order`, measured at `atMs`. */
  applyCenter(order: Fields | undefined, atMs: number | undefined): boolean {
    const id = releasedOrders.has(orderIdOf(order)) ? '' : orderIdOf(order);
    // The center may not know a new claim yet, so answers without it are ignored until its cooking time is over.
    if (this._pendingClaimId && id !== this._pendingClaimId && !this.clock.hasRunOut()) return false;
    if (!id) {
      this._release(this.id);
      return true;
    }
    if (id !== this.id) {
      this._setStockEmpty(false);
      this._forgetSeat();
    }
    const [state, remain] = [numberOf(order, 'state'), numberOf(order, 'remain_seconds')];
    this._hold(id);
    this._pendingClaimId = '';
    this.kind = stoveKind(order?.cook_type);
    this.revenue = toCount(order?.expect_amount);
    this.putBackRemain = toCount(order?.remain_put_back, ORDER_MAX_PUT_BACK);
    this._isPaused = state === OrderState.Paused;
    if (state === OrderState.Cooking && remain > 0) this._isSeatMissing = false;
    this._setRemain(remain, atMs);
    // An order that is done is finished by the server, so one without time left waits for fish.
    if (remain <= 0 && !this._isPaused) this._setStockEmpty(true);
    return true;
  }

  /** An order needs the same stove for as long as it lasts, so a stale answer tells that too. */
  learnKind(order: Fields | undefined): void {
    if (!this.kind && this.id && orderIdOf(order) === this.id) this.kind = stoveKind(order?.cook_type);
  }

  /** What the board, the station or the shell itself knows. */
  applyChange(change: MineCookingChange): boolean {
    const id = toId(change.orderId);
    if (!this._accepts(change, id)) return false;
    this.seq++;
    if (!change.hasMine) {
      this._release(id);
      return true;
    }
    const { cookType, revenue, remainSec, remainAtMs, cookingOnSeat } = change;
    this._hold(id || this.id);
    if (cookType !== undefined) this.kind = stoveKind(cookType);
    if (revenue !== undefined) this.revenue = toCount(revenue);
    if (remainSec !== undefined) this._setRemain(remainSec, remainAtMs);
    if (cookingOnSeat === undefined) return true;
    releasedOrders.delete(this.id);
    this._pendingClaimId = this.id;
    this._setCooking(cookingOnSeat);
    return true;
  }

  /** The viewer's stove. Its amount is left to the caller, since a rise flies in. */
  applySeatRow(row: CookRoomSeat): boolean {
    const isOthersClaim = this._pendingClaimId !== '' && this._pendingClaimId !== row.orderId;
    const releasedAtMs = releasedOrders.get(row.orderId);
    const isLate = releasedAtMs !== undefined && (row.remainAtMs ?? 0) <= releasedAtMs;
    if (row === this._seatRow || isLate || isOthersClaim) return false;
    this.seq++;
    // The viewer may have claimed it again elsewhere.
    releasedOrders.delete(row.orderId);
    if (!this.isMeant(row.orderId)) this._pendingClaimId = row.orderId;
    this._hold(row.orderId);
    this._seatRow = row;
    if (!isPaused(row)) this.kind = stoveKind(row.micCookType);
    this._setRemain(row.remainSeconds, row.remainAtMs);
    this._setCooking(!isPaused(row));
    return true;
  }

  /** No stove shows the viewer now. */
  loseSeatRow(): boolean {
    if (!this._seatRow) return false;
    this.seq++;
    this._seatRow = null;
    this._isSeatMissing = true;
    this._isOptimistic = false;
    this._pendingClaimId = '';
    return true;
  }

  applySpeed(speed: Fields | null): boolean {
    const remain = optionalNumber(speed, 'remain_seconds', 'remainSeconds');
    if (remain === undefined || !this.isMeant(orderIdOf(speed))) return false;
    this.seq++;
    this._setRemain(remain, stampOf(speed));
    return true;
  }

  /** The viewer has sat down, moved or left the mic. */
  applyMicMove(seat: MicSeatData | null): void {
    this.seq++;
    this._isOptimistic = false;
    if (!seat) this._isReleasedOff = false;
    else if (this._fits(seat) && !this._isReleasedOff) this._isSeatMissing = this._isPaused = false;
  }

  /**
   * The server has taken the viewer off the mic. `seat` is null if the mic seats show that already; else they are
   * distrusted until they do.
   */
  applyReleaseOff(seat: MicSeatData | null): void {
    this._isReleasedOff = seat !== null;
    this._isOptimistic = false;
  }

  /** The fish have run out for this order; "" means the one held. */
  applyStockEmpty(orderId: string): boolean {
    const id = orderId || this.id;
    if (releasedOrders.has(id) || (this.id !== '' && id !== this.id)) return false;
    this.seq++;
    if (id) this._hold(id);
    this._setStockEmpty(true);
    return true;
  }

  /** Forgets everything, for another room. */
  reset(): void {
    this.seq++;
    this._release('');
    releasedOrders.clear();
    this._isReleasedOff = false;
  }

  private _accepts({ hasMine, cookingOnSeat }: MineCookingChange, id: string): boolean {
    if (hasMine) return cookingOnSeat !== undefined || !releasedOrders.has(id);
    return id ? this.id === '' || id === this.id : this._pendingClaimId === '';
  }

  private _hold(id: string): void {
    this.hasOrder = true;
    this.id = id;
  }

  private _release(id: string): void {
    if (id) releasedOrders.set(id, serverNow());
    this.hasOrder = this._isPaused = this._isOptimistic = false;
    this.id = this._pendingClaimId = '';
    this.kind = null;
    this.revenue = this.putBackRemain = 0;
    this.clock.set(0);
    this._forgetSeat();
    this._setStockEmpty(false);
  }

  private _forgetSeat(): void {
    this._seatRow = null;
    this._isSeatMissing = false;
  }

  private _fits(seat: MicSeatData): boolean {
    return this.kind !== null && seat.kind === this.kind;
  }

  private _setCooking(isCooking: boolean): void {
    this._isSeatMissing = this._isReleasedOff = false;
    this._isPaused = !isCooking;
    this._isOptimistic = isCooking;
  }

  private _setRemain(seconds: number, atMs: number | undefined): void {
    this.clock.set(seconds, atMs);
    if (seconds > 0) this._setStockEmpty(false);
  }

  private _setStockEmpty(wanted: boolean): void {
    const isEmpty = wanted && this.hasOrder;
    const hasChanged = isEmpty !== this._isStockEmpty;
    this._isStockEmpty = isEmpty;
    if (isEmpty && hasChanged) this.clock.set(0);
    this._onStockEmpty(isEmpty, hasChanged);
  }
}

function stoveKind(cookType: unknown): MicCookKind | null {
  const kind = micCookTypeToKind(cookType);
  return kind === 'hang' ? null : kind;
}
