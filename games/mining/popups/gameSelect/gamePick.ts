/** Where the players want to dig: in a mine that the tower unlocks, or straight away in the default one. */
export type GamePick = 'stack' | 'mining';

export const GAME_PICK_TEXT: Readonly<Record<GamePick, string>> = {
  stack: '挑战更高矿区',
  mining: '默认矿场',
};

/** By seat; one that is missing hasn't chosen yet. */
export type GameSelections = ReadonlyMap<number, GamePick>;
