export const HOST_SEAT = 1;
/** The left player's first. */
export const PLAYER_SEATS: readonly number[] = [2, 3];

export const isPlayerSeat = (micNum: number): boolean => PLAYER_SEATS.includes(micNum);

export const otherPlayerSeat = (micNum: number): number => (micNum === 2 ? 3 : 2);
