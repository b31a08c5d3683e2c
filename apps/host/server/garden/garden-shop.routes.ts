/*
 * Connects the shop and the bag to their rules, and requires a request id for whatever moves
 * coins.
 */
import { fail, routesOn } from '#apps/host/server/routes';
import { type Fields, toText } from '#framework/core/helpers/record';
import { gardenOf } from './gardenOf';
import { bagList, propList, purchase, sell, shopList } from './shop';

/** Sales and purchases must be told apart. */
function checkRequestId(body: Fields): void {
  // Called before the sale or purchase, so a request without an id is refused with 5100 and leaves
  // coins and goods as they were.
  if (!toText(body.client_req_id)) fail(5100, 'ClientReqID is missing');
}

export const routes = routesOn(gardenOf, {
  'GET /live/v1/qz_garden/shop/list': shopList,
  'POST /live/v1/qz_garden/shop/purchase': (garden, { body }) => {
    checkRequestId(body);
    return purchase(garden, body.shop_item_id, body.count);
  },
  'GET /live/v1/qz_garden/bag/list': bagList,
  'GET /live/v1/qz_garden/bag/prop_all': propList,
  'POST /live/v1/qz_garden/bag/sell': (garden, { body }) => {
    checkRequestId(body);
    return sell(garden, body.flower_id, body.count);
  },
});
