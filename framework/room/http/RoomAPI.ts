import { calledBy } from '#framework/bridge/callPaths';

/** The paths of the voice room itself, whichever game is played in it. A game's table of paths begins with them. */
export const RoomAPI = {
  // POST, with a JSON body.
  ...calledBy('json', { JOIN_ROOM: '/v1/room_intimate/join_room' }),

  // POST, with a URL-encoded body.
  ...calledBy('form', {
    MIC_APPLY: '/v1/room_intimate/mic_apply',
    MIC_JUMP: '/v1/room_intimate/mic_jump',
    MIC_OFF: '/v1/room_intimate/mic_off',
  }),
};
