import type { Node } from '#engine/scene/Node';

/** Spare nodes of one kind. It starts with one batch and makes another whenever it runs out. */
export class NodePool {
  private _spare: Node[] = [];

  constructor(
    private readonly _make: () => Node,
    private readonly _batchSize: number,
    private readonly _dispose: (node: Node) => void,
  ) {
    this._makeBatch();
  }

  /** Null only with a batch size of 0. */
  take(): Node | null {
    // A spare node stays under its parent, and may have been destroyed with it.
    this._spare = this._spare.filter((node) => node.isValid);
    if (this._spare.length === 0) this._makeBatch();
    return this._spare.pop() ?? null;
  }

  put(node: Node): void {
    if (!this._spare.includes(node)) this._spare.push(node);
  }

  /** Ends the spare nodes; those in use are left alone. */
  destroy(): void {
    for (const node of this._spare.splice(0)) {
      if (node.isValid) this._dispose(node);
      node.destroy();
    }
  }

  private _makeBatch(): void {
    this._spare = Array.from({ length: this._batchSize }, this._make);
  }
}
