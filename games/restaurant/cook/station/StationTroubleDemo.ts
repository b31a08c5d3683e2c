import { withoutGaps } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { Toast } from '#framework/ui/Toast';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import {
  type BugCatchEnd,
  type BugCatchRole,
  type BugCatchState,
  createDemoBugCatch,
} from '#games/restaurant/events/BugCatchEvent';
import type { BugCatchOutcome, BugCatchTap } from '#games/restaurant/events/cards/BugCatchCardView';
import { RescueCardView } from '#games/restaurant/events/cards/RescueCardView';
import type { PersonalEventType } from '#games/restaurant/events/PersonalEvent';
import {
  createDemoRescueEvent,
  type RescueEventState,
  type RescueRole,
} from '#games/restaurant/events/RescueEvent';
import { DEMO_SETTLE_CYCLE } from '#games/restaurant/orders/DemoSettle';
import { openOrderSettleDemo } from '#games/restaurant/orders/settle/openOrderSettleDemo';

/**
 * Made-up rescues and bugs for the developer's panel. With `demoRescue` and `demoBugCatch` they follow an order's first
 * answered event: the rescue, a settlement, the bug. Each order is settled with another outcome.
 */
export class StationTroubleDemo {
  private readonly _station: CookStationPopup;
  private _hasRun = { rescue: false, settlement: false, bug: false };
  private _settledCount = 0;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  /** The bug on the card is made up, and the real tips aren't shown. */
  get hasBugs(): boolean {
    return this._station.order.options.demoBugCatch === true;
  }

  get rescueCard(): RescueCardView {
    return componentIn(this._station.frame.eventCards, 'RescueCard', RescueCardView);
  }

  /** For each order that the station has found. */
  restart(): void {
    this._hasRun = { rescue: false, settlement: false, bug: false };
  }

  showRescue(role: RescueRole, options: Partial<Omit<RescueEventState, 'role'>> = {}): void {
    const { events, earnings } = this._station;
    events.giveWay();
    this.rescueCard.bind({
      onHostBlocked: () => Toast.show('不能自己操作，等待他人帮忙'),
      onComplete: ({ bonusAmount }) => this._rescued(bonusAmount),
      onExpire: () => {
        Toast.show('抢救超时');
        this._nextEvent(0.4);
      },
    });
    this.rescueCard.show({
      ...createDemoRescueEvent(role, 'flip', earnings.amount),
      ...withoutGaps(options),
    });
  }

  showBugCatch(role: BugCatchRole, options: Partial<Omit<BugCatchState, 'role'>> = {}): void {
    const { bugs, earnings } = this._station;
    bugs.show({ ...createDemoBugCatch(role, earnings.amount), ...withoutGaps(options) });
  }

  /** Starts the chain after an answered event; false if it isn't wanted or has run. */
  startRescue(action: PersonalEventType): boolean {
    const station = this._station;
    if (!station.order.options.demoRescue || this._hasRun.rescue) return false;
    this._hasRun.rescue = true;
    this.showRescue('host', { action });
    station.after(1.5, () => {
      if (!this.rescueCard.activeRescue) return;
      this.showRescue('guest', { action });
      Toast.show('（demo）已切客态，可点帮忙');
    });
    return true;
  }

  catchBug({ catchCount, full }: BugCatchTap): BugCatchOutcome {
    const { view } = this._station.bench;
    view?.playBugCatchFx(catchCount);
    if (full) view?.setBugInvasionFx(false);
    Toast.show(`抓虫 ${catchCount}/3`);
    return 'caught';
  }

  endBug({ catchCount, lossPercent, lossAmount }: BugCatchEnd): void {
    const { earnings, bench } = this._station;
    this._hasRun.bug = true;
    bench.view?.setBugInvasionFx(false);
    if (lossAmount > 0) earnings.update(Math.max(0, earnings.amount - lossAmount));
    Toast.show(
      `抓虫结束 ${catchCount}/3 · ${lossAmount > 0 ? `订单-${lossPercent}% (−${lossAmount})` : '订单无损'}`,
    );
    this._nextEvent(0.6);
  }

  private _rescued(bonus: number): void {
    const station = this._station;
    const { earnings, events } = station;
    Toast.show(`抢救成功 · 双方各+${bonus} 元`);
    if (bonus > 0) {
      earnings.stage(earnings.amount + bonus);
      earnings.flyThenApply(Toast.latestActiveNode);
    }
    events.isPaused = false;
    station.after(0.5, () => this._settle());
  }

  private async _settle(): Promise<void> {
    if (this._hasRun.settlement) return this._startBug();
    this._hasRun.settlement = true;
    const outcome = DEMO_SETTLE_CYCLE[this._settledCount++ % DEMO_SETTLE_CYCLE.length]!;
    await openOrderSettleDemo(outcome, {
      baseAmount: this._station.earnings.amount,
      ...(outcome === 'normal' && { muteDiscount: true, bugCatchCount: 1 }),
      onClose: () => this._startBug(),
    });
  }

  private _startBug(): void {
    const station = this._station;
    if (station.isClosing) return;
    if (!this.hasBugs || this._hasRun.bug) {
      this._nextEvent(0);
      return;
    }
    this.showBugCatch('victim');
    station.after(1.2, () => {
      const shown = station.bugs.card.activeBugCatch;
      if (!shown) return;
      this.showBugCatch('helper', { catchCount: shown.catchCount });
      Toast.show('（demo）已切客态，点虫子抓虫');
    });
  }

  private _nextEvent(seconds: number): void {
    const station = this._station;
    station.events.isPaused = false;
    station.after(seconds, () => station.demo.showNextEvent());
  }
}
