import { Game, type Renderer } from '#engine/scene/Game';

// Loaded into the page. Without a graphics card, drawing is nearly all that a frame costs.

const draws = new WeakMap<Renderer, () => void>();

/** Draws the game as it is now, and not again until the next call. Its frames go on. */
export function drawOnce(): void {
  const renderer = Game.isRunning ? Game.running.renderer : null;
  if (!renderer) return;
  if (!draws.has(renderer)) {
    draws.set(renderer, renderer.draw.bind(renderer));
    renderer.draw = () => {};
  }
  draws.get(renderer)?.();
}
