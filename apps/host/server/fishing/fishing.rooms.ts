import { matchRoom } from '#apps/host/server/room/matchRoom';
import type { RoomPlan } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';

export const rooms: RoomPlan[] = [
  { ...matchRoom, id: ROOM_IDS.fishing, game: 'fishing', title: '晚风的鱼塘', mode: 20 },
];
