import { toId, toText } from '#framework/core/helpers/record';
import type { CookPanel } from '#games/restaurant/cook/CookPanel';
import type { CookStationOpenOptions } from '#games/restaurant/cook/CookStationOpenOptions';
import { dataCenter } from '#games/restaurant/models';
import type { CookRoomSeat } from '#games/restaurant/session/cooking/CookRoomSeat';
import type { ResolvedOrder } from './orderMappings';
import { isSelfCookStation, viewerMemberId } from './ownerProfile';
import { NO_SPEED } from './speed';

/** Which order the station is about, and what it knows of it beside the console's figures. */
export class StationOrder {
  options: CookStationOpenOptions = {};
  /** The order's id, from when it is asked for; "" for none. */
  id = '';
  panel: CookPanel | null = null;
  speed = NO_SPEED;
  /** The record of the order's seat that the station has taken last. */
  seat: CookRoomSeat | null = null;
  /** The order that ended last, whose tips may still come in late. */
  lastEnded: { orderId: string; micNum?: number } | null = null;
  /** An order that has left its seat. Its "order_finished" may follow, and still closes the station. */
  finishCloseOrderId = '';

  /** The viewer is the cook. */
  get isOwn(): boolean {
    return isSelfCookStation(this.options);
  }

  get ownerId(): string {
    return this.isOwn ? viewerMemberId() : toText(this.options.targetMemberId);
  }

  /** The owner's seat. The room's stoves may not be known yet, but its mic seats are. */
  get micNum(): number | undefined {
    return this.options.micNum || dataCenter().mic.findSelfSeat(this.ownerId, this.ownerId)?.micNum;
  }

  /** Any seat may be the owner's while theirs isn't known. */
  mayBeOnSeat(micNum: number): boolean {
    return !this.micNum || micNum === this.micNum;
  }

  isOwner(memberId: string): boolean {
    return memberId === this.ownerId || (this.isOwn && dataCenter().restaurant.isSelf(memberId));
  }

  /** Whether these options ask for what is shown already. */
  isSameStation(next: CookStationOpenOptions): boolean {
    if (!this.id || (this.options.hasOrder === false && next.hasOrder !== false)) return false;
    return toId(next.orderId) === this.id || (Boolean(next.micNum) && next.micNum === this.options.micNum);
  }

  turnTo(options: CookStationOpenOptions): void {
    this.options = options;
    this.id = toId(options.orderId);
    this.finishCloseOrderId = '';
    this.panel = null;
    this.speed = NO_SPEED;
  }

  take({ hasOrder, state, panel, speed, seat }: ResolvedOrder): void {
    if (!hasOrder) this.finishCloseOrderId ||= this.id;
    // One that wasn't found is looked for again when it is asked for again.
    this.options = { ...this.options, hasOrder };
    this.seat = seat ?? null;
    // The float button opens the station without a seat number, and without one the events of all seats would count as
    // its own.
    if (seat) this.options = { ...this.options, micNum: seat.micNum };
    this.id = toId(state.orderId) || toId(this.options.orderId);
    this.panel = panel ?? null;
    this.speed = speed ?? NO_SPEED;
  }

  /** Forgets the order and its seat; the owner stays. */
  end(mayStillFinish: boolean): void {
    const { id } = this;
    this.lastEnded = { orderId: id, micNum: this.options.micNum };
    this.turnTo({ ...this.options, hasOrder: false, orderId: undefined, micNum: undefined });
    this.finishCloseOrderId = mayStillFinish ? id : '';
  }
}
