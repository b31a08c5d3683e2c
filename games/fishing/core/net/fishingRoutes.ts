const ROOT = '/live/v1/qz_fishing';
const ROOM_STATE = `${ROOT}/room_state`;
const ABORT = `${ROOT}/abort`;

/** The calls to the fishing server. */
export const fishingCalls = {
  /** GET, with a query. */
  query: { ROOM_STATE },
  /** POST, with a JSON body. */
  json: {
    READY: `${ROOT}/ready`,
    CAST_GESTURE: `${ROOT}/cast_gesture`,
    CAST: `${ROOT}/cast`,
    REEL_GESTURE: `${ROOT}/reel_gesture`,
    REEL: `${ROOT}/reel`,
  },
} as const;

/** The paths of the fishing server. */
export const FishingAPI = {
  ...fishingCalls.query,
  ...fishingCalls.json,
  // No request uses these.
  ABORT,
  SNAPSHOT: ROOM_STATE,
  QUIT: ABORT,
} as const;

/** The server's code for a room whose state it hasn't loaded yet. */
export const ROOM_NOT_READY = 6004;
