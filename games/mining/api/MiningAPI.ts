import { calledBy } from '#framework/bridge/callPaths';
import { RoomAPI } from '#framework/room/http/RoomAPI';

/** The paths of mining's servers. */
export const MiningAPI = {
  ...RoomAPI,

  // GET, with a query.
  ...calledBy('query', {
    ROOM_STATE: '/live/v1/qz_mining/room_state',
    /** The mine and the pond take the same tickets. */
    TICKET_BALANCE: '/v1/activity/qz_fishing/ticket/balance',
    RELATION_ALL: '/members/v1/members/relation_all',
  }),

  // POST, with a JSON body.
  ...calledBy('json', {
    DIG: '/live/v1/qz_mining/dig',
    READY: '/live/v1/qz_mining/ready',
    MODE: '/live/v1/qz_mining/mode',
    RELATION_ON_MIC: '/members/v1/members/relation_onmic',
  }),

  // The game never calls these.
  SETTLE_ACK: '/live/v1/qz_mining/settle_ack',
  CENTER: '/live/v1/qz_mining/center/home',

  /** Another name for the room state's path. */
  SNAPSHOT: '/live/v1/qz_mining/room_state',
} as const;
