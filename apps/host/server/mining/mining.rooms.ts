/*
 * Sets up the two mining rooms and ties what happens in a room to its match. Both share one set of
 * hooks, which hold no state: each call looks up the match of the room it is given.
 */
import { matchRoom } from '#apps/host/server/room/matchRoom';
import type { RoomHooks, RoomPlan } from '#apps/host/server/room/Room';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { adornments } from './catalogue';
import { giveHints } from './hints';
import { onQuit, onSeatChange } from './lobby';
import { matchIn } from './Match';
import { keepFree, letPartnersAct } from './partners';
import { settingsFor } from './wishes';

const hooks: RoomHooks = {
  onSeatChange(room, member, from) {
    const match = matchIn(room);
    if (from?.use === 'play' && !member.isCompanion && !match.isWatched) keepFree(match, from.number);
    // This is the import from the lobby, not a recursion, since a method written in short form
    // puts no name in scope.
    onSeatChange(match, member, from);
  },
  onQuit: (room, member) => onQuit(matchIn(room), member),
  onSecond(room) {
    letPartnersAct(matchIn(room));
    giveHints(matchIn(room));
  },
  settings: (room, member) => settingsFor(matchIn(room), member),
};

const miningRoom = { ...matchRoom, game: 'mining', mode: 20, adornments, hooks };

export const rooms: RoomPlan[] = [
  { ...miningRoom, id: ROOM_IDS.mining, title: '一起挖金矿' },
  { ...miningRoom, id: ROOM_IDS.otherMining, title: '深夜矿工茶话会' },
];
