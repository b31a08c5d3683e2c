import { Component } from '#engine/scene/Component';
import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { serverNow } from '#framework/core/serverClock';
import { onTap } from '#framework/ui/onTap';
import type { OrderItem } from '#games/restaurant/orders/OrderItem';
import { isClaimable } from './isClaimable';
import { OrderCardCell } from './OrderCardCell';

/** The order cards of one tab, on its node's `ListView`. It marks the selected one; the board says which that is. */
export class OrderGridView extends Component {
  card: NodeSpec = { name: 'OrderCard' };

  private _items: readonly OrderItem[] = [];
  private _selectedId: string | null = null;
  private _onClick: ((item: OrderItem) => void) | null = null;
  private readonly _cards: OrderCardCell[] = [];
  /** When each item first came, so that scrolling and changing tabs don't wind its countdown back. */
  private readonly _cameAt = new WeakMap<OrderItem, number>();

  override onLoad(): void {
    const list = this.node.ensure(ListView);
    list.make = (index) => {
      const node = build(this.card);
      this._cards.push(node.ensure(OrderCardCell));
      onTap(this, node, () => this._onClick?.(this._items[index()]!));
      return node;
    };
    list.show = (node, index) => {
      const item = this._items[index]!;
      const card = node.ensure(OrderCardCell);
      card.bind(item, this._cameAt.get(item));
      card.setSelected(item.id === this._selectedId);
    };
    this.every(1, () => {
      for (const card of this._cards) card.onListTick();
    });
  }

  get data(): readonly OrderItem[] {
    return this._items;
  }

  get selectedId(): string | null {
    return this._selectedId;
  }

  /** Starts at the top. The selection stays only if its order can still be claimed. */
  setData(items: readonly OrderItem[]): void {
    this._items = [...items];
    for (const item of items) if (!this._cameAt.has(item)) this._cameAt.set(item, serverNow());
    if (!items.some((item) => item.id === this._selectedId && isClaimable(item))) this._selectedId = null;
    const list = this.node.ensure(ListView);
    list.fill(items.length);
    void list.scrollToIndex(0);
  }

  setSelectedId(id: string | null): void {
    this._selectedId = id;
    for (const card of this._cards) card.setSelected(card.data?.id === id);
  }

  setCellClickHandler(handler: ((item: OrderItem) => void) | null): void {
    this._onClick = handler;
  }
}
