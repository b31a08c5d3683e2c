/** A push of the stand-in's own: the host shows its `text`, and the game never hears of it. */
export const HINT_PUSH = 'STAND_IN_HINT';
