import { vi } from 'vitest';
import { Game, type GameOptions } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';

const settled = setImmediate;
const FRAME = 1 / 60;
/** Up to so many seconds are played at the full frame rate throughout. */
const LONGEST_EXACT = 30;
/** Of a longer time, only so many seconds at its beginning and end are; between them a frame lasts a second. */
const EXACT_EDGE = 2;

/**
 * A game without a screen whose time only passes in `play`. `Date` and `setTimeout` go along with the
 * frames, and promises settle after each of them. `dispose` gives the real clock back.
 */
export class TestGame extends Game {
  /** Seconds from one frame to the next. A slower phone plays a long span several times as fast. */
  pace = FRAME;

  constructor(options: Partial<GameOptions> = {}) {
    super({ width: 720, height: 1600, ...options });
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    });
  }

  /** Lets so many seconds pass, frame by frame; a long wait as on a phone that draws once a second. */
  async play(seconds: number): Promise<void> {
    await this.settle();
    const waiting = seconds > LONGEST_EXACT ? seconds - 2 * EXACT_EDGE : 0;
    if (waiting > 0) {
      await this.#playFrames(EXACT_EDGE, this.pace);
      await this.#playFrames(waiting, 1);
    }
    await this.#playFrames(waiting > 0 ? EXACT_EDGE : seconds, this.pace);
  }

  /** Lets all promises go on that wait for nothing but each other. */
  settle(): Promise<void> {
    return new Promise((resolve) => settled(() => resolve()));
  }

  /** Taps the middle of a node, or another place in it given from its anchor, and plays a frame. */
  async tap(node: Node | null, x?: number, y?: number): Promise<void> {
    if (!node?.activeInHierarchy)
      throw new Error(`Nothing to tap: ${node?.name ?? 'no node'} isn't on the screen`);
    const { box } = node;
    const at = node.toWorld(x ?? box.x + box.width / 2, y ?? box.y + box.height / 2);
    this.input.press(0, at.x, at.y);
    await this.play(FRAME);
    this.input.release(0, at.x, at.y);
    await this.play(FRAME);
  }

  /** Drags a finger from one world point to another in so many seconds. */
  async drag(from: { x: number; y: number }, to: { x: number; y: number }, seconds = 0.2): Promise<void> {
    const frames = Math.max(2, Math.round(seconds / FRAME));
    this.input.press(0, from.x, from.y);
    for (let i = 1; i <= frames; i++) {
      await this.play(FRAME);
      this.input.move(0, from.x + ((to.x - from.x) * i) / frames, from.y + ((to.y - from.y) * i) / frames);
    }
    await this.play(FRAME);
    this.input.release(0, to.x, to.y);
    await this.play(FRAME);
  }

  override dispose(): void {
    super.dispose();
    vi.useRealTimers();
  }

  async #playFrames(seconds: number, frame: number): Promise<void> {
    for (let left = seconds; left > 1e-9; left -= frame) {
      const step = Math.min(left, frame);
      vi.advanceTimersByTime(step * 1000);
      await this.settle();
      this.frame(step);
      await this.settle();
    }
  }
}
