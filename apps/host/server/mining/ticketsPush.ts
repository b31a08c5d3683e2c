/** A push of the stand-in's own: a member's tickets have changed. The host tells the game in its own words. */
export const TICKETS_PUSH = 'STAND_IN_TICKETS';
