import { afterEach, beforeEach, vi } from 'vitest';
import type { Node } from '#engine/scene/Node';
import type { GameProfile } from '#framework/core/GameProfile';
import { Toast } from '#framework/ui/Toast';
import { type BootedGame, type BootOptions, bootGame } from './bootGame';
import { inSight, readInSight } from './inSight';

export interface Playing extends BootedGame {
  /** The toasts of this test so far. */
  toasts: string[];
  /** Something on the screen by its name or text; fails the test if it isn't there. */
  node(what: string): Node;
  /** Taps it, and lets so many seconds pass for what follows. */
  tap(what: string | Node, seconds?: number): Promise<void>;
  /** Taps the same place twice, whatever is there the second time, and lets two seconds pass. */
  doubleTap(what: string | Node): Promise<void>;
  /** What can be read in a node of this name, or else in the newest screen. */
  read(name?: string): string[];
}

function node(what: string): Node {
  const found = inSight(what);
  if (!found) throw new Error(`There is no "${what}" on the screen`);
  return found;
}

/** What a player sees and taps of the game that `startPlaying` has booted last. */
function newPlaying(): Playing {
  const playing = { node, read: readInSight } as Playing;
  playing.tap = async (what, seconds = 1) => {
    await playing.game.tap(typeof what === 'string' ? node(what) : what);
    await playing.game.play(seconds);
  };
  playing.doubleTap = async (what) => {
    const { game } = playing;
    const { x, y, width, height } = (typeof what === 'string' ? node(what) : what).worldBounds();
    for (const seconds of [0.2, 2]) {
      await game.tap(game.root, x + width / 2, y + height / 2);
      await game.play(seconds);
    }
  };
  return playing;
}

/** Boots the game with a silent console. Call `end` and `vi.restoreAllMocks` after it. */
export async function startPlaying(
  profile: Partial<GameProfile>,
  options?: BootOptions,
  playing = newPlaying(),
): Promise<Playing> {
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
  playing.toasts = [];
  vi.spyOn(Toast, 'show').mockImplementation((text) => void playing.toasts.push(text));
  Object.assign(playing, await bootGame(profile, options));
  await playing.game.play(1);
  return playing;
}

/** Boots the game afresh for each test of a file. What it returns is the running test's. */
export function playEachTest(profile: Partial<GameProfile>, options?: BootOptions): Playing {
  const playing = newPlaying();
  beforeEach(() => startPlaying(profile, options, playing));
  afterEach(() => {
    playing.end();
    vi.restoreAllMocks();
  });
  return playing;
}
