import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { type Fields, optionalNumber } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { pickCenterRevenue, RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import { bindCookFloatEarn, bindCookFloatSync } from '#games/restaurant/cook/CookFloatSync';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';
import { MIC_EVENT } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';
import { COOK_AMOUNT_CHANGED, COOK_REVENUE_FLY } from '#games/restaurant/session/cooking/CookEventModel';
import { orderIdOf, stampOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import {
  COOK_SEAT_ROOM_EVENT,
  COOK_SPEED_EVENT,
  type CookSpeedChange,
} from '#games/restaurant/session/cooking/CookSeatRoomModel';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import type { CookContext } from '#games/restaurant/shell/float/cookPhase';
import { FloatEarn } from '#games/restaurant/shell/money/FloatEarn';
import { PlaqueEarn } from '#games/restaurant/shell/money/PlaqueEarn';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import { applyRestaurantAudioVolume } from '#games/restaurant/sound/applyRestaurantAudioVolume';
import { OwnOrder } from './OwnOrder';
import { ownSeat } from './ownSeat';

/** Brings all news of the viewer's order to `OwnOrder`, and shows the outcome on the cook button. */
export class CookFloat {
  readonly order = new OwnOrder((isEmpty, hasChanged) => this._tellStockEmpty(isEmpty, hasChanged));
  /** The developer's stand-in for the context. While it is set the center isn't asked; a change of seats ends it. */
  override: CookContext | null = null;
  /** Hears of each refresh. */
  onSync: ((context: CookContext) => void) | null = null;
  /** Hears that the viewer holds another order, or none any more: the board has changed too. */
  onOrderChanged: (() => void) | null = null;
  /** Answers or pushes were lost. `OrderEndings` asks for what they told. */
  isBehind = false;

  private readonly _shell: ShellContext;
  private readonly _earn: FloatEarn;
  private readonly _plaque: PlaqueEarn;
  private _seatKey = seatKey();
  private _shownOrderId = '';

  constructor(shell: ShellContext) {
    const { owner, views } = shell;
    const { mic, cookEvent, cookSeatRoom } = dataCenter();
    this._shell = shell;
    this._earn = new FloatEarn(owner, views.floats, this.order, () => this.sync());
    this._plaque = new PlaqueEarn(owner);

    owner.listen(mic, MIC_EVENT, () => this._onMicChanged());
    owner.listen(cookSeatRoom, COOK_SEAT_ROOM_EVENT, () => this._onStovesChanged());
    owner.listen(cookSeatRoom, COOK_SPEED_EVENT, (change) => this._onSpeedChanged(change));
    owner.listen(cookEvent, COOK_AMOUNT_CHANGED, (push) => this._onAmountChanged(push));
    owner.listen(cookEvent, COOK_REVENUE_FLY, (push) => this._plaque.applyPush(push) || this.refresh());
    bindCookFloatSync((change) => (change ? this.applyChange(change) : void this.refresh()));
    bindCookFloatEarn(this._earn);
    owner.atEnd(() => {
      bindCookFloatSync(null);
      bindCookFloatEarn(null);
    });
  }

  resolveContext(): CookContext {
    if (this.override) return { ...this.override };
    const { order } = this;
    return {
      isOwnFamily: this._shell.isOwnFamily,
      hasOrder: order.hasOrder,
      ...order.resolveSeat(ownSeat()),
    };
  }

  /** The badge counts down by itself, so this is needed only when something has changed. */
  sync(): void {
    const { order } = this;
    const context = this.resolveContext();
    const paused = order.isPausedAt(context.onCookSeat);
    order.clock.setPaused(paused);
    this._shell.views.floats.applyCookContext({
      ...context,
      revenue: order.revenue,
      remainSec: order.isStockEmpty ? 0 : Math.ceil(order.clock.remainSec),
      remainEndAtMs: order.clock.endAtMs,
      paused,
      stockEmpty: order.isStockEmpty,
    });
    App.instance.uiManager.getUI('OrderPopup')?.showClock(order.id, order.clock.remainSec, paused);
    this.onSync?.(context);
    if (order.id === this._shownOrderId) return;
    this._shownOrderId = order.id;
    this.onOrderChanged?.();
  }

  /** Asks the center for the viewer's order and the family's revenue. A failure changes nothing, and gives false. */
  async refresh(): Promise<boolean> {
    const ids = resolveOrderSessionIds();
    if (this.override || (!ids.familyId && !ids.memberId)) return false;
    const stay = RoomStay.current;
    const seq = ++this.order.seq;
    const showRevenue = this._plaque.expectAnswer();
    const center = await RestaurantCenterApi.fetchCenter(ids);
    if (stay.isOver) return false;
    if (!center.ok) {
      this.isBehind = true;
      return false;
    }
    // Newer news of the order makes only `my_order` stale, not the rest of the answer.
    applyRestaurantAudioVolume(center.data.audio);
    showRevenue(pickCenterRevenue(center.data.family));
    this.order.learnKind(center.data.my_order);
    if (seq !== this.order.seq) return true;
    if (this.order.applyCenter(center.data.my_order, stampOf(center.data))) {
      this._earn.cancel();
      App.instance.uiManager.getUI('OrderPopup')?.showCenter(center.data);
    }
    this.sync();
    return true;
  }

  applyChange(change: MineCookingChange): void {
    if (!this.order.applyChange(change)) return;
    if (!change.hasMine) this._earn.cancel();
    this.sync();
    if (change.hasMine) void this.refresh();
  }

  /** Forgets all of the room before. */
  reset(): void {
    this.override = null;
    this._seatKey = seatKey();
    this._earn.cancel();
    this._plaque.reset();
    this.order.reset();
    this.sync();
  }

  private _onMicChanged(): void {
    const hasMoved = seatKey() !== this._seatKey;
    this._seatKey = seatKey();
    this.override = null;
    if (hasMoved) this.order.applyMicMove(ownSeat());
    this.sync();
    if (hasMoved) void this.refresh();
  }

  private _onStovesChanged(): void {
    const { cookSeatRoom, restaurant } = dataCenter();
    const row = cookSeatRoom.findByMemberId(ApiConfig.memberId || restaurant.selfMemberId);
    if (!(row ? this.order.applySeatRow(row) : this.order.loseSeatRow())) return;
    if (row) this._earn.ingest(row.currentAmount);
    this.sync();
    // Only the center tells that the fish ran out, and which stove a waiting order needs. An answer that is under way
    // counts as stale after this change, so it is asked again.
    const { kind, isStockEmpty } = this.order;
    if (!row || !kind || (row.remainSeconds <= 0 && !isStockEmpty)) void this.refresh();
  }

  private _onSpeedChanged(change: CookSpeedChange | null): void {
    if (change && this.order.applySpeed(change.payload)) this.sync();
  }

  private _onAmountChanged(push: Fields): void {
    const total = optionalNumber(push, 'current_amount', 'currentAmount') ?? -1;
    const delta = optionalNumber(push, 'delta', 'bonus_amount', 'bonusAmount') ?? 0;
    if (!this.order.isMeant(orderIdOf(push)) || (total < 0 && delta === 0)) return;
    this.order.seq++;
    this._earn.ingest(total >= 0 ? total : this._earn.total + delta);
    this.sync();
  }

  private _tellStockEmpty(isEmpty: boolean, hasChanged: boolean): void {
    const { cookEvent } = dataCenter();
    if (isEmpty) cookEvent.markStockEmptyIdle(this.order.id);
    else cookEvent.clearStockEmptyIdle(this.order.id);
    if (isEmpty || hasChanged) currentCookStation()?.applyStockEmptyIdle(isEmpty);
  }
}

function seatKey(): string {
  const seat = ownSeat();
  return seat ? `${seat.micNum ?? ''}:${seat.kind}` : '';
}
