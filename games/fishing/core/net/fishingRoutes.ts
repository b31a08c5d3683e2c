import { calledBy } from '#framework/bridge/callPaths';

const ROOT = '/live/v1/qz_fishing';
const ROOM_STATE = `${ROOT}/room_state`;
const ABORT = `${ROOT}/abort`;

/** The paths of the fishing server. */
export const FishingAPI = {
  // GET, with a query.
  ...calledBy('query', { ROOM_STATE }),

  // POST, with a JSON body.
  ...calledBy('json', {
    READY: `${ROOT}/ready`,
    CAST_GESTURE: `${ROOT}/cast_gesture`,
    CAST: `${ROOT}/cast`,
    REEL_GESTURE: `${ROOT}/reel_gesture`,
    REEL: `${ROOT}/reel`,
  }),

  // No request uses these.
  ABORT,
  SNAPSHOT: ROOM_STATE,
  QUIT: ABORT,
} as const;

/** The server's code for a room whose state it hasn't loaded yet. */
export const ROOM_NOT_READY = 6004;
