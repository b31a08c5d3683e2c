/*
 * Connects the requests about flowers and seeds to their rules; two paths share seedList, so both
 * lists have the same content.
 */
import { routesOn } from '#apps/host/server/routes';
import { recommend, seedList, showcase, synthesize } from './flowers';
import { gardenOf } from './gardenOf';

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/flower/showcase': showcase,
  'GET /live/v1/qz_garden/flower/list': seedList,
  'GET /live/v1/qz_garden/seed/list': seedList,
  'GET /live/v1/qz_garden/seed/recommend': recommend,
  'POST /live/v1/qz_garden/seed/synthesize': (garden, { body }) => synthesize(garden, body.flower_id),
});
