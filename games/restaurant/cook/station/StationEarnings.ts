import type { Node } from '#engine/scene/Node';
import {
  applyCookFloatEarn,
  cancelCookFloatEarn,
  stageCookFloatEarn,
} from '#games/restaurant/cook/CookFloatSync';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { FlyMoneyFxView } from '#games/restaurant/shell/money/FlyMoneyFxView';

/** The order's amount. A gain is held back, here and on the float button, until its flying money has landed. */
export class StationEarnings {
  private readonly _station: CookStationPopup;
  private _held: number | null = null;
  private _isFlying = false;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  /** The amount, with the gain that is held back. */
  get amount(): number {
    return this._held ?? this._station.consoleView.earnAmount;
  }

  /** Takes a total from the server. */
  update(total: number, { pulse = true } = {}): void {
    if (this._held === null) this._station.consoleView.setEarn(total, { pulse });
    else if (total !== this._held) this.stage(total);
  }

  /** Holds the amount before a request, since the push of its gain may come before the answer. */
  begin(): void {
    this._held = this.amount;
  }

  stage(total: number): void {
    this._held = Math.max(0, total);
    if (this._station.order.isOwn) stageCookFloatEarn(this._held);
  }

  apply({ pulse = true } = {}): void {
    if (this._held === null) return;
    const { consoleView, order } = this._station;
    consoleView.setEarn(this._held, { pulse: false });
    this._held = null;
    if (pulse) consoleView.pulseEarn();
    if (order.isOwn) applyCookFloatEarn({ pulse });
  }

  /** Ends the hold after a failed request. What was pushed meanwhile is true all the same. */
  cancel(): void {
    if (this.amount !== this._station.consoleView.earnAmount) {
      this.applyUnlessFlying();
      return;
    }
    this._held = null;
    if (this._station.order.isOwn) cancelCookFloatEarn();
  }

  applyUnlessFlying(): void {
    if (!this._isFlying) this.apply();
  }

  flyThenApply(from: Node | null | undefined): void {
    const station = this._station;
    const land = () => {
      this._isFlying = false;
      if (!station.isClosing) this.apply();
    };
    this._isFlying = true;
    station.nextFrame(() => {
      const { node, earnValueNode } = station.consoleView;
      if (from?.isValid && earnValueNode) FlyMoneyFxView.on(node).play(from, earnValueNode, land);
      else land();
    });
  }
}
