import type { BootedGame } from '#apps/host/testing/bootGame';
import type { GameProfile } from '#framework/core/GameProfile';

/** By name, what the game and its server each say of the same thing. */
export type Pairs = Record<string, [game: unknown, server: unknown]>;

/** What random play needs to know of a game: the export `soak` of `apps/<game>/<game>.soak.ts`. */
export interface SoakGame {
  profile: Partial<GameProfile>;
  /** Codes with which its server refuses. */
  refusals: number[];
  /** What the player may begin with. The seeds take them in turn. */
  starts: Record<string, (standIn: Pick<BootedGame, 'server' | 'player'>) => void>;
  /** Gets a room going, after the launch and after each calm: the start's seat, companions who play. */
  stir?(booted: BootedGame, start: string): Promise<void>;
  /** Routes, by the last two parts of their paths, that the server must have granted in a long soak. */
  goals: string[];
  /** Pushes that bear no version, and so must not overtake each other. They don't on a real line, which is a socket. */
  keepsOrder?(push: unknown): boolean;
  /** Names the state of the main screen, where its buttons don't always do the same. */
  situation?(): string;
  /** True while the main screen has no button for the player, as for a spectator. */
  isOnlyWatching?(): boolean;
  /** Names the counts that grow up to a limit without being a leak, such as the rows of a chat. `compare` checks it. */
  fillsUp?: RegExp;
  /** Puts the main screen into one state, whatever the player has opened or folded on it. */
  tidy?(booted: BootedGame): unknown;
  /** Paths at which a game that has been played may look unlike one that has just been opened. */
  mayDiffer?: RegExp[];
  /** Stops what goes on by itself, such as a match or the companions, for a calm. */
  rest?(booted: BootedGame): unknown;
  /**
   * Compared after each frame: the game may be behind its server, but never go back. Undefined is what it shows before
   * it has heard from the server, and once it has rightly forgotten that. In doubt it may have been told something wrong.
   */
  timelines?(booted: BootedGame, isInDoubt: boolean): Pairs;
  /** Called when the network has been calm and all screens are closed. */
  compare(booted: BootedGame): Promise<Pairs>;
}
