import { isRecord, toNumber, toWireId } from '#framework/core/helpers/record';
import { RestaurantAPI } from './RestaurantAPI';
import { call, type Id, outcomeOnly } from './restaurantCall';

interface Purchase {
  /** The `product_id` and the `cost_type` of the purchase's preview. */
  gid: Id;
  costType: Id;
}

export const RestaurantMallApi = {
  /** Buys with family coins. This server knows the member from the headers, and may send no code for a success. */
  exchangeFamilyShopCommodity: call({
    send: 'form',
    path: RestaurantAPI.GOODS_EXCHANGE,
    tag: 'goods_exchange',
    success: 'lenient',
    tips: true,
    refusal: ({ gid, costType }: Purchase) =>
      (toNumber(gid) <= 0 && '商品无效') || (Number.isNaN(toNumber(costType, Number.NaN)) && '消费类型无效'),
    fields: ({ gid, costType }: Purchase) => ({ gid: toWireId(gid), cost_type: toNumber(costType) }),
    read: (reply) => outcomeOnly(isRecord(reply.answer) ? reply : { ...reply, error: '购买失败' }),
  }),
};
