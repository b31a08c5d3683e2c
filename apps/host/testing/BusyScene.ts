import type { OpenGame, TestBrowser } from './browser';

/** A game at its busiest, for `npm run bench`. `apps/<game>/<game>.busy.ts` exports them by name as `scenes`. */
export interface BusyScene {
  mostDrawCalls: number;
  /** Plays up to the scene, which must then go on by itself for some seconds. `open` opens the game on a phone. */
  reach(open: () => Promise<OpenGame>, standIn: TestBrowser['standIn']): Promise<OpenGame>;
}
