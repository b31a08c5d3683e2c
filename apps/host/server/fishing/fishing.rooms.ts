/*
 * Defines the fishing room and passes its events on to the lobby and the companions, looking up
 * the room's match each time, which also creates it on first use.
 */
import { matchRoom } from '#apps/host/server/room/matchRoom';
import type { RoomHooks, RoomPlan } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { onSeatChange } from './lobby';
import { matchIn } from './Match';
import { letPartnersAct, welcome } from './partners';
import { settingsFor } from './wishes';

const hooks: RoomHooks = {
  onEnter: (room, member) => welcome(matchIn(room), member),
  onSeatChange: (room, member, from) => onSeatChange(matchIn(room), member, from),
  onSecond: (room) => letPartnersAct(matchIn(room)),
  settings: (room, { person }) => settingsFor(matchIn(room), person),
};

/**
 * The fields after the spread win over those of matchRoom.
 */
export const rooms: RoomPlan[] = [
  { ...matchRoom, id: ROOM_IDS.fishing, game: 'fishing', title: '晚风的鱼塘', mode: 20, hooks },
];
