import type { Pixels } from '#engine/assets/SpriteFrame';
import type { Mask } from '#engine/view/Mask';
import { Painting } from './Painting';
import { type Sheet, sheetOf } from './textures';

/** What the look of a node is made with, beside the component that it shows. */
export class Easel {
  /** Screen pixels per unit. */
  scale = 1;
  /** The mask that cuts out this picture, when there is nothing else behind it. */
  cut: Mask | null = null;

  readonly #repaint: () => void;
  readonly #watched = new Set<Sheet>();
  #painting: Painting | null = null;

  constructor(repaint: () => void) {
    this.#repaint = repaint;
  }

  /** A bitmap of the node's own. */
  get painting(): Painting {
    this.#painting ??= new Painting();
    return this.#painting;
  }

  /** Has the look made anew when these pixels change, because it is painted from them. */
  watch(pixels: Pixels): void {
    const sheet = sheetOf(pixels);
    sheet.users.add(this.#repaint);
    this.#watched.add(sheet);
  }

  begin(scale: number): void {
    this.scale = scale;
    for (const sheet of this.#watched) sheet.users.delete(this.#repaint);
    this.#watched.clear();
  }

  destroy(): void {
    this.begin(0);
    this.#painting?.destroy();
  }
}
