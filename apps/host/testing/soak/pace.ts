import type { Game } from '#engine/scene/Game';
import type { Findings } from './Findings';

/** On a phone that is several times slower, the game would seem dead. */
const LONGEST_FRAME = 2;

/** The processor's time, which other programs don't lengthen. */
function secondsWorked(): number {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1e6;
}

/** Notes when the game works for seconds from one frame to the next. */
export function watchPace(game: Game, findings: Findings): void {
  const frame = game.frame.bind(game);
  let before = secondsWorked();
  game.frame = (seconds) => {
    frame(seconds);
    const now = secondsWorked();
    if (now - before > LONGEST_FRAME)
      findings.add('the game hangs', `for ${(now - before).toFixed(1)} s of work`);
    before = now;
  };
}
