import { Game } from '#engine/scene/Game';

// Loaded into the page.

const FRAME = 1 / 60;

/** Waits for the next task, so that promises settle. A timeout would be slowed down to 4 ms. */
const nextTask = () =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = resolve;
    port2.postMessage(null);
  });

/** Plays so many seconds of frames at once. `Date` and `setTimeout` stay real, since the server shares them. */
export async function stepFrames(seconds: number): Promise<void> {
  for (let frames = Math.round(seconds / FRAME); frames > 0 && Game.isRunning; frames--) {
    Game.running.frame(FRAME);
    await nextTask();
  }
}
