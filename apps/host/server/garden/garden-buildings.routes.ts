import { routesOn } from '#apps/host/server/routes';
import { build, buildingList } from './buildings';
import { gardenOf } from './gardenOf';
import { setGrowthDirection } from './growthDirection';

/** Red packets can be paid out from the first building's on. */
const FIRST_PAYOUT = 188;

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
  'POST /stand-in/payout': (garden) => {
    if (garden.isPaidOut || garden.redPacket < FIRST_PAYOUT) return { paid: 0 };
    garden.redPacket -= FIRST_PAYOUT;
    garden.isPaidOut = true;
    return { paid: FIRST_PAYOUT };
  },
});
