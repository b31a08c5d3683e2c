import type { Node } from '#engine/scene/Node';

/** Turns presses, moves and releases into touch events of the nodes under them. */
export class Input {
  readonly #root: Node;

  constructor(root: Node) {
    this.#root = root;
  }

  press(_id: number, _worldX: number, _worldY: number): void {}
  move(_id: number, _worldX: number, _worldY: number): void {}
  release(_id: number, _worldX: number, _worldY: number): void {}
  cancel(_id: number): void {}

  /** Hands the collected events over, at the start of a frame. */
  deliver(): void {
    void this.#root;
  }
}
