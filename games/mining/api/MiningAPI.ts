import { RoomAPI } from '#framework/room/http/RoomAPI';

/** The server's paths. */
export const MiningAPI = {
  ...RoomAPI,
  ROOM_STATE: '/live/v1/qz_mining/room_state',
  SNAPSHOT: '/live/v1/qz_mining/room_state',
  DIG: '/live/v1/qz_mining/dig',
  READY: '/live/v1/qz_mining/ready',
  MODE: '/live/v1/qz_mining/mode',
  SETTLE_ACK: '/live/v1/qz_mining/settle_ack',
  CENTER: '/live/v1/qz_mining/center/home',
  /** The mine and the pond take the same tickets. */
  TICKET_BALANCE: '/v1/activity/qz_fishing/ticket/balance',
} as const;
