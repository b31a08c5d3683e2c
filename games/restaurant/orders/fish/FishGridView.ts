import { Component } from '#engine/scene/Component';
import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { FishCellMetrics } from './FishCellMetrics';
import { FishCellView } from './FishCellView';
import type { FishItem } from './FishItem';

const SIDE = 12;

/** The fish cards, on its node's `ListView`. */
export class FishGridView extends Component {
  card: NodeSpec = { name: 'FishCell' };

  private _items: readonly FishItem[] = [];

  override onLoad(): void {
    const shelf = this.node.parent;
    if (shelf) this.listen(shelf, 'resized', this._fit);
    this._fit();
  }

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

  /** Fills its parent. Where that is narrower than a row, all gets smaller. */
  private _fit(): void {
    const { width = 0, height = 0 } = this.node.parent ?? {};
    const scale = Math.min(1, width / (FishCellMetrics.gridWidth + 2 * SIDE));
    if (scale <= 0) return;
    this.node.scale = scale;
    this.node.setSize(width / scale, height / scale);
  }
}
