/** Pushes of the stand-in's own. No game sees them: the host makes its own messages of them. */
export const INVITATION_PUSH = 'STAND_IN_INVITATION';
export const RED_PACKET_PUSH = 'STAND_IN_RED_PACKET';
