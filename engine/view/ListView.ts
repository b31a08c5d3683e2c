import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { ScrollView } from './ScrollView';

/**
 * A grid of equal cells in a scroll view, which only keeps as many nodes as fit its box. `show` fills a node for
 * an index, again and again while it scrolls.
 */
export class ListView extends Component {
  /** Width and height of a cell, without the gap to the next. */
  cell: readonly [number, number] = [100, 100];
  gap: readonly [number, number] = [0, 0];
  columns = 1;
  /** Space above the first row and below the last. */
  padding: readonly [number, number] = [0, 0];
  make: () => Node = () => {
    throw new Error('A list needs `make`');
  };
  show: (node: Node, index: number) => void = () => {};

  #count = 0;
  /** The nodes in use by index, and those that wait. */
  readonly #shown = new Map<number, Node>();
  readonly #spare: Node[] = [];

  get count(): number {
    return this.#count;
  }

  /** Sets how many cells there are and fills the visible ones anew. */
  fill(count: number): void {
    this.#count = count;
    const rows = Math.ceil(count / this.columns);
    const height = rows * this.#pitch - (rows > 0 ? this.gap[1] : 0) + this.padding[0] + this.padding[1];
    for (const [index, node] of this.#shown) this.#putAway(index, node);
    this.#scroll.content.setSize(this.node.width, Math.max(0, height));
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

  scrollToIndex(index: number, seconds = 0): Promise<void> {
    return this.#scroll.scrollTo(this.padding[0] + Math.floor(index / this.columns) * this.#pitch, seconds);
  }

  override onLoad(): void {
    this.listen(this.node, 'scrolled', this.#arrange);
    this.listen(this.node, 'resized', () => this.fill(this.#count));
  }

  get #scroll(): ScrollView {
    return this.node.ensure(ScrollView);
  }

  get #pitch(): number {
    return this.cell[1] + this.gap[1];
  }

  #arrange(): void {
    const { offset } = this.#scroll;
    const first = Math.max(0, Math.floor((offset - this.padding[0]) / this.#pitch)) * this.columns;
    const rows = Math.ceil((offset + this.node.height - this.padding[0]) / this.#pitch);
    const end = Math.min(this.#count, rows * this.columns);
    for (const [index, node] of this.#shown) if (index < first || index >= end) this.#putAway(index, node);
    for (let index = first; index < end; index++) if (!this.#shown.has(index)) this.#bringOut(index);
  }

  #putAway(index: number, node: Node): void {
    this.#shown.delete(index);
    node.active = false;
    this.#spare.push(node);
  }

  #bringOut(index: number): void {
    const { content } = this.#scroll;
    const node = this.#spare.pop() ?? content.addChild(this.make());
    this.#shown.set(index, node);
    const [width, height] = this.cell;
    const rowWidth = this.columns * (width + this.gap[0]) - this.gap[0];
    const left = (index % this.columns) * (width + this.gap[0]) - rowWidth / 2;
    const top = this.padding[0] + Math.floor(index / this.columns) * this.#pitch;
    const { box } = content;
    node.setPosition(
      box.x + content.width / 2 + left + node.anchorX * width,
      box.y + content.height - top - (1 - node.anchorY) * height,
    );
    node.active = true;
    this.show(node, index);
  }
}
