import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { CookStockEmptyTipView } from '#games/restaurant/cook/stockEmpty/CookStockEmptyTipView';
import { isOutOfFish, putBacksLeft } from '#games/restaurant/cook/stockEmpty/stockEmptyRules';
import { dataCenter } from '#games/restaurant/models';
import { askToPutBack, heldOrder } from '#games/restaurant/orders/putBack';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { STAGE } from './stage';

/** The viewer's own order without fish: the clock stands, the pot is empty, and a tip offers to put the order back. */
export class StationStockEmpty {
  private readonly _station: CookStationPopup;
  private _tip: CookStockEmptyTipView | null = null;

  constructor(station: CookStationPopup) {
    this._station = station;
  }

  async build(): Promise<void> {
    const { eventCards } = this._station.frame;
    const node = await UiPrefab.instantiate(eventCards, RestaurantPrefabPaths.cookStockEmptyTip);
    if (!node) return;
    node.setPosition(0, STAGE.stockEmptyTipY);
    this._tip = node.ensure(CookStockEmptyTipView);
    this._tip.setOnPutBack(() => this._putBack());
  }

  apply(isEmpty: boolean): void {
    const { consoleView, order, bench, hasOrder } = this._station;
    // Only the viewer's own fish are ever told of.
    if (isEmpty && !(hasOrder && order.isOwn)) return;
    consoleView.setStockEmpty(isEmpty);
    if (isEmpty) {
      bench.emptyPot();
      this._tip?.show();
    } else this._tip?.hide();
  }

  /** Decides by what the station knows, for the push may have come before the viewer entered. */
  sync(): void {
    const { consoleView, order, hasOrder } = this._station;
    const { cookEvent } = dataCenter();
    const isMarked = order.id !== '' && cookEvent.isStockEmptyIdle(order.id);
    const isEmpty =
      hasOrder && order.isOwn && (isMarked || isOutOfFish(consoleView.state ?? {}, order.panel));
    this.apply(isEmpty);
    if (isEmpty) cookEvent.markStockEmptyIdle(order.id);
  }

  private _putBack(): void {
    const station = this._station;
    // The tip still stands while another member's order is being fetched.
    if (!station.order.isOwn) return;
    const { dishName, qty, earnAmount: revenue } = station.consoleView.state ?? {};
    const putBackRemain = putBacksLeft(station.order.panel);
    askToPutBack(heldOrder({ id: station.order.id, dishName, qty, revenue, putBackRemain }), (orderId) => {
      dataCenter().cookEvent.clearStockEmptyIdle(orderId);
      station.notifyOrderReleased(orderId);
      requestCookFloatSync({ hasMine: false, orderId });
    });
  }
}
