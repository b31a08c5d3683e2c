import { withoutGaps } from '#framework/core/helpers/record';
import { createDemoRareFishPanel } from '#games/restaurant/bench/CookAddOverlay';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import {
  type CookStationOrderState,
  createDemoCookStationOrder,
} from '#games/restaurant/cook/CookStationState';
import {
  createDemoPersonalEvent,
  type PersonalEventState,
  type PersonalEventType,
} from '#games/restaurant/events/PersonalEvent';
import { RESCUE_TTL_SEC } from '#games/restaurant/events/RescueEvent';
import { dataCenter } from '#games/restaurant/models';
import type { SettleOutcome } from '#games/restaurant/orders/OrderSettle';
import { openOrderSettleDemo } from '#games/restaurant/orders/settle/openOrderSettleDemo';

const CYCLE: readonly PersonalEventType[] = ['flip', 'oil', 'fire_down'];
const PAUSE_SEC = { completed: 1.8, expired: 0.4 };

type DemoEventOptions = Partial<Omit<PersonalEventState, 'type' | 'selfOnly' | 'tips'>>;

/** What the developer's panel can make a station show. None of it reaches the server. */
export class StationDemo {
  /** Made-up events take turns on the card, and the real ones aren't shown. */
  isCycling = false;
  isRareFishOn = false;

  private readonly _station: CookStationPopup;
  private _turn = 0;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  /** For each order that the station has found. */
  restart(): void {
    const { hasOrder, order } = this._station;
    this.isRareFishOn = false;
    this.isCycling = hasOrder && order.options.demoPersonalEvent === true;
    this._turn = 0;
    this.showNextEvent();
  }

  showNextEvent(): void {
    if (this.isCycling && !this._station.events.isPaused)
      this.showPersonalEvent(CYCLE[this._turn++ % CYCLE.length]!);
  }

  afterEvent(how: keyof typeof PAUSE_SEC): void {
    if (this.isCycling) this._station.after(PAUSE_SEC[how], () => this.showNextEvent());
  }

  showPersonalEvent(kind: PersonalEventType, options: DemoEventOptions = {}): void {
    const { events, earnings } = this._station;
    const event = { ...createDemoPersonalEvent(kind, earnings.amount), ...withoutGaps(options) };
    const waiting = { assist: false, bonusPercent: 0, remainSec: options.remainSec ?? RESCUE_TTL_SEC };
    events.show(options.waitOnly ? { ...event, ...waiting } : { ...event, selfOnly: !options.assist });
  }

  showRareFishMock(): void {
    const { order, bench } = this._station;
    if (!bench.view) {
      this._station.showToast('烹饪台未就绪');
      return;
    }
    order.id ||= 'demo-rare-fish';
    order.panel = createDemoRareFishPanel(order.id);
    this.isRareFishOn = true;
    void bench.view.openOverlay('rareFish');
  }

  openSettle(kind: SettleOutcome = 'normal'): Promise<unknown> {
    return openOrderSettleDemo(kind, { baseAmount: this._station.earnings.amount });
  }

  setHasOrder(hasOrder: boolean, order?: Partial<CookStationOrderState>): void {
    const { consoleView, earnings } = this._station;
    const state = hasOrder
      ? createDemoCookStationOrder({ earnAmount: earnings.amount, ...order })
      : undefined;
    consoleView.applyHasOrder(hasOrder, state);
  }

  mockFinishCurrentOrder(): void {
    const station = this._station;
    const { order, earnings } = station;
    const orderId = order.id || (order.options.useDemo ? 'mock-cook-finish' : '');
    const refusal =
      (!station.isReady && '烹饪台尚未就绪') ||
      (!station.hasOrder && '当前烹饪台没有进行中的订单') ||
      (!orderId && '当前订单信息未就绪');
    if (refusal) {
      station.showToast(refusal);
      return;
    }
    order.id = orderId;
    dataCenter().cookEvent.applyRestaurantEvent('order_finished', {
      order_id: orderId,
      finish_popup: {
        final_amount: Math.max(0, earnings.amount),
        grade: 1,
        seasoning_result: 0,
        event_items: [],
      },
    });
  }
}
