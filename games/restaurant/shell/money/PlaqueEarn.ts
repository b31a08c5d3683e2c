import type { Component } from '#engine/scene/Component';
import { latest } from '#framework/core/helpers/latest';
import { optionalNumber } from '#framework/core/helpers/record';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { flyFromMidScreen } from './flyFromMidScreen';

/** Feeds the plaque with the family's revenue: the center's at once, a pushed one when its money has landed. */
export class PlaqueEarn {
  private readonly _owner: Component;
  private readonly _news = latest();
  private _pending: number | null = null;

  constructor(owner: Component) {
    this._owner = owner;
  }

  /** For a request that is sent now. What it returns shows the answer, unless a push or a request has come since. */
  expectAnswer(): (revenue: number) => void {
    const isLatest = this._news();
    return (revenue) => {
      if (!isLatest()) return;
      this._pending = null;
      PlaqueRevenueView.instance?.setRevenue(revenue, true);
    };
  }

  /** False if the push doesn't tell the new total. During a flight only the amount that lands is replaced. */
  applyPush(push: unknown): boolean {
    const plaque = PlaqueRevenueView.instance;
    const amount = this._amountOf(push, plaque);
    if (amount === null) return false;
    this._news();
    const isFlying = this._pending !== null;
    if (!plaque || (plaque.isHydrated && plaque.revenue === amount && !isFlying)) return true;
    this._pending = amount;
    if (!isFlying) flyFromMidScreen(this._owner, 'PlaqueFlyMoneyFx', plaque.node, () => this._land());
    return true;
  }

  /** Another family's plaque stays blank until its own revenue is known. */
  reset(): void {
    this._news();
    this._pending = null;
    PlaqueRevenueView.instance?.clear();
  }

  private _amountOf(push: unknown, plaque: PlaqueRevenueView | null): number | null {
    const total = optionalNumber(push, 'family_amount', 'familyAmount') ?? -1;
    if (total >= 0) return Math.floor(total);
    const delta = optionalNumber(push, 'delta');
    if (delta === undefined || !plaque?.isHydrated) return null;
    return Math.max(0, (this._pending ?? plaque.revenue) + Math.floor(delta));
  }

  private _land(): void {
    if (this._pending !== null) PlaqueRevenueView.instance?.setRevenue(this._pending);
    this._pending = null;
  }
}
