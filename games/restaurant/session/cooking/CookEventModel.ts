import { BaseModel } from '#framework/core/BaseModel';
import type { NewParts } from '#framework/core/helpers/FetchedState';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  textOf,
  toId,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { serverNow } from '#framework/core/serverClock';
import { Haptics } from '#framework/ui/Haptics';
import { expiryMs } from '#games/restaurant/core/expiryMs';
import { RestaurantPushEvent } from '#games/restaurant/session/RestaurantPushEvent';
import { RestaurantSfx } from '#games/restaurant/sound/RestaurantSfx';
import { type CookEventTip, eventIdOf, isPersonalTip } from './CookEventTip';
import { memberIdOf, micNumOf, orderIdOf, seatRecordsIn } from './CookRoomSeat';
import { orderPart, roomSeats, stovePart, tipPart } from './refreshCookRoomSeats';
import { type TipChange, TipTable } from './TipTable';
import {
  applyBugCard,
  applyBugProgress,
  applyCookEvent,
  applyRescue,
  isBug,
  isOnSeat,
  mergeSeats,
  pruneTips,
} from './tipRules';

export const COOK_EVENT_TIP_CHANGED = 'cook:event-tip-changed';
export const COOK_STOCK_EMPTY_IDLE = 'cook:stock-empty-idle';
export const MIC_RELEASE_CHANGED = 'mic:release-changed';
// Events whose payload is the server's push, unread.
export const COOK_AMOUNT_CHANGED = 'cook:amount-changed';
export const COOK_ORDER_FINISHED = 'cook:order-finished';
export const COOK_REVENUE_FLY = 'cook:revenue-fly';
export const COOK_STOCK_EMPTY = 'cook:stock-empty';
/** An order has ended and no chat seat was free, so the server took its cook off the mic. */
export const MIC_RELEASE_OFF = 'mic:release-off';

/** A stove that the server will take from its cook, whose order has ended. */
export interface MicReleaseEntry {
  micNum: number;
  memberId: string;
  releaseAtMs: number;
}

type CookEvents = {
  [COOK_EVENT_TIP_CHANGED]: [change?: TipChange];
  [COOK_STOCK_EMPTY_IDLE]: [change: { orderId: string; idle: boolean }];
  /** Names the seat when a countdown has begun. */
  [MIC_RELEASE_CHANGED]: [begun?: { micNum: number }];
  [COOK_AMOUNT_CHANGED]: [payload: Fields];
  [COOK_ORDER_FINISHED]: [payload: Fields];
  [COOK_REVENUE_FLY]: [payload: Fields];
  [COOK_STOCK_EMPTY]: [payload: Fields];
  [MIC_RELEASE_OFF]: [payload: Fields];
};

/** What happens on the stoves for a while: tips, release countdowns, an order out of fish. It relays the other cooking pushes. */
export class CookEventModel extends BaseModel<CookEvents> {
  private readonly _tips = new TipTable((change) => this.notify(COOK_EVENT_TIP_CHANGED, change), soundAlert);
  private _releases: MicReleaseEntry[] = [];
  private _stockEmptyOrderId = '';
  /**
   * The events of the viewer's latest order that were answered. A reset keeps them, since late pushes may still bring
   * one.
   */
  private _answered = { orderId: '', eventIds: new Set<string>() };

  /** A tip that has just ended may still be among them. */
  get tips(): CookEventTip[] {
    return this._tips.all.map((tip) => ({ ...tip }));
  }

  /** The order that waits for fish; "" for none. */
  get stockEmptyOrderId(): string {
    return this._stockEmptyOrderId;
  }

  applyRestaurantEvent(event: string, data: unknown): void {
    const payload = asRecord(data);
    const orderId = orderIdOf(payload);
    // A list of all seats that is under way may tell less of this order.
    if (orderId) roomSeats.noteNews(orderPart(orderId));
    const handlers: Partial<Record<string, () => void>> = {
      [RestaurantPushEvent.COOK_EVENT]: () => this._applyCookEvent(payload),
      [RestaurantPushEvent.COOK_RESCUE]: () => applyRescue(this._tips, payload),
      [RestaurantPushEvent.BUG_CARD]: () => applyBugCard(this._tips, payload),
      [RestaurantPushEvent.BUG_PROGRESS]: () => applyBugProgress(this._tips, payload),
      [RestaurantPushEvent.COOK_SEAT_SYNC]: () => this._applySeatSync(data),
      [RestaurantPushEvent.ORDER_FINISHED]: () => this._finishOrder(payload),
      [RestaurantPushEvent.MIC_RELEASE]: () => this._applyRelease(payload),
      [RestaurantPushEvent.COOK_AMOUNT]: () => this.notify(COOK_AMOUNT_CHANGED, payload),
      [RestaurantPushEvent.REVENUE_FLY]: () => this.notify(COOK_REVENUE_FLY, payload),
      [RestaurantPushEvent.COOK_STOCK_EMPTY]: () => this.notify(COOK_STOCK_EMPTY, payload),
    };
    if (Object.hasOwn(handlers, event)) handlers[event]?.();
  }

  updateFromServer(record: unknown): void {
    this.applyRestaurantEvent(textOf(record, 'event'), firstOf(record, 'payload') ?? record);
  }

  /**
   * Takes the bugs and rescues of a list of all seats, without an alert: they aren't news to the room. What `newParts`
   * names is left as it is.
   */
  hydrateFromRoomSeats(data: unknown, newParts: NewParts = new Set()): void {
    const isOutdated = (event: unknown) => newParts.has(eventIdOf(event));
    const seats = seatRecordsIn(data).filter(({ bug, rescue }) => !isOutdated(bug) && !isOutdated(rescue));
    if (seats.length === 0) return;
    const hasNews = (micNum: number) => newParts.has(stovePart(micNum)) || newParts.has(tipPart(micNum));
    this._tips.batch(() => {
      mergeSeats(this._tips, seats, hasNews);
      pruneTips(this._tips, seats, hasNews);
    });
    this._tips.scheduleRelocation();
    const count = (type: string) => this._tips.all.filter((tip) => tip.type === type).length;
    const summary = { seats: seats.length, rescueTips: count('rescue'), bugTips: count('bug') };
    console.warn('[CookEvent] room_seats hydrate', summary);
  }

  /** Takes the `event` of a cook's panel, without an alert. Its push may have come before the viewer entered. */
  applyPanelEvent(event: unknown, cook: { orderId?: unknown; memberId?: unknown; micNum?: number }): void {
    const payload = {
      ...asRecord(event),
      order_id: cook.orderId,
      member_id: cook.memberId,
      mic_num: cook.micNum,
    };
    this._tips.batch(() => this._applyCookEvent(payload));
  }

  /** Ends a personal event that the viewer has answered. A late copy of its push or panel won't bring it back. */
  markAnswered(orderId: string, eventId: string): void {
    if (orderId !== this._answered.orderId) this._answered = { orderId, eventIds: new Set() };
    this._answered.eventIds.add(eventId);
    this._tips.clear((tip) => isPersonalTip(tip) && this._wasAnswered(tip.orderId, tip.eventId));
  }

  /** The chat's call for help is sent in the victim's name. */
  applyBugCardFromChat(card: unknown, envelope?: unknown): void {
    if (!isRecord(card)) return;
    const victim = asRecord(firstOf(envelope, 'member') ?? firstOf(firstOf(envelope, 'chatMsg'), 'member'));
    applyBugCard(this._tips, {
      ...card,
      member_id: firstOf(card, 'target_member_id', 'targetMemberId') ?? victim.member_id,
      victim_nickname: victim.nickname,
      victim_avatar_url: firstOf(victim, 'avatar_url', 'avatar'),
      progress: card.progress ?? 0,
    });
  }

  getTip(micNum: unknown): CookEventTip | null {
    const tip = this._tips.at(toNumber(micNum));
    if (tip && tip.expireAtMs > serverNow()) return { ...tip };
    if (tip) this._tips.clear((other) => other === tip);
    return null;
  }

  /** Clears the bug with this id, or if there is none, the bug on this seat. */
  clearBugTip({ eventId, micNum = 0 }: { eventId?: number | string; micNum?: number }): void {
    const isMeant = isBug(toText(eventId));
    this._tips.clear(this._tips.all.some(isMeant) ? isMeant : isOnSeat(micNum, 'bug'));
  }

  relocateTipsToCookingSeats(): void {
    this._tips.relocate();
  }

  /** The seat's tip stays if it belongs to another order: the next cook may be there already. */
  clearTipsForFinishedOrder(orderId: unknown, micNum?: number): void {
    const id = toText(orderId);
    this._tips.clear((tip) => (id && tip.orderId ? tip.orderId === id : tip.micNum === micNum));
  }

  getRelease(micNum: unknown): MicReleaseEntry | null {
    this._releases = this._releases.filter(({ releaseAtMs }) => releaseAtMs > serverNow());
    const entry = this._releases.find((release) => release.micNum === toNumber(micNum));
    return entry ? { ...entry } : null;
  }

  markStockEmptyIdle(orderId: unknown): void {
    const id = toId(orderId);
    if (!id || id === this._stockEmptyOrderId) return;
    this._stockEmptyOrderId = id;
    this.notify(COOK_STOCK_EMPTY_IDLE, { orderId: id, idle: true });
  }

  /** Without an id, whichever order it is. */
  clearStockEmptyIdle(orderId?: unknown): void {
    if (!this.isStockEmptyIdle(orderId)) return;
    const forgotten = this._stockEmptyOrderId;
    this._stockEmptyOrderId = '';
    this.notify(COOK_STOCK_EMPTY_IDLE, { orderId: forgotten, idle: false });
  }

  /** Without an id, whichever order it is. */
  isStockEmptyIdle(orderId?: unknown): boolean {
    return this._stockEmptyOrderId !== '' && ['', this._stockEmptyOrderId].includes(toId(orderId));
  }

  reset(): void {
    this._tips.reset();
    this._releases = [];
    this._stockEmptyOrderId = '';
    this.notify(COOK_EVENT_TIP_CHANGED);
    this.notify(MIC_RELEASE_CHANGED);
    this.notify(COOK_STOCK_EMPTY_IDLE, { orderId: '', idle: false });
  }

  private _wasAnswered(orderId: string | undefined, eventId = ''): boolean {
    return (!orderId || orderId === this._answered.orderId) && this._answered.eventIds.has(eventId);
  }

  private _applyCookEvent(payload: Fields): void {
    if (!this._wasAnswered(orderIdOf(payload), eventIdOf(payload))) applyCookEvent(this._tips, payload);
  }

  private _applySeatSync(payload: unknown): void {
    mergeSeats(this._tips, seatRecordsIn(payload));
    this._tips.scheduleRelocation();
  }

  private _finishOrder(payload: Fields): void {
    this.clearTipsForFinishedOrder(firstOf(payload, 'order_id', 'orderId'), micNumOf(payload));
    this.clearStockEmptyIdle(orderIdOf(payload));
    this.notify(COOK_ORDER_FINISHED, payload);
  }

  /** A seat and a member each have one countdown at most. */
  private _applyRelease(payload: Fields): void {
    const micNum = micNumOf(payload);
    const memberId = memberIdOf(payload);
    const others = this._releases.filter(
      (entry) => entry.micNum !== micNum && !(memberId && entry.memberId === memberId),
    );
    if (payload.action === 'start') {
      const releaseAtMs = expiryMs(firstOf(payload, 'release_at', 'releaseAt')) ?? 0;
      if (micNum <= 0 || releaseAtMs <= serverNow()) return;
      this._releases = [...others, { micNum, memberId, releaseAtMs }];
      this.notify(MIC_RELEASE_CHANGED, { micNum });
      return;
    }
    const hasDropped = others.length < this._releases.length;
    this._releases = others;
    if (hasDropped) this.notify(MIC_RELEASE_CHANGED);
    if (payload.action === 'off_no_hang') this.notify(MIC_RELEASE_OFF, payload);
  }
}

/** A room that the host has silenced doesn't vibrate either. */
function soundAlert(): void {
  if (!RestaurantSfx.instance.playbackAllowed) return;
  RestaurantSfx.instance.playEventAlertOnce();
  Haptics.eventAlert();
}
