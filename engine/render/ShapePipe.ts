import { ExtensionType, type InstructionSet, type RenderPipe, type WebGLRenderer } from 'pixi.js';
import type { BatchView } from './BatchView';

/** Puts the shapes of views into the drawing library's batch and keeps them up to date there. */
export class ShapePipe implements RenderPipe<BatchView> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'shapes' } as const;

  /** How much of the world is seen, and at how many screen pixels per unit. */
  screen = { width: 0, height: 0, scale: 1 };
  /** Views that were drawn blurred, because their scale changes. */
  readonly blurred = new Set<BatchView>();
  readonly #renderer: WebGLRenderer;

  constructor(renderer: WebGLRenderer) {
    this.#renderer = renderer;
  }

  addRenderable(view: BatchView, instructions: InstructionSet): void {
    view.batched = !this.#isOffScreen(view);
    if (!view.batched) return;
    this.#refresh(view);
    for (const piece of view.pieces) this.#renderer.renderPipes.batch.addToBatch(piece, instructions);
  }

  /** Whether the batch must be built anew, because a changed look doesn't fit the place of the old one. */
  validateRenderable(view: BatchView): boolean {
    if (view.globalDisplayStatus < 7) return false;
    if (!view.batched) return !this.#isOffScreen(view);
    if (!this.#refresh(view)) return true;
    return !view.pieces.every((piece) => piece._batcher.checkAndUpdateTexture(piece, piece.texture));
  }

  updateRenderable(view: BatchView): void {
    const isRight = view.batched ? this.#refresh(view) : this.#isOffScreen(view);
    if (!isRight && view.parentRenderGroup) view.parentRenderGroup.structureDidChange = true;
    else if (view.batched) for (const piece of view.pieces) piece._batcher.updateElement(piece);
  }

  destroy(): void {}

  #refresh(view: BatchView): boolean {
    const fits = view.refresh(this.screen.scale);
    if (view.isBlurred) this.blurred.add(view);
    return fits;
  }

  #isOffScreen(view: BatchView): boolean {
    const { a, b, c, d, tx, ty } = view.groupTransform;
    if (a * d === b * c) return true;
    const { reach } = view;
    if (!reach) return false;
    const [halfWidth, halfHeight] = [reach.width / 2, reach.height / 2];
    const [x, y] = [reach.x + halfWidth, reach.y + halfHeight];
    const [middleX, middleY] = [this.screen.width / 2, this.screen.height / 2];
    return (
      Math.abs(a * x + c * y + tx - middleX) > middleX + Math.abs(a) * halfWidth + Math.abs(c) * halfHeight ||
      Math.abs(b * x + d * y + ty - middleY) > middleY + Math.abs(b) * halfWidth + Math.abs(d) * halfHeight
    );
  }
}
