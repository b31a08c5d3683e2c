import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { RowCells, type RowSource } from './RowCells';
import { type RowKey, RowStack } from './RowStack';
import { ScrollView } from './ScrollView';

/** A box no higher than this is folded away, and shows no rows. */
const COLLAPSED = 8;
/** Measuring rows brings others into view, which are measured in turn. This ends it for rows that never settle. */
const MOST_PASSES = 32;

/** Where the view should stand, as an offset that is worked out anew whenever heights have changed. */
type Place = () => number;

/**
 * A column of keyed rows in a scroll view, each as high as it turns out to be, as in a chat. Only the rows near the
 * view have nodes. At its end it follows new rows; anywhere else, nothing that comes, goes or grows out of sight moves
 * what the reader sees. Give it a source with `bind`, then hand `setItems` the whole list at each change.
 */
export class MeasuredList<Item> extends Component {
  gap = 0;
  /** Space before the first row and after the last. */
  padding: readonly [number, number] = [0, 0];
  /** How far beyond each edge of a view of this height rows have nodes, and how many rows beyond that. */
  margin: (viewHeight: number) => number = () => 0;
  buffer = 0;
  /** How many spare nodes it keeps of each kind. Read by `bind`. */
  poolSize = 16;
  /** A row keeps its height if the measured one is no further off than this. */
  tolerance = 0.5;
  /** A reader who is nearer than this to the end follows it. */
  followWithin = 24;
  /** The edge of the box at which the rows stay when its height changes. */
  restsOn: 'top' | 'bottom' = 'top';

  readonly #stack = new RowStack<Item>();
  #bound: { source: RowSource<Item>; cells: RowCells<Item> } | null = null;
  /** The view as it was last arranged. */
  #view = { offset: 0, width: 0, height: 0 };
  #isFollowing = true;
  #isArranging = false;
  /** The place to go back to, while the list is hidden or collapsed. */
  #postponed: Place | null = null;
  #glide: Tween<{ left: number }> | null = null;
  readonly #end: Place = () => Math.max(0, this.#stack.height - this.node.height);

  get isFollowing(): boolean {
    return this.#isFollowing;
  }

  /** How many rows lie wholly below the view. */
  get countBelow(): number {
    return this.#stack.rows.length - this.#stack.countAbove(this.#view.offset + this.#view.height);
  }

  bind(source: RowSource<Item>): this {
    const { content } = this.#scroll;
    content.setAnchor(0.5, 1);
    this.#bound = { source, cells: new RowCells(source, content, this.poolSize) };
    return this;
  }

  /** Shows these items, the oldest first. `follow` says whether the view goes to the end or keeps its place. */
  setItems(items: readonly Item[], follow = this.#isFollowing): void {
    if (!this.#bound) throw new Error(`The list "${this.node.name}" needs \`bind\` first`);
    const place = follow ? this.#end : this.#placeOfReader('top');
    this.#stack.replace(items, this.#bound.source.keyOf, this.#bound.source.estimate);
    this.#stack.reflow(this.gap, this.padding);
    this.#arrange(place);
  }

  /** Fills and measures a row anew, as when its picture has come; without a key, all that have a node. */
  refresh(key?: RowKey): void {
    const row = key === undefined ? undefined : this.#stack.get(key);
    if (key !== undefined && !row) return;
    // Called from a row's own `show`: the height that it is about to give counts.
    if (this.#isArranging) return;
    this.#bound?.cells.outdate(row);
    this.#arrange(this.#placeToKeep('top'));
  }

  /** The node that shows a row now. */
  cellOf(key: RowKey): Node | null {
    const row = this.#stack.get(key);
    return (row && this.#bound?.cells.nodeOf(row)) ?? null;
  }

  scrollToEnd(seconds = 0): void {
    this.#goTo(this.#end, seconds);
  }

  /** Brings a row to the top of the view, as far as there are rows below it. False if there is no such row. */
  scrollToKey(key: RowKey, seconds = 0): boolean {
    const row = this.#stack.get(key);
    if (row) this.#goTo(() => Math.min(row.top, this.#end()), seconds);
    return row !== undefined;
  }

  override onLoad(): void {
    this.listen(this.node, 'scrolled', this.#onScrolled);
    this.listen(this.node, 'resized', this.#onResized);
    this.listen(this.node, 'capture-start', () => this.#glide?.stop());
  }

  override onEnable(): void {
    this.#onResized();
  }

  get #scroll(): ScrollView {
    return this.node.ensure(ScrollView);
  }

  #onScrolled(offset: number): void {
    // A scroll view also moves when it is resized, which isn't the reader's doing.
    if (this.#isArranging || this.#postponed || this.node.height !== this.#view.height) return;
    this.#glide?.stop();
    this.#view.offset = offset;
    // A reader who has reached the end stays there, though the last rows may only be measured now.
    this.#arrange(offset === this.#end() ? this.#end : this.#placeOfReader('top'));
  }

  #onResized(): void {
    if (this.node.width !== this.#view.width) this.#bound?.cells.outdate();
    this.#arrange(this.#placeToKeep(this.restsOn));
  }

  #placeToKeep(edge: 'top' | 'bottom'): Place {
    return this.#postponed ?? (this.#isFollowing ? this.#end : this.#placeOfReader(edge));
  }

  /** The place that keeps the rows in view as far from an edge of the box as they are now. */
  #placeOfReader(edge: 'top' | 'bottom'): Place {
    if (this.#postponed) return this.#postponed;
    const { offset, height } = this.#view;
    const inView = this.#stack.between(offset, offset + height);
    // Rows that have no node yet are about to change their height, and the reader hasn't seen them.
    const seen = inView.filter((row) => this.#bound?.cells.nodeOf(row));
    const marks = (seen.length > 0 ? seen : inView).map((row) => ({ row, top: row.top }));
    if (edge === 'bottom') marks.reverse();
    return () => {
      const mark = marks.find(({ row }) => this.#stack.get(row.key) === row);
      const shift = mark ? mark.row.top - mark.top : 0;
      return offset + shift + (edge === 'bottom' ? height - this.node.height : 0);
    };
  }

  /** Tweens the way that is left in place of the offset, since the goal moves as rows on the way are measured. */
  #goTo(goal: Place, seconds: number): void {
    this.#glide?.stop();
    this.#scroll.stop();
    let left = seconds > 0 ? goal() - this.#view.offset : 0;
    const step = () => this.#arrange(() => goal() - left);
    if (left === 0) {
      step();
      return;
    }
    const way = {
      get left() {
        return left;
      },
      set left(value) {
        left = value;
        step();
      },
    };
    this.#glide = this.tween(way).to(seconds, { left: 0 }, 'quadOut');
    void this.#glide.run();
  }

  #arrange(place: Place): void {
    const { width, height, activeInHierarchy } = this.node;
    const cells = this.#bound?.cells;
    if (!cells || !activeInHierarchy || height <= COLLAPSED) {
      this.#postponed = place;
      if (place === this.#end) this.#isFollowing = true;
      return;
    }
    this.#postponed = null;
    this.#isArranging = true;
    try {
      for (let pass = 0; pass < MOST_PASSES && this.#measure(cells, place()); pass++) {
        this.#stack.reflow(this.gap, this.padding);
      }
      const scroll = this.#scroll;
      scroll.content.setSize(width, Math.max(height, this.#stack.height));
      cells.place();
      // Left alone where possible: setting it would end the pull over an elastic end.
      if (scroll.offset !== place()) scroll.offset = place();
      this.#view = { offset: scroll.offset, width, height };
      this.#isFollowing = this.#end() - scroll.offset < this.followWithin;
    } finally {
      this.#isArranging = false;
    }
  }

  /** Gives nodes to the rows around an offset. Says whether one of them has another height now. */
  #measure(cells: RowCells<Item>, wanted: number): boolean {
    const offset = Math.max(0, Math.min(wanted, this.#end()));
    const margin = this.margin(this.node.height);
    const rows = this.#stack.between(offset - margin, offset + this.node.height + margin, this.buffer);
    cells.keepOnly(rows);
    let hasChanged = false;
    for (const row of rows) {
      const height = cells.fill(row);
      if (Math.abs(height - row.height) <= this.tolerance) continue;
      row.height = height;
      hasChanged = true;
    }
    return hasChanged;
  }
}
