import { Game } from '#engine/scene/Game';
import type { Skeleton } from '#engine/view/Skeleton';

/** Settles when the figure is there, however many attempts its files take, or when something else is shown instead. */
export async function loadFigure(figure: Skeleton, path: string): Promise<void> {
  void figure.load(path);
  await Game.running.assets.skeleton(path)?.arrival;
  if (figure.isValid && figure.path === path) await figure.load(path);
}
