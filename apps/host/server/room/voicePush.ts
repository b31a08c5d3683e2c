/** The push by which the stand-in server tells hosts who speaks. No game sees it: real voice travels apart. */
export const VOICE_PUSH = 'STAND_IN_VOICE';
