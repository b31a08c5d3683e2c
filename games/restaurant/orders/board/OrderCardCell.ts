import { Component } from '#engine/scene/Component';
import { Sprite } from '#engine/view/Sprite';
import { grouped } from '#framework/core/helpers/format';
import { secondsUntil, serverNow } from '#framework/core/serverClock';
import { componentIn } from '#framework/ui/componentIn';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import { clockMarkup } from './clockMarkup';
import { isClaimable } from './isClaimable';
import { showDish } from './showDish';

const DIMMED = 102;
const PLATE_TINTS = { normal: '#fbe1b7', mystery: '#ffc79e' };

/** One card of the order board: an order, or a slot that waits for its next one. */
export class OrderCardCell extends Component {
  private _item: OrderItem | null = null;
  /** When a slot's next order is due; 0 for an order. */
  private _prepEndMs = 0;

  get data(): OrderItem | null {
    return this._item;
  }

  /** `cameAt` is when the item's `remainSec` was true. */
  bind(item: OrderItem, cameAt = serverNow()): void {
    const { node } = this;
    const isPreparing = item.state === 'preparing';
    this._item = item;
    this._prepEndMs = isPreparing ? cameAt + item.remainSec * 1000 : 0;
    void setPicture(node.find('CardBg'), `restaurant/ui/order/img_order_card_${item.kind}`);
    setShown(node, 'StateReady', !isPreparing);
    setShown(node, 'StatePreparing', isPreparing);
    setShown(node, 'DoubleBadge', item.kind === 'mystery');
    this._showStatus(item);
    if (isPreparing) this.onListTick();
    else this._showOrder(item);
  }

  setSelected(isSelected: boolean): void {
    setShown(this.node, 'SelectBorder', isSelected && this._item !== null && isClaimable(this._item));
  }

  /** A slot whose time is up stays at 00:00 until the board is loaded again. */
  onListTick(): void {
    if (this._prepEndMs === 0) return;
    const left = clockMarkup(secondsUntil(this._prepEndMs), '#ffdd29', '#ffffff');
    writeMarkup(this.node, 'CountdownRt', `备餐中${left}`);
  }

  private _showOrder(item: OrderItem): void {
    const { node } = this;
    componentIn(node, 'DishArea', Sprite).color = PLATE_TINTS[item.kind];
    showDish(node.find('Dish'), item.dishPath);
    write(node, 'Name', `${item.dishName} × ${item.qty}`);
    write(node, 'RevValue', grouped(item.revenue));
    setShown(node, 'TimeRow', item.tab === 'all');
    writeMarkup(node, 'TimeRt', clockMarkup(item.remainSec, '#0095ff', '#5c5146'));
    void setPicture(node.find('Cook'), item.cookPath, { meanwhile: null });
    setShown(node, 'Tag', item.kind === 'mystery');
    setShown(node, 'StockEnough', item.stockEnough === true);
  }

  /** Dims what can't be claimed any more, and shows who has it or how it ended. */
  private _showStatus({
    tab,
    claimed = false,
    claimerAvatarUrl,
    invalidMember,
    invalidStatus,
  }: OrderItem): void {
    const { node } = this;
    const isInvalid = tab === 'expired';
    node.child('Face')!.opacity = isInvalid || claimed ? DIMMED : 255;
    const hasFace = isInvalid ? invalidMember !== undefined : claimed;
    const avatar = (isInvalid ? invalidMember?.avatarUrl : claimerAvatarUrl) ?? '';
    setShown(node, 'ClaimAvatar', hasFace);
    if (hasFace) void componentIn(node, 'ClaimAvatar', RoundAvatar).show(avatar);
    for (const stamp of node.child('InvalidBadge')!.children)
      stamp.active = isInvalid && stamp.name === invalidStatus;
  }
}
