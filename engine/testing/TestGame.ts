import { vi } from 'vitest';
import { Game, type GameOptions } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';

const settled = setImmediate;
const FRAME = 1 / 60;

/**
 * A game without a screen whose time only passes in `play`. `Date` and `setTimeout` go along with the
 * frames, and promises settle after each of them. Ends by itself when the test file's clock is restored.
 */
export class TestGame extends Game {
  constructor(options: Partial<GameOptions> = {}) {
    // Ends the game before this one, which gives the real clock back.
    super({ width: 720, height: 1600, ...options });
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    });
  }

  /** Lets so many seconds pass, frame by frame. */
  async play(seconds: number): Promise<void> {
    await this.settle();
    for (let left = seconds; left > 1e-9; left -= FRAME) {
      const step = Math.min(left, FRAME);
      vi.advanceTimersByTime(step * 1000);
      await this.settle();
      this.frame(step);
      await this.settle();
    }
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
}
