import { Component } from '#engine/scene/Component';
import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { FishCellView } from './FishCellView';
import type { FishItem } from './FishItem';

/** The fish cards, on its node's `ListView`. */
export class FishGridView extends Component {
  card: NodeSpec = { name: 'FishCell' };

  private _items: readonly FishItem[] = [];

  get data(): readonly FishItem[] {
    return this._items;
  }

  /** Starts at the top. */
  setData(items: readonly FishItem[]): void {
    this._items = [...items];
    // When all have run out, the panel covers the whole grid instead.
    const showZeroMask = items.some(({ stock }) => stock > 0);
    const list = this.node.ensure(ListView);
    list.make = () => build(this.card);
    list.show = (node, index) => node.ensure(FishCellView).bind(this._items[index]!, { showZeroMask });
    list.fill(items.length);
    void list.scrollToIndex(0);
  }
}
