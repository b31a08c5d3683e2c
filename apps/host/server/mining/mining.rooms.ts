import { matchRoom } from '#apps/host/server/room/matchRoom';
import type { RoomPlan } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';

export const rooms: RoomPlan[] = [
  { ...matchRoom, id: ROOM_IDS.mining, game: 'mining', title: '一起挖金矿', mode: 20 },
];
