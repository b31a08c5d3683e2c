import { unlessCancelled } from '#engine/scene/CancelledWork';
import { eachProgram } from '#framework/core/program';
import type { OpenArgs, ScreenRef } from './screens';
import { UILayer } from './UILayer';
import type { UIManager } from './UIManager';

interface Entry {
  popup: ScreenRef;
  data: unknown;
  onFailure?: () => void;
}

let state: { queue: Entry[]; running: boolean; manager: UIManager | null };
eachProgram(() => {
  state = { queue: [], running: false, manager: null };
});

/** Shows result popups one after another: the next opens when the close of the last has begun. */
export class PopupQueue {
  static setup(manager: UIManager): void {
    state.manager = manager;
    // The game's end takes the popup off the screen, which must not call up the next.
    manager.getLayerRoot(UILayer.Popup).on('destroyed', PopupQueue.clear);
  }

  static enqueue<S extends ScreenRef>(popup: S, ...[data]: OpenArgs<S>): void {
    PopupQueue._add({ popup, data });
  }

  /** For a popup that has work to finish: `onFailure` is called in its place if it can't be opened. */
  static enqueueOrElse<S extends ScreenRef>(onFailure: () => void, popup: S, ...[data]: OpenArgs<S>): void {
    PopupQueue._add({ popup, data, onFailure });
  }

  /** Those that wait, and the one on the screen. */
  static get size(): number {
    return state.queue.length + (state.running ? 1 : 0);
  }

  /** Drops those that wait. */
  static clear(): void {
    state.queue.length = 0;
  }

  private static _add(entry: Entry): void {
    state.queue.push(entry);
    if (!state.running) void PopupQueue._run();
  }

  private static async _run(): Promise<void> {
    const queue = state;
    queue.running = true;
    for (let next = queue.queue.shift(); next; next = queue.queue.shift()) {
      try {
        const popup = await queue.manager?.open(next.popup, next.data);
        await popup?.whenClosing();
      } catch (error) {
        unlessCancelled(() => console.warn('[PopupQueue] popup error (continue queue):', error))(error);
        next.onFailure?.();
      }
    }
    queue.running = false;
  }
}
