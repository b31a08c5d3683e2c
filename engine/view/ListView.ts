import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { ScrollView } from './ScrollView';

/** Distances from where the content begins, in the direction in which it scrolls. */
interface Row {
  /** The index of its first cell. */
  first: number;
  /** Where its heading begins, and where its cells do. */
  heading: number;
  cells: number;
}

/**
 * A grid of equal cells in a scroll view, which only keeps as many nodes as fit its box. `show` fills a node for
 * an index, again and again while it scrolls. When the view scrolls sideways, its rows stand upright.
 */
export class ListView extends Component {
  /** Width and height of a cell, without the gap to the next. */
  cell: readonly [number, number] = [100, 100];
  gap: readonly [number, number] = [0, 0];
  /** Cells in a row. */
  columns = 1;
  /** Space before the first row and after the last. */
  padding: readonly [number, number] = [0, 0];
  /** Whether the cells of a row that isn't full stand in its middle. */
  centred = false;
  /** More space before the row that begins with this index, for a heading that its first cell shows. */
  headroom: (index: number) => number = () => 0;
  /** Makes a cell's node; `index` tells what it shows at the time, for whatever is bound to it. */
  make: (index: () => number) => Node = () => {
    throw new Error('A list needs `make`');
  };
  show: (node: Node, index: number) => void = () => {};

  #count = 0;
  #rows: Row[] = [];
  /** The nodes in use by index, the other way round, and those that wait. */
  readonly #shown = new Map<number, Node>();
  readonly #indexes = new Map<Node, number>();
  readonly #spare: Node[] = [];

  get count(): number {
    return this.#count;
  }

  /** Sets how many cells there are and fills the visible ones anew. */
  fill(count: number): void {
    this.#count = count;
    this.#rows = [];
    let end = this.padding[0];
    for (let first = 0; first < count; first += this.columns) {
      const heading = first > 0 ? end + this.gap[this.#along] : end;
      const cells = heading + this.headroom(first);
      this.#rows.push({ first, heading, cells });
      end = cells + this.cell[this.#along];
    }
    for (const [index, node] of this.#shown) this.#putAway(index, node);
    const length = end + this.padding[1];
    const { width, height } = this.node;
    this.#scroll.content.setSize(this.#along === 0 ? length : width, this.#along === 0 ? height : length);
    this.#arrange();
  }

  /** Fills one cell anew, if it can be seen. */
  refresh(index: number): void {
    const node = this.#shown.get(index);
    if (node) this.show(node, index);
  }

  /** The node that shows an index now. */
  cellAt(index: number): Node | null {
    return this.#shown.get(index) ?? null;
  }

  /** The first row is shown with the padding before it. */
  scrollToIndex(index: number, seconds = 0): Promise<void> {
    const row = this.#rowOf(index);
    return this.#scroll.scrollTo(row && row.first > 0 ? row.heading : 0, seconds);
  }

  override onLoad(): void {
    this.listen(this.node, 'scrolled', this.#arrange);
    this.listen(this.node, 'resized', () => this.fill(this.#count));
  }

  get #scroll(): ScrollView {
    return this.node.ensure(ScrollView);
  }

  /** Which of a width and a height lies in the scrolling direction. */
  get #along(): 0 | 1 {
    return this.#scroll.horizontal ? 0 : 1;
  }

  #rowOf(index: number): Row | undefined {
    return this.#rows[Math.floor(index / this.columns)];
  }

  #arrange(): void {
    const { offset } = this.#scroll;
    const end = offset + [this.node.width, this.node.height][this.#along]!;
    const length = this.cell[this.#along];
    const seen = new Set<number>();
    for (const { first, heading, cells } of this.#rows) {
      if (heading >= end) break;
      if (cells + length <= offset) continue;
      for (let i = first; i < Math.min(first + this.columns, this.#count); i++) seen.add(i);
    }
    for (const [index, node] of this.#shown) if (!seen.has(index)) this.#putAway(index, node);
    for (const index of seen) if (!this.#shown.has(index)) this.#bringOut(index);
  }

  #putAway(index: number, node: Node): void {
    this.#shown.delete(index);
    node.active = false;
    this.#spare.push(node);
  }

  #bringOut(index: number): void {
    const node = this.#spare.pop() ?? this.#newCell();
    this.#shown.set(index, node);
    this.#indexes.set(node, index);
    const { x, y } = this.#cornerOf(index);
    const [width, height] = this.cell;
    node.setPosition(x + node.anchorX * width, y - (1 - node.anchorY) * height);
    node.active = true;
    this.show(node, index);
  }

  #newCell(): Node {
    const cell: Node = this.make(() => this.#indexes.get(cell) ?? 0);
    return this.#scroll.content.addChild(cell);
  }

  /** The upper left of a cell in the content. */
  #cornerOf(index: number): { x: number; y: number } {
    const { box } = this.#scroll.content;
    const { first, cells } = this.#rowOf(index)!;
    const across = this.#along === 0 ? 1 : 0;
    const pitch = this.cell[across] + this.gap[across];
    const inRow = this.centred ? Math.min(this.columns, this.#count - first) : this.columns;
    const fromMiddle = (index - first) * pitch - (inRow * pitch - this.gap[across]) / 2;
    return this.#along === 0
      ? { x: box.x + cells, y: box.y + box.height / 2 - fromMiddle }
      : { x: box.x + box.width / 2 + fromMiddle, y: box.y + box.height - cells };
  }
}
