import { expect, vi } from 'vitest';
import { loop } from '#engine/scene/loop';
import type { TestGame } from '#engine/testing/TestGame';
import { App } from '#framework/core/App';
import type { BaseUI } from '#framework/ui/BaseUI';
import { Census } from './Census';

/** Fails if more or fewer nodes, components, timers, tweens or listeners are there after the work than before. */
export async function expectNothingLeft(game: TestGame, work: () => Promise<void>): Promise<void> {
  const census = new Census();
  const traces = () => ({
    ...census.count(),
    nodes: [...game.root.walk()].length,
    running: [loop.timed, loop.updating, loop.lateUpdating].map(({ size }) => size),
  });
  try {
    const before = traces();
    await work();
    expect(traces()).toEqual(before);
  } finally {
    census.end();
  }
}

/** Lets almost a second pass in three frames, which is much quicker than playing it. */
async function leap(game: TestGame): Promise<void> {
  for (let i = 0; i < 3; i++) {
    vi.advanceTimersByTime(300);
    await game.settle();
    game.frame(0.3);
    await game.settle();
  }
}

/**
 * Opens and closes a screen two hundred times, and fails if that leaves anything behind. Every other time it is
 * closed on its way in, before the server has answered; else `use` gets it once it stands.
 */
export function openAndCloseOften(
  game: TestGame,
  open: () => Promise<BaseUI>,
  use: (screen: BaseUI) => unknown,
): Promise<void> {
  return expectNothingLeft(game, async () => {
    for (let time = 0; time < 200; time++) {
      const screen = await open();
      if (time % 2 === 0) {
        await leap(game);
        await use(screen);
      }
      void App.instance.uiManager.close(screen);
      await leap(game);
    }
  });
}
