/** What a tap on a seat, or on one of its buttons, asks for. */
export type SeatAction = 'profile' | 'upMic' | 'summon' | 'findGuest' | 'relation' | 'leaveMic';
