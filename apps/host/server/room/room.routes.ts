/*
 * Ties the paths that a client may ask for to the functions that act on a room. For each request
 * `routesOn` first finds the room through `roomOf`; `inside` then turns the caller into a member
 * of it, which ends in a refusal for a stranger. What the function returns becomes the data of the
 * reply, and a `fail` anywhere on the way becomes the refusal.
 */
import { type Request, routesOn } from '#apps/host/server/routes';
import { type Fields, toFlag } from '#framework/core/helpers/record';
import { give, historyPage, say } from './chat';
import { AS_COMPANION, doDeed } from './companions';
import { join, quit } from './presence';
import { type Member, memberOf, type Room } from './Room';
import { roomOf } from './roomOf';
import { applyForSeat, jumpToSeat, leaveSeat, setMuted, speak } from './seats';
import { readSettings } from './settings';

/** A route only for those who are in the room. */
const inside =
  (act: (room: Room, member: Member, body: Fields) => unknown) =>
  (room: Room, { person, body }: Request) =>
    act(room, memberOf(room, person), body);

export const routes = routesOn(roomOf, {
  'POST /v1/room_intimate/join_room': (room, { person, body }) =>
    join(room, person, body.come_from === AS_COMPANION),
  'POST /v1/room_intimate/mic_apply': inside((room, me, body) =>
    applyForSeat(room, me, body.mic_num, body.mic_cook_type),
  ),
  'POST /v1/room_intimate/mic_jump': inside((room, me, body) => jumpToSeat(room, me, body.mic_num)),
  'POST /v1/room_intimate/mic_off': inside((room, me, body) => leaveSeat(room, me, body.target_id)),

  // No game calls these: they stand for what a real host asks of its own servers.
  'POST /stand-in/room/quit': inside(quit),
  'POST /stand-in/room/mute': inside((room, me, body) =>
    setMuted(room, me, body.target_id, toFlag(body.muted)),
  ),
  'POST /stand-in/room/speak': inside(speak),
  'POST /stand-in/room/chat': inside(say),
  'POST /stand-in/room/gift': inside((room, me, body) => give(room, me, body.gift_id, body.target_id)),
  'POST /stand-in/room/history': inside((room, _, body) => historyPage(room, body.before_id)),
  'POST /stand-in/room/deed': inside((room, me, body) => doDeed(room, body.deed, me.person)),
  'POST /stand-in/room/settings': inside(readSettings),
  'POST /stand-in/room/companions': (room, { body }) => {
    // The flag belongs to the whole room, not to the caller. The room's clock reads it each
    // second, and in the same round `tellSettings` passes the change on to the panels that have
    // been read.
    room.areCompanionsAwake = toFlag(body.awake);
  },
});
