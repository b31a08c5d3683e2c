/** A push of the stand-in's own: a member's tickets have changed. The host tells the game in its own words. */
export const TICKETS_PUSH = 'STAND_IN_TICKETS';

/** The game has asked for the tickets of a seated player who has none. The host offers some; the game never hears of it. */
export const NO_TICKETS_PUSH = 'STAND_IN_NO_TICKETS';
