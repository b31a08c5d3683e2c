/*
 * Serves the buildings, the growth direction and the red packet balance, together with switches
 * that put a garden into a wished state. The game routes leave the rules to the building and
 * growth modules, while the switches write to the garden directly. Gifts, preview and payout share
 * redPacket and isPaidOut.
 */
import { routesOn } from '#apps/host/server/routes';
import { numberOf, textOf } from '#framework/core/helpers/record';
import { RELATIONS, type Relations } from './buildingCatalogue';
import { build, buildingList } from './buildings';
import { expAtLevel, flowers } from './catalogue';
import { gardenOf } from './gardenOf';
import { setGrowthDirection } from './growthDirection';

/** Red packets can be paid out from the first building's on. */
const FIRST_PAYOUT = 188;

/** What a developer's switches give: enough of each flower for every building, and a small red packet. */
const [GIFT_OF_FLOWERS, GIFT_OF_CENTS] = [500, 66];

/** The relation that a visit to each kind of room brings. */
const RELATION_ROOMS = new Map<string, keyof Relations>([
  ['friend_building', 'close_friends_count'],
  ['mentor_building', 'mentor_task_completed'],
  ['cp_building', 'cp_bound'],
]);

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/building/list': buildingList,
  'POST /live/v1/qz_garden/building/build': (garden, { body }) =>
    build(garden, body.category_id, body.target_level),
  'POST /live/v1/qz_garden/building/set_growth_direction': (garden, { body }) =>
    setGrowthDirection(garden, body.direction),
  'GET /cash_requests/v1/garden_red_packets/preview': ({ redPacket, isPaidOut }) => ({
    red_packet: redPacket,
    cash_stage: [{ stage_id: 1, money_value: FIRST_PAYOUT, limit_times: isPaidOut ? 0 : 1 }],
  }),
  'POST /stand-in/relations': (garden, { body }) => {
    // Spread into a new object because the relation-room route below changes it in place;
    // otherwise the shared preset would change too. An unknown state keeps the present relations.
    garden.relations = {
      ...(Object.entries(RELATIONS).find(([name]) => name === body.state)?.[1] ?? garden.relations),
    };
    return garden.relations;
  },
  'POST /stand-in/relation-room': ({ relations }, { body }) => {
    const made = RELATION_ROOMS.get(textOf(body, 'kind'));
    // Counts up by one and stops at the value in the preset named all. An unknown kind changes
    // nothing.
    if (made) relations[made] = Math.min(relations[made] + 1, RELATIONS.all[made]);
    return relations;
  },
  'POST /stand-in/riches': (garden, { body }) => {
    // Lifts the experience to the start of the level but does not lower it: level 5 begins at 600
    // + 256 = 856.
    garden.exp = Math.max(garden.exp, expAtLevel(numberOf(body, 'level', 1)));
    for (const { id } of flowers) garden.flowers[id] = (garden.flowers[id] ?? 0) + GIFT_OF_FLOWERS;
    return {};
  },
  'POST /stand-in/red-packet': (garden) => {
    garden.redPacket += GIFT_OF_CENTS;
    garden.push({ msgType: 'GARDEN_GET_RED_PACKET' });
    return {};
  },
  'POST /stand-in/payout': (garden) => {
    // Pays once per garden, and only from a balance of 188. Three gifts of 66 make 198, which
    // leaves 10.
    if (garden.isPaidOut || garden.redPacket < FIRST_PAYOUT) return { paid: 0 };
    garden.redPacket -= FIRST_PAYOUT;
    garden.isPaidOut = true;
    return { paid: FIRST_PAYOUT };
  },
});
