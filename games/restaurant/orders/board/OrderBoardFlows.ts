import { RoomStay } from '#framework/room/RoomStay';
import { Toast } from '#framework/ui/Toast';
import { requestCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';
import { dataCenter } from '#games/restaurant/models';
import {
  askClaimNoMicConfirm,
  openDeleteOrderPopup,
  shouldSkipDeleteConfirm,
} from '#games/restaurant/orders/confirm/openConfirmations';
import { OrderActions, releasedOrders } from '#games/restaurant/orders/OrderActions';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import { confirmPutBack, putBackAndToast } from '#games/restaurant/orders/putBack';
import { reportClaimClick } from './orderReports';

/** What the flows need of the board. It may close while a request runs, and then only passes the news on. */
export interface OrderBoard {
  readonly isClosing: boolean;
  closeSelf(): void;
  /** Clears the selection and fetches everything again. */
  reload(): Promise<void>;
  tellMineCooking(change: MineCookingChange): void;
}

const NO_SELECTION = '请先选择未认领订单';

/** Claiming, deleting and putting back from the order board, one at a time. */
export class OrderBoardFlows {
  private readonly _board: OrderBoard;
  private _isBusy = false;

  constructor(board: OrderBoard) {
    this._board = board;
  }

  /** A request runs, or the reload that follows it. */
  get isBusy(): boolean {
    return this._isBusy;
  }

  async claim(order: OrderItem | undefined): Promise<void> {
    if (order) await this._alone(() => this._claim(order, false));
    else Toast.show(NO_SELECTION);
  }

  async delete(order: OrderItem | undefined, isLeader: boolean): Promise<void> {
    if (this._isBusy) return;
    if (!isLeader || !order) {
      Toast.show(isLeader ? NO_SELECTION : '仅族长/副族长可操作');
      return;
    }
    const run = () => this._alone(() => this._delete(order));
    if (shouldSkipDeleteConfirm()) await run();
    else await openDeleteOrderPopup({ order, onResult: (choice) => choice === 'confirm' && run() });
  }

  putBack(order: OrderItem | undefined): void {
    if (this._isBusy) return;
    confirmPutBack(order, (choice, confirmed) => this._alone(() => this._putBack(choice, confirmed)));
  }

  private async _alone(work: () => Promise<void>): Promise<void> {
    if (this._isBusy) return;
    this._isBusy = true;
    try {
      await work();
    } finally {
      this._isBusy = false;
    }
  }

  private async _claim(order: OrderItem, confirm: boolean): Promise<void> {
    const stay = RoomStay.current;
    const answer = await OrderActions.claim(order, { confirm });
    if (stay.isOver || releasedOrders.has(order.id)) {
      // The player has left the room, or the order has ended before the answer came: its question, toast and station are
      // dropped. After another entry the order may be theirs.
      requestCookFloatSync();
      return;
    }
    if (answer.needConfirm) {
      if (await askClaimNoMicConfirm(answer.error ?? '')) await this._claim(order, true);
      return;
    }
    reportClaimClick(answer.ok);
    if (!answer.ok) {
      Toast.show(answer.error || '认领失败');
      // The answer may have got lost, and the order be theirs.
      requestCookFloatSync();
      return;
    }
    const { orderId, openCookStation } = answer;
    this._board.tellMineCooking({
      hasMine: true,
      orderId,
      cookType: order.cookType,
      revenue: order.revenue,
      remainSec: Math.max(0, answer.remainSeconds ?? order.remainSec),
      cookingOnSeat: openCookStation,
    });
    if (!openCookStation) {
      Toast.show(answer.error || '认领成功，请先到闲聊区等待灶位');
      await this._board.reload();
      return;
    }
    Toast.show('认领成功');
    if (!this._board.isClosing) this._board.closeSelf();
    await openCookStationPopup({ hasOrder: true, orderId });
  }

  private async _delete(order: OrderItem): Promise<void> {
    const { ok, error } = await OrderActions.delete(order);
    Toast.show(ok ? '已删除' : error || '删除失败');
    if (ok) await this._board.reload();
  }

  private async _putBack(choice: 'putBack' | 'abandon', order: OrderItem): Promise<void> {
    if (!(await putBackAndToast(choice, order))) return;
    this._board.tellMineCooking({ hasMine: false, orderId: order.id });
    clearStoveOf(order.id);
    currentCookStation()?.notifyOrderReleased(order.id);
    await this._board.reload();
  }
}

/** Shows the stove idle at once, before the server's next word on it. */
function clearStoveOf(orderId: string): void {
  const { cookSeatRoom } = dataCenter();
  const seat = cookSeatRoom.findByOrderId(orderId);
  if (!seat) return;
  cookSeatRoom.applySeatSync({
    seat: { mic_num: seat.micNum, member_id: 0, cook_state: 'idle', order_id: 0 },
  });
}
