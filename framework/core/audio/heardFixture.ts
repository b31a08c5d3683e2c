import { vi } from 'vitest';
import type { Game } from '#engine/scene/Game';

/** For tests: gives what sounds in a game at the moment, as "audio/a at 0.5". */
export function listenTo(game: Game): () => string[] {
  const { mock } = vi.spyOn(game.audio, 'play');
  return () =>
    mock.results.flatMap(({ value }, i) =>
      value.isPlaying ? `${mock.calls[i]?.[0].name} at ${value.volume}` : [],
    );
}
