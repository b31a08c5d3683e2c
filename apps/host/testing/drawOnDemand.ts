import { Game } from '#engine/scene/Game';

// Loaded into the page. Without a graphics card, drawing is nearly all that a frame costs.

const draws = new WeakMap<object, () => void>();

/** Draws the game as it is now, and not again until the next call. Its frames go on. */
export function drawOnce(): void {
  if (!Game.isRunning) return;
  for (const layer of [Game.running.renderer, Game.running.underlay]) {
    if (!layer) continue;
    if (!draws.has(layer)) {
      draws.set(layer, layer.draw.bind(layer));
      layer.draw = () => {};
    }
    draws.get(layer)?.();
  }
}
