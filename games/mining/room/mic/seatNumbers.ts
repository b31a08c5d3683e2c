export const HOST_SEAT = 1;
/** The left player's first. */
export const PLAYER_SEATS: readonly number[] = [2, 3];
