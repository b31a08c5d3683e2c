/** The calls of the voice room itself, whichever game is played in it. */
export const roomCalls = {
  /** POST, with a JSON body. */
  json: { JOIN_ROOM: '/v1/room_intimate/join_room' },
  /** POST, with a URL-encoded body. */
  form: {
    MIC_APPLY: '/v1/room_intimate/mic_apply',
    MIC_JUMP: '/v1/room_intimate/mic_jump',
    MIC_OFF: '/v1/room_intimate/mic_off',
  },
} as const;

/** Their paths, with which a game's table begins. */
export const RoomAPI = { ...roomCalls.json, ...roomCalls.form };
