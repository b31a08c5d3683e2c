import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { grouped } from '#framework/core/helpers/format';
import {
  type Fields,
  firstOf,
  numberOf,
  optionalNumber,
  textOf,
  toCount,
} from '#framework/core/helpers/record';
import { colorRun } from '#framework/core/helpers/richText';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { pickCenterRevenue, type RestaurantCenter } from '#games/restaurant/api/RestaurantCenterApi';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { openUnlockTipCard } from '#games/restaurant/mic/tiers/UnlockTipCard';
import { dataCenter } from '#games/restaurant/models';
import { releasedOrders } from '#games/restaurant/orders/OrderActions';
import { orderCookIconPath, orderFishIconPath } from '#games/restaurant/orders/OrderBagMapper';
import { OrderState } from '#games/restaurant/orders/OrderDto';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import { heldOrder } from '#games/restaurant/orders/putBack';
import { orderIdOf, stampOf } from '#games/restaurant/session/cooking/CookRoomSeat';
import { formatEstimateRich, formatRemainRich } from './clockMarkup';
import { OrderStatusCountdown } from './OrderStatusCountdown';
import { showDish } from './showDish';

/** Silver that the family spends for more mystery slots, where the server doesn't say. */
const SLOT_COST = 200_000;

const countOf = (record: unknown, name: string) => toCount(firstOf(record, name));

/** Fills the blocks above the order cards from the family's center: figures, mystery slots, the viewer's order. */
export class OrderCenterBinder {
  private readonly _root: Node;
  private readonly _countdown: OrderStatusCountdown;
  private _myOrder: OrderItem | undefined;

  constructor(host: Component, onPutBack: () => unknown) {
    const root = host.node;
    this._root = root;
    this._countdown = new OrderStatusCountdown(host, (seconds) => this._showLeft(seconds));
    onTap(host, nodeIn(root, 'BtnPutBack'), onPutBack);
    onTap(host, nodeIn(root, 'BtnHelp'), () => openUnlockTipCard('vip_order'));
    this.apply({});
  }

  /** The order that the center says the viewer holds. */
  get myOrder(): OrderItem | undefined {
    return this._myOrder;
  }

  /** In an empty record all figures are 0 and there is no order. */
  apply(center: RestaurantCenter): void {
    const { family, me, my_order } = center;
    writeMarkup(this._root, 'FamilyDone', doneMarkup('家族总完成: ', family));
    writeMarkup(this._root, 'MyDone', doneMarkup('我已完成: ', me));
    writeMarkup(this._root, 'FamilyRev', revenueMarkup('家族今日营收: ', '今日家族榜: ', family));
    writeMarkup(this._root, 'MyRev', revenueMarkup('我的今日营收: ', '今日个人榜: ', me));
    this._showMystery(family);
    const isHeld = my_order?.order_id != null && !releasedOrders.has(orderIdOf(my_order));
    this._showMyOrder(isHeld ? my_order : undefined, stampOf(center));
  }

  /** The viewer has given this order up. The center's next answer, which would tell so, may get lost. */
  release(orderId?: string): void {
    if (this._myOrder?.id === orderId) this._showMyOrder(undefined);
  }

  /** The cook button hears of each pause and each helper, and tells the time left. 0 says nothing. */
  showClock(orderId: string, seconds: number, isPaused: boolean): void {
    if (orderId !== this._myOrder?.id || seconds <= 0) return;
    if (isPaused) this._countdown.pauseAt(Math.ceil(seconds));
    else this._countdown.syncRemainSec(seconds);
  }

  private _showMyOrder(order: Fields | undefined, atMs?: number): void {
    this._myOrder = order && itemOf(order);
    setShown(this._root, 'Body', order !== undefined);
    setShown(this._root, 'Empty', order === undefined);
    if (order) this._showOrder(order, atMs);
    else this._countdown.stop();
  }

  private _showMystery(family: unknown): void {
    const progress = countOf(family, 'tycoon_progress');
    const cost = countOf(family, 'tycoon_slot_cost') || SLOT_COST;
    write(this._root, 'LblSlotBoost', `坑位+${countOf(family, 'tycoon_slots')}`);
    write(this._root, 'LblProgress', `${grouped(progress)} / ${grouped(cost)}`);
    componentIn(this._root, 'ProgressBg', ProgressBar).show(progress, cost);
  }

  private _showOrder(order: Fields, atMs: number | undefined): void {
    const name = textOf(order.fish, 'name') || textOf(order, 'cook_type_name');
    const count = countOf(order.fish, 'count');
    const estimate = countOf(order, 'estimate_seconds');
    write(this._root, 'DishName', name && count > 0 ? `${name} × ${count}` : name);
    writeMarkup(this._root, 'EstValue', formatEstimateRich(estimate));
    const remainSec = countOf(order, 'remain_seconds') || estimate;
    if (numberOf(order, 'state') === OrderState.Paused) this._countdown.pauseAt(remainSec);
    else this._countdown.syncRemainSec(remainSec, atMs);
    write(this._root, 'RevenueValue', `${grouped(countOf(order, 'expect_amount'))} 元`);
    const group = nodeIn(this._root, 'DishGroup');
    showDish(group?.child('Dish') ?? null, orderFishIconPath(textOf(order.fish, 'icon')));
    void setPicture(
      group?.child('Cook'),
      orderCookIconPath(countOf(order, 'cook_type') || MicCookType.Steam),
    );
  }

  /** The server tells no time of an order that waits for fish. */
  private _showLeft(seconds: number): void {
    const isOutOfFish = dataCenter().cookEvent.isStockEmptyIdle(this._myOrder?.id);
    const text = isOutOfFish ? colorRun('暂停中', '#ff2c5f') : formatRemainRich(seconds);
    writeMarkup(this._root, 'LeftValue', text);
  }
}

function itemOf(order: Fields): OrderItem {
  return heldOrder({
    id: textOf(order, 'order_id'),
    dishName: textOf(order.fish, 'name'),
    qty: numberOf(order.fish, 'count'),
    revenue: numberOf(order, 'expect_amount'),
    remainSec: numberOf(order, 'remain_seconds'),
    putBackRemain: optionalNumber(order, 'remain_put_back'),
  });
}

function doneMarkup(caption: string, figures: unknown): string {
  return (
    colorRun(caption, '#666666') + colorRun(grouped(countOf(figures, 'total_finished_orders')), '#ff488a')
  );
}

function revenueMarkup(caption: string, chart: string, figures: unknown): string {
  return [
    colorRun(caption, '#5c5146'),
    colorRun(formatRevenueAbbrev(pickCenterRevenue(figures)), '#2e7d32'),
    colorRun(' 元 ', '#5c5146'),
    colorRun(`(${chart}${countOf(figures, 'rank') || '未上榜'})`, '#8a7663'),
  ].join('');
}
