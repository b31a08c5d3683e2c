/*
 * Fills a ListView with seat cells and passes their taps on to one handler. onLoad tells the list
 * how to make a cell and how to show an entry in it; setData then stores the entries and has the
 * list filled.
 */
import { Component } from '#engine/scene/Component';
import { build, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { CookSeatCellView, type CookSeatEntry } from '#games/restaurant/cook/seatCell/CookSeatCellView';

/** One cell for each kind of seat, on its node's `ListView`. */
export class CookSeatGridView extends Component {
  cell: NodeSpec = { name: 'CookSeatCell' };

  private _entries: readonly CookSeatEntry[] = [];
  private _onSelect: ((entry: CookSeatEntry) => void) | null = null;

  override onLoad(): void {
    const list = this.node.ensure(ListView);
    list.make = () => {
      const node = build(this.cell);
      // The handler is looked up at the time of the tap, so setSelectHandler also reaches cells
      // that were made earlier.
      node.ensure(CookSeatCellView).setClickHandler((entry) => this._onSelect?.(entry));
      return node;
    };
    list.show = (node, index) => node.ensure(CookSeatCellView).bind(this._entries[index]!);
  }

  get data(): readonly CookSeatEntry[] {
    return this._entries;
  }

  setSelectHandler(handler: (entry: CookSeatEntry) => void): void {
    this._onSelect = handler;
  }

  /**
   * The entries must be stored before fill, since the list's show callback reads them by index.
   * The array is copied so that a caller who later changes its own can't put the indexes out of
   * step.
   */
  setData(entries: readonly CookSeatEntry[]): void {
    this._entries = [...entries];
    const list = this.node.ensure(ListView);
    list.fill(entries.length);
    void list.scrollToIndex(0);
  }
}
