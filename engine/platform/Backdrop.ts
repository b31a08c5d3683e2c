import type { Screen } from '#engine/scene/Screen';

/** Games are made for phones: what is wider than this would tear their screens apart. */
const WIDEST = 9 / 16;
/** More physical pixels than this can't be told apart, but cost time. */
const HIGHEST_RATIO = 2;

/** Two hills under a sky. */
const MEADOW = `radial-gradient(90vw 46vh at 18% 108%, #6fc24a 99%, transparent),
  radial-gradient(100vw 56vh at 85% 112%, #a5dd6b 99%, transparent), linear-gradient(#8fd9ff, #e3f7ff 70%)`;

/** Fills an element of the page and holds the game's canvas in its middle. */
export class Backdrop {
  readonly canvas = document.createElement('canvas');
  readonly #element = document.createElement('div');
  readonly #safe = document.createElement('div');
  readonly #watch = new ResizeObserver(() => {
    this.#hasChanged = true;
  });
  #hasChanged = true;
  #below: HTMLCanvasElement | null = null;

  constructor(parent: HTMLElement) {
    this.#element.style.cssText = `position: absolute; inset: 0; overflow: hidden; display: grid; isolation: isolate;
      place-items: center; background: ${MEADOW}`;
    // No gesture of the browser's own may take a touch away from the game.
    this.canvas.style.cssText = `display: block; grid-area: 1 / 1; touch-action: none; user-select: none;
      -webkit-user-select: none; -webkit-touch-callout: none; box-shadow: 0 0 36px #3a241359`;
    this.#safe.style.cssText = `position: absolute; visibility: hidden;
      padding: env(safe-area-inset-top) env(safe-area-inset-right)
        env(safe-area-inset-bottom) env(safe-area-inset-left)`;
    this.#element.append(this.canvas, this.#safe);
    parent.append(this.#element);
    this.#watch.observe(this.#element);
  }

  /** A second canvas of the same size, seen wherever the first is clear. The page's first canvas stays the game's. */
  canvasBelow(): HTMLCanvasElement {
    if (!this.#below) {
      this.#below = document.createElement('canvas');
      this.#below.style.cssText = 'display: block; grid-area: 1 / 1; z-index: -1; pointer-events: none';
      this.canvas.after(this.#below);
      this.#hasChanged = true;
    }
    return this.#below;
  }

  /** Tells the screen its size if that has changed. */
  fit(screen: Screen): void {
    const pixelRatio = Math.min(window.devicePixelRatio, HIGHEST_RATIO);
    if (!this.#hasChanged && pixelRatio === screen.pixelRatio) return;
    this.#hasChanged = false;
    const { clientWidth, clientHeight: height } = this.#element;
    const width = Math.min(clientWidth, Math.round(height * WIDEST));
    if (width === 0 || height === 0) return;
    for (const canvas of [this.canvas, this.#below]) {
      if (canvas) Object.assign(canvas.style, { width: `${width}px`, height: `${height}px` });
    }
    const side = (clientWidth - width) / 2;
    const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(this.#safe);
    const [top, right, bottom, left] = [paddingTop, paddingRight, paddingBottom, paddingLeft].map(
      Number.parseFloat,
    ) as [number, number, number, number];
    screen.resize(width, height, pixelRatio, [
      top,
      Math.max(0, right - side),
      bottom,
      Math.max(0, left - side),
    ]);
  }

  /** Shows a text in place of the game. */
  tell(text: string): void {
    this.canvas.remove();
    const message = document.createElement('p');
    message.textContent = text;
    message.style.cssText = 'margin: 2em; font: 18px/1.6 sans-serif; color: #6b4a2b; text-align: center';
    this.#element.append(message);
  }

  remove(): void {
    this.#watch.disconnect();
    this.#element.remove();
  }
}
