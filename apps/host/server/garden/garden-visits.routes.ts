/*
 * Connects visits between gardens to their rules. The caller is passed along when a friend's
 * garden is looked up, and naming one's own garden is refused with 5501.
 */
import { routesOn } from '#apps/host/server/routes';
import { gardenOf } from './gardenOf';
import { enter, friendGarden, friendList, pluck, visitorList } from './visits';

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/steal/friends': (garden, { world }) => friendList(world, garden),
  'POST /live/v1/qz_garden/steal/enter': (garden, { world, body }) =>
    enter(friendGarden(world, body.host_user_id, garden.owner), garden.owner),
  'POST /live/v1/qz_garden/steal/pluck': (garden, { world, body }) =>
    pluck(garden, friendGarden(world, body.host_user_id, garden.owner)),
  'GET /live/v1/qz_garden/stealer_list': (garden, { world }) => visitorList(world, garden),
});
