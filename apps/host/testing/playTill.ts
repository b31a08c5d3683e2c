import type { BootedGame } from './bootGame';

/** Lets time pass until something is so, and fails when that takes more than `longest` seconds. */
export async function playTill(
  { game }: Pick<BootedGame, 'game'>,
  isSo: () => unknown,
  step = 0.1,
  longest = 500,
): Promise<void> {
  for (const end = game.time + longest; !isSo(); await game.play(step)) {
    if (game.time > end) throw new Error(`It never comes to ${isSo}`);
  }
}
