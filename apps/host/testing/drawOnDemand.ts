import { Game, type Renderer } from '#engine/scene/Game';

// Loaded into the page. Without a graphics card, drawing is nearly all that a frame costs.

const draws = new WeakMap<Renderer, () => void>();

/** From now on the game is drawn only by `drawOnce`. Its frames go on. */
export function stopDrawing(): void {
  const renderer = Game.isRunning ? Game.running.renderer : null;
  if (!renderer || draws.has(renderer)) return;
  draws.set(renderer, renderer.draw.bind(renderer));
  renderer.draw = () => {};
}

/** Draws the game as it is now, and not again until the next call. */
export function drawOnce(): void {
  stopDrawing();
  if (Game.isRunning && Game.running.renderer) draws.get(Game.running.renderer)?.();
}
