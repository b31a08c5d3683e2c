import type { Node } from '#engine/scene/Node';
import type { RowKey, StackedRow } from './RowStack';

/** What a `MeasuredList` needs to know of its items. */
export interface RowSource<Item> {
  keyOf(item: Item): RowKey;
  /** A first guess of the height, for as long as the row has never been near the view. */
  estimate(item: Item): number;
  /** Items of one kind share their nodes; by default, all do. */
  kindOf?(item: Item): RowKey;
  make(item: Item): Node;
  /** Fills a node, which may have shown another item before, and gives the height that it needs. */
  show(node: Node, item: Item): number;
  /** The node is put away: the place to drop what still loads for it. */
  hide?(node: Node): void;
  /** Whether a row that showed one item needn't be filled anew for the other; by default, if they are one object. */
  looksSame?(shown: Item, item: Item): boolean;
}

interface Cell<Item> {
  readonly node: Node;
  readonly kind: RowKey | undefined;
  /** What it was last filled with; none if it must be filled anew. */
  shown?: { item: Item };
}

/** The nodes of the rows that a `MeasuredList` shows, and a pool of spare ones for each kind. */
export class RowCells<Item> {
  readonly #cells = new Map<StackedRow<Item>, Cell<Item>>();
  readonly #pools = new Map<RowKey | undefined, Node[]>();
  readonly #source: RowSource<Item>;
  readonly #content: Node;
  readonly #poolSize: number;

  constructor(source: RowSource<Item>, content: Node, poolSize: number) {
    this.#source = source;
    this.#content = content;
    this.#poolSize = poolSize;
  }

  nodeOf(row: StackedRow<Item>): Node | null {
    return this.#cells.get(row)?.node ?? null;
  }

  /** Has a row filled anew when it is next asked for, or all of them. */
  outdate(only?: StackedRow<Item>): void {
    for (const [row, cell] of this.#cells) if (!only || row === only) cell.shown = undefined;
  }

  /** Puts away the nodes of all other rows. */
  keepOnly(rows: readonly StackedRow<Item>[]): void {
    const kept = new Set(rows);
    for (const [row, { node, kind }] of this.#cells) {
      if (kept.has(row) && kind === this.#source.kindOf?.(row.item)) continue;
      this.#cells.delete(row);
      this.#source.hide?.(node);
      node.active = false;
      const pool = this.#pools.get(kind) ?? [];
      this.#pools.set(kind, pool);
      if (pool.length < this.#poolSize) pool.push(node);
      else node.destroy();
    }
  }

  /** Sees to it that a row has a node with its item in it. Gives the height, as measured if it had to be filled. */
  fill(row: StackedRow<Item>): number {
    const { item } = row;
    const cell = this.#cells.get(row) ?? this.#bringOut(row);
    const { looksSame = Object.is } = this.#source;
    if (cell.shown && looksSame(cell.shown.item, item)) return row.height;
    cell.shown = { item };
    return this.#source.show(cell.node, item);
  }

  /** Moves the nodes to where their rows are, in a content that is anchored at the middle of its top. */
  place(): void {
    for (const [{ top, height }, { node }] of this.#cells) {
      node.height = height;
      node.setPosition((node.anchorX - 0.5) * node.width, -top - (1 - node.anchorY) * height);
    }
  }

  #bringOut(row: StackedRow<Item>): Cell<Item> {
    const kind = this.#source.kindOf?.(row.item);
    const node = this.#pools.get(kind)?.pop() ?? this.#content.addChild(this.#source.make(row.item));
    node.active = true;
    const cell = { node, kind };
    this.#cells.set(row, cell);
    return cell;
  }
}
