import { Game } from '#engine/scene/Game';

// Loaded into the page. Without a graphics card, drawing is nearly all that a frame costs.

const draws = new WeakMap<object, () => void>();
const stopped = new WeakSet<Game>();

const layersOf = ({ renderer, underlay }: Game) => [renderer, underlay].filter((layer) => layer !== null);

function holdBack(game: Game): void {
  for (const layer of layersOf(game)) {
    if (draws.has(layer)) continue;
    draws.set(layer, layer.draw.bind(layer));
    layer.draw = () => {};
  }
}

/** From now on the game is drawn only by `drawOnce`. Its frames go on. */
export function stopDrawing(): void {
  if (!Game.isRunning) return;
  const game = Game.running;
  holdBack(game);
  // An underlay may come later.
  if (!stopped.has(game)) game.on('after-update', () => holdBack(game));
  stopped.add(game);
}

/** Draws the game as it is now, and not again until the next call. */
export function drawOnce(): void {
  stopDrawing();
  if (Game.isRunning) for (const layer of layersOf(Game.running)) draws.get(layer)?.();
}
