/**
 * A push of the stand-in's own: the host shows its `text`, and the game never hears of it. One that `isRepeated` waits
 * for an open sheet to close; any other is news that comes only once.
 */
export const HINT_PUSH = 'STAND_IN_HINT';
