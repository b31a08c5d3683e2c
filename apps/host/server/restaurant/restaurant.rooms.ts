/*
 * Describes the two family restaurants as room plans: their seats, their regulars and the hooks
 * that tie a room to the kitchen. Both plans share one hooks object and one seat list. The hooks
 * fetch the restaurant through restaurantNow on each call, so nothing about a kitchen is kept
 * here. Once a second the room reports its rings and then, if its companions are awake, lets
 * relatives and rivals act.
 */
import { type Family, homeFamily, rivalFamily } from '#apps/host/server/room/families';
import { quit } from '#apps/host/server/room/presence';
import { findMember, type RoomHooks, type RoomPlan, roomAt, type Seat } from '#apps/host/server/room/Room';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { restaurantNow } from './cooking';
import { reportRings } from './redPacket';
import { letRelativesAct } from './relatives';
import { letRivalsAct } from './rivals';
import { onSeatChange, TIERS } from './stoves';
import { settingsFor } from './wishes';

const { Fry, Pan, Boil, Steam, Roast } = MicCookType;
/** Seats 1 to 16, as the client's maps draw them. A family opens them in this order as it grows. */
const STOVES = [
  Fry,
  Fry,
  Fry,
  Pan,
  Pan,
  Boil,
  Steam,
  Roast,
  Pan,
  Boil,
  Boil,
  Steam,
  Roast,
  Fry,
  Steam,
  Roast,
];
const OPEN_STOVES = TIERS[0]!.stoves;
const STOOLS = 8;

/**
 * Numbers start at 1 and run on: stoves take 1 to 16, stools 17 to 24. Stoves beyond the first
 * tier's count start closed.
 */
const seats: Seat[] = [
  ...STOVES.map(
    (cookType, i): Seat => ({ number: i + 1, use: 'play', cookType, isClosed: i >= OPEN_STOVES }),
  ),
  ...Array.from({ length: STOOLS }, (_, i): Seat => ({ number: STOVES.length + 1 + i, use: 'talk' })),
];

const hooks: RoomHooks = {
  /** Nobody is in two restaurants. Both are opened here, since each has its regulars from the start. */
  onEnter({ world, plan }, { person }) {
    // Refers to rooms, which is defined further down; that works because the hook runs only after
    // the module has loaded.
    for (const other of rooms.filter((other) => other !== plan).map((other) => roomAt(world, other))) {
      const member = findMember(other, person);
      if (member) quit(other, member);
    }
  },
  onSeatChange: (room, member, from) => onSeatChange(restaurantNow(room), member, from),
  onSecond(room) {
    const restaurant = restaurantNow(room);
    reportRings(restaurant);
    // Rings are reported even while the companions sleep; only the mischief and the help stop.
    if (!room.areCompanionsAwake) return;
    letRelativesAct(restaurant);
    letRivalsAct(restaurant);
  },
  settings: (room, { person }) => settingsFor(restaurantNow(room), person),
};

/** The wealth badge in the chat, so that a family shows several kinds. */
const wealthOf = (rank: number) => ({
  wealth_info: { wealth_lv: Math.max(0, 62 - 13 * rank), wealth_class: Math.max(1, 6 - rank) },
});

function restaurantOf({ id, name, roles }: Family): RoomPlan {
  // The first role is skipped and gets no place. The second sits on stool 17, the next two are
  // regulars without a fixed seat. The order of roles also sets the wealth badge: rank 0 gives
  // level 62 and class 6, rank 5 is held at 0 and 1.
  const [, deputy, ...others] = roles.keys();
  const regulars: RoomPlan['regulars'] = others.slice(0, 2).map((person) => [person]);
  return {
    id,
    game: 'restaurant',
    title: name,
    mode: 31,
    roles,
    seats,
    adornments: new Map([...roles.keys()].map((person, i) => [person, wealthOf(i)])),
    regulars: [[deputy!, STOVES.length + 1], ...regulars],
    hooks,
  };
}

export const rooms = [homeFamily, rivalFamily].map(restaurantOf);
