import { numberOf, textOf, toText, toWireId } from '#framework/core/helpers/record';
import type { OrderDto } from '#games/restaurant/orders/OrderDto';
import { RestaurantAPI } from './RestaurantAPI';
import {
  call,
  entriesOf,
  type ForFamily,
  type ForMember,
  familyAndMember,
  givenId,
  type Id,
  memberOf,
  outcomeOnly,
  type Reply,
  type RestaurantApiResult,
  resultOf,
  withList,
} from './restaurantCall';

/** No stove of the order's kind is free. The same claim with `confirm` takes the order all the same. */
const CLAIM_NEEDS_CONFIRM = 5545;

interface ForOrder extends ForMember {
  orderId: Id;
}

/** With `needConfirm`, `error` is the question for the player. A success may have the server's remark there. */
export type OrderClaimResult = RestaurantApiResult<{
  orderId: string;
  remainSeconds?: number;
  /** The server has seated the cook; else they wait for a stove. */
  openCookStation: boolean;
}> & { needConfirm?: boolean };

const orderFields = (order: ForOrder) => ({ order_id: toWireId(order.orderId), member_id: memberOf(order) });
const change = { send: 'json', fields: orderFields, read: outcomeOnly } as const;

/** The family's order board. */
export const RestaurantOrderApi = {
  fetchList: call({
    send: 'query',
    path: RestaurantAPI.ORDERS,
    tag: 'orders',
    fields: (list: ForFamily & { tab: 'valid' | 'invalid' }) => ({ tab: list.tab, ...familyAndMember(list) }),
    read: (reply) => withList<OrderDto>(reply, entriesOf(reply)),
  }),

  claim: call({
    send: 'json',
    path: RestaurantAPI.ORDER_CLAIM,
    tag: 'claim',
    fields: (claim: ForOrder & ForFamily & { confirm?: boolean }) => ({
      ...orderFields(claim),
      family_id: givenId(claim.familyId),
      confirm: claim.confirm || undefined,
    }),
    read: (reply, [{ orderId }]) => readClaim(reply, orderId),
  }),

  /** Also gives an order up: the server decides by the put-backs that are left, and `newState` is then "abandoned". */
  putBack: call({
    send: 'json',
    path: RestaurantAPI.ORDER_PUT_BACK,
    tag: 'put_back',
    fields: orderFields,
    read: (reply) =>
      resultOf(reply, {
        newState: textOf(reply.data, 'new_state') || undefined,
        remainPutBack: numberOf(reply.data, 'remain_put_back'),
      }),
  }),

  abort: call({ ...change, path: RestaurantAPI.ORDER_ABORT, tag: 'abort' }),
  delete: call({ ...change, path: RestaurantAPI.ORDER_DELETE, tag: 'delete' }),
};

function readClaim(reply: Reply, askedId: Id): OrderClaimResult {
  const { code, data, answer } = reply;
  const message = textOf(answer, 'error', 'msg', 'errmsg');
  if (code === CLAIM_NEEDS_CONFIRM)
    return { ok: false, code, needConfirm: true, error: message || '当前无此麦位，确认领取？' };
  return resultOf(reply, {
    orderId: textOf(data, 'order_id') || toText(askedId),
    remainSeconds: numberOf(data, 'remain_seconds') || undefined,
    openCookStation: data.auto_open_cooking_panel === true,
    error: message || undefined,
  });
}
