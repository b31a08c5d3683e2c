import { memberOf } from '#apps/host/server/room/Room';
import { roomOf } from '#apps/host/server/room/roomOf';
import { fail, type Request, routesOn } from '#apps/host/server/routes';
import { toFlag } from '#framework/core/helpers/record';
import { invite, setReady, takeRole } from './lobby';
import { isPlaying, matchIn, ROLES } from './Match';
import { roomState } from './reports';
import { cast, letEscape, press, reel, swing } from './rounds';
import { endNow, fixLevel, promiseRare, setRod, setTheme } from './wishes';

/**
 * The game is checked before matchIn is called, because matchIn creates a match for whatever room
 * it is given.
 */
function matchOf(request: Request) {
  const room = roomOf(request);
  return room.plan.game === 'fishing' ? matchIn(room) : fail(6001, '这不是钓鱼房间');
}

export const routes = routesOn(matchOf, {
  'GET /live/v1/qz_fishing/room_state': roomState,
  'POST /live/v1/qz_fishing/ready': (match, { person, body }) => setReady(match, person, toFlag(body.ready)),
  'POST /live/v1/qz_fishing/cast_gesture': (match, { person, body }) => swing(match, person, body),
  'POST /live/v1/qz_fishing/cast': (match, { person, body }) => cast(match, person, body),
  'POST /live/v1/qz_fishing/reel_gesture': (match, { person, body }) => press(match, person, body),
  'POST /live/v1/qz_fishing/reel': (match, { person, body }) => reel(match, person, body),

  'POST /stand-in/fishing/playing': isPlaying,
  'POST /stand-in/fishing/role': (match, { person, body }) => {
    // A name that is not in ROLES becomes undefined, which takeRole takes as the wish to leave the
    // seat and watch.
    const role = ROLES.find((known) => known === body.role);
    takeRole(match, memberOf(match.room, person), role);
  },
  'POST /stand-in/fishing/level': (match, { body }) => fixLevel(match, body.level),
  'POST /stand-in/fishing/theme': (match, { body }) => setTheme(match, body.theme),
  'POST /stand-in/fishing/rod': (match, { body }) => setRod(match, body.rod),
  'POST /stand-in/fishing/invite': (match, { person }) => invite(match, person),
  'POST /stand-in/fishing/escape': letEscape,
  'POST /stand-in/fishing/promise': promiseRare,
  'POST /stand-in/fishing/end': endNow,
});
