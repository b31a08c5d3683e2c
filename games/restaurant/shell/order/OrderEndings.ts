import { unlessCancelled } from '#engine/scene/CancelledWork';
import { type Fields, firstOf, textOf, toCount } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import { openCookStockEmptyPopup } from '#games/restaurant/cook/stockEmpty/openCookStockEmptyPopup';
import { dataCenter } from '#games/restaurant/models';
import { ORDER_MAX_PUT_BACK } from '#games/restaurant/orders/OrderBagMapper';
import { askToPutBack, heldOrder } from '#games/restaurant/orders/putBack';
import { settleFinishedOrder } from '#games/restaurant/orders/settle/settleFinishedOrder';
import {
  COOK_ORDER_FINISHED,
  COOK_STOCK_EMPTY,
  MIC_RELEASE_OFF,
} from '#games/restaurant/session/cooking/CookEventModel';
import { orderIdOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import type { CookFloat } from './CookFloat';
import { ownSeat } from './ownSeat';

/** How long after an order's time the push that ends it may still come. */
const FINISH_PUSH_SEC = 10;
const CHECK_SEC = 5;
/** If the time between two checks is longer than this, or negative, the device was asleep or its clock was set. */
const LEAP_MS = 10_000;

/** The pushes that stop the viewer's order: it is done, the fish have run out, the stove is taken back. */
export class OrderEndings {
  private readonly _shell: ShellContext;
  private readonly _float: CookFloat;
  private _settledOrderId = '';
  private _isAsking = false;
  private _checkedAtMs = Date.now();

  constructor(shell: ShellContext, float: CookFloat) {
    const { owner } = shell;
    const { cookEvent } = dataCenter();
    this._shell = shell;
    this._float = float;
    owner.listen(cookEvent, COOK_ORDER_FINISHED, (push) => targetsViewer(push) && this._finish(push));
    owner.listen(cookEvent, COOK_STOCK_EMPTY, (push) => targetsViewer(push) && this._runOutOfFish(push));
    owner.listen(cookEvent, MIC_RELEASE_OFF, (push) => targetsViewer(push) && this._leaveMic());
    owner.every(CHECK_SEC, () => this._checkTime());
  }

  private _finish(push: Fields): void {
    const orderId = orderIdOf(push);
    const finish = firstOf(push, 'finish_popup', 'finishPopup');
    this._release(orderId || this._float.order.id);
    // A push that comes twice must not offer the sale or the delivery again.
    if (!finish || (orderId && orderId === this._settledOrderId)) return;
    this._settledOrderId = orderId;
    void settleFinishedOrder(orderId, finish, () => this._refresh());
  }

  /** The push that ends an order can get lost, and the button would say for ever that it cooks. */
  private async _checkTime(): Promise<void> {
    const float = this._float;
    const { order } = float;
    const { id } = order;
    const passed = Date.now() - this._checkedAtMs;
    this._checkedAtMs += passed;
    float.isBehind ||= passed < 0 || passed > LEAP_MS;
    const isOverdue = order.hasOrder && order.clock.hasRunOut(FINISH_PUSH_SEC);
    const { isBehind } = float;
    if (this._isAsking || !(isBehind || isOverdue) || !dataCenter().restaurant.roomSnapshot) return;
    float.isBehind = false;
    this._isAsking = true;
    const isAnswered = await float.refresh();
    this._isAsking = false;
    if (!isAnswered) return;
    if (isBehind) {
      void currentCookStation()?.refreshOpenData();
      void refreshCookRoomSeats();
    }
    if (id && order.id !== id) currentCookStation()?.notifyOrderReleased(id);
  }

  private _runOutOfFish(push: Fields): void {
    const { order } = this._float;
    if (!order.applyStockEmpty(orderIdOf(push))) return;
    this._float.sync();
    const orderId = order.id;
    const title = textOf(push, 'title') || '烹饪完成';
    const content = textOf(push, 'content');
    const putBacks = firstOf(push, 'remain_put_back', 'remainPutBack') ?? order.putBackRemain;
    const putBackRemain = toCount(putBacks, ORDER_MAX_PUT_BACK);
    openCookStockEmptyPopup({
      orderId,
      title,
      content,
      putBackRemain,
      onResult: (result) => result === 'putBack' && this._offerPutBack(orderId, putBackRemain),
    }).catch(unlessCancelled(() => Toast.show(content || title)));
    this._refresh();
  }

  private _offerPutBack(orderId: string, putBackRemain: number): void {
    const { id, revenue, clock } = this._float.order;
    const item = heldOrder({ id: orderId || id, revenue, remainSec: clock.remainSec, putBackRemain });
    askToPutBack(item, (releasedId) => {
      this._release(releasedId);
      currentCookStation()?.notifyOrderReleased(releasedId);
    });
  }

  private _leaveMic(): void {
    this._float.order.applyReleaseOff(ownSeat());
    this._float.sync();
    Toast.show('订单结束,当前无闲聊麦位,已下麦');
  }

  private _release(orderId: string): void {
    this._float.applyChange({ hasMine: false, orderId });
    this._refresh();
  }

  /** Orders use up fish, and so may their settlement. */
  private _refresh(): void {
    void this._float.refresh();
    void this._shell.views.sheet.fishPanel.refresh();
  }
}

/** A push that names nobody is for whoever gets it. */
function targetsViewer(push: Fields): boolean {
  const target = textOf(push, 'to_member_id', 'toMemberId');
  const { selfMemberId } = dataCenter().restaurant;
  return !target || !selfMemberId || target === selfMemberId;
}
