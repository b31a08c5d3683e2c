import type { Component } from '#engine/scene/Component';
import { toCount } from '#framework/core/helpers/record';
import type { CookFloatEarnHooks } from '#games/restaurant/cook/CookFloatSync';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import type { FloatActionsView } from '#games/restaurant/shell/float/FloatActionsView';
import type { OwnOrder } from '#games/restaurant/shell/order/OwnOrder';
import { flyFromMidScreen } from './flyFromMidScreen';

/** Holds a rise of the order's revenue back until its money has landed on the float. An open station flies its own. */
export class FloatEarn implements CookFloatEarnHooks {
  private readonly _owner: Component;
  private readonly _floats: FloatActionsView;
  private readonly _order: OwnOrder;
  private readonly _show: () => void;
  private _pending: number | null = null;

  constructor(owner: Component, floats: FloatActionsView, order: OwnOrder, show: () => void) {
    this._owner = owner;
    this._floats = floats;
    this._order = order;
    this._show = show;
  }

  /** The revenue once all money has landed. */
  get total(): number {
    return this._pending ?? this._order.revenue;
  }

  /** Takes a new total. During a flight only the amount that lands is raised. */
  ingest(total: number): void {
    const amount = toCount(total);
    const target = this._floats.isCookingBadgeVisible() ? this._floats.cookingAmountNode : null;
    if (this._pending !== null) this._pending = Math.max(this._pending, amount);
    else if (amount <= this._order.revenue || !target || currentCookStation()) this._order.revenue = amount;
    else {
      this.stage(amount);
      flyFromMidScreen(this._owner, 'FloatFlyMoneyFx', target, () => this.apply());
    }
  }

  stage(amount: number): void {
    if (this._order.hasOrder) this._pending = toCount(amount);
  }

  apply({ pulse = true }: { pulse?: boolean } = {}): void {
    if (this._pending === null) return;
    this._order.revenue = this._pending;
    this._pending = null;
    this._show();
    if (pulse) this._floats.pulseCookingAmount();
  }

  cancel(): void {
    this._pending = null;
  }

  hasPending(): boolean {
    return this._pending !== null;
  }
}
