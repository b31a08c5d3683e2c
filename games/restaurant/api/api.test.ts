import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { ok } from '#framework/core/gameFixture';
import { RestaurantCenterApi as Center } from './RestaurantCenterApi';
import { RestaurantCookApi as Cook } from './RestaurantCookApi';
import { RestaurantFishApi as Fish } from './RestaurantFishApi';
import { RestaurantHubApi as Hub } from './RestaurantHubApi';
import { RestaurantMallApi as Mall } from './RestaurantMallApi';
import { RestaurantMicApi as Mic } from './RestaurantMicApi';
import { RestaurantOrderApi as Order } from './RestaurantOrderApi';
import { RestaurantPropsApi as Props } from './RestaurantPropsApi';
import { RestaurantPvpApi as Pvp } from './RestaurantPvpApi';
import { formatRatingTime, RestaurantRatingApi as Rating } from './RestaurantRatingApi';

let requests: string[];
let respond: () => Response;
beforeEach(() => {
  captureConsole();
  vi.useFakeTimers({ now: new Date(2025, 2, 9, 12) });
  requests = [];
  respond = () => Response.json({ code: 0 });
  GFM.reset({
    fetch: async (address, init) => {
      const request = `${address} ${init?.body ?? ''}`.trim();
      requests.push(request.replace('/live/v1/qz_restaurant/', '').replace(String(Date.now()), 'now'));
      return respond();
    },
  });
  Object.assign(ApiConfig, { memberId: '7' });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const order = { orderId: '88' };
const invitation = { memberId: '7', targetId: '8', orderId: '88', familyId: '12' };
const LONG_ID = '9007199254740993';

test.each<[string, () => Promise<unknown>]>([
  ['center/home?family_id=12&member_id=7&_ts=now', () => Center.fetchCenter({ familyId: '0012' })],
  ['center/home', () => Hub.fetchHubCenter({ familyId: '', memberId: '' })],
  ['center/history?page=1&member_id=7', () => Hub.fetchOrderHistory()],
  [
    '/v1/activity/qz_restaurant/rank?type=family&size=3&member_id=7',
    () => Hub.fetchRankPreview({ type: 'family' }),
  ],
  ['rating?family_id=1%26a%3D2&member_id=7', () => Rating.fetchRating({ familyId: '1&a=2' })],
  ['fish_bag?tab=all&member_id=7&keyword=%E9%B1%BC', () => Fish.fetchBag({ keyword: ' 鱼 ', sort: '' })],
  ['cooking/panel?member_id=7&target_id=8', () => Cook.fetchPanel({ ...order, targetId: 8 })],
  ['cooking/panel?member_id=7&order_id=88', () => Cook.fetchPanel({ ...order, targetId: '0' })],
  [
    'cooking/invite_list?member_id=7&family_id=12',
    () => Cook.fetchInviteList({ orderId: '0', familyId: 12 }),
  ],
  [
    'cooking/invite {"member_id":7,"target_id":8,"order_id":88,"family_id":12}',
    () => Cook.invite(invitation),
  ],
  [
    'cooking/rescue_invite {"member_id":7,"target_id":8,"order_id":88,"event_id":5,"family_id":12}',
    () => Cook.rescueInvite({ ...invitation, eventId: '5' }),
  ],
  [
    'cooking/event {"member_id":7,"order_id":88,"event_id":0,"event_type":2}',
    () => Cook.completeEvent({ ...order, eventId: 'demo', eventType: 2 }),
  ],
  [
    `cooking/event {"member_id":7,"order_id":88,"event_id":"${LONG_ID}"}`,
    () => Cook.completeEvent({ ...order, eventId: LONG_ID, eventType: 2 }),
  ],
  [
    'cooking/plate {"member_id":"","order_id":88,"plate_id":2}',
    () => Cook.addPlate({ ...order, memberId: '', plateId: '2' }),
  ],
  ['orders?tab=valid&family_id=12&member_id=7', () => Order.fetchList({ tab: 'valid', familyId: '12' })],
  [
    'orders/claim {"order_id":88,"member_id":7}',
    () => Order.claim({ ...order, familyId: '', confirm: false }),
  ],
  [
    'orders/claim {"order_id":88,"member_id":7,"family_id":12,"confirm":true}',
    () => Order.claim({ ...order, familyId: '12', confirm: true }),
  ],
  [
    'pvp/put_bug {"target_member_id":"12a","member_id":7}',
    () => Pvp.putBug({ targetMemberId: '12a', orderId: '0' }),
  ],
  ['pvp/clear_crisis {"member_id":7}', () => Pvp.clearCrisis()],
  [
    '/member-asset/v1/goods_exchange gid=4&cost_type=0',
    () => Mall.exchangeFamilyShopCommodity({ gid: '4', costType: 0 }),
  ],
  [
    '/v1/room_intimate/mic_off room_id=12&target_id=a%2Bb%3D',
    () => Mic.leave({ roomId: 12, targetId: ' a+b= ' }),
  ],
])('sends %s', async (request, call) => {
  await call();
  expect(requests).toEqual([request]);
});

const buy = () => Mall.exchangeFamilyShopCommodity({ gid: 4, costType: 1 });
const saysOk = { code: 7, data: { ok: true } };

test.each<[unknown, () => Promise<unknown>, object]>([
  [
    ok({
      family: { today_revenue: null, total_revenue: 1500, rank: 2 },
      me: { today_revenue: -20, total_revenue: 9 },
    }),
    Center.fetchCenter,
    { data: { family: { today_revenue: 1500, rank: 2 }, me: { today_revenue: 0, total_revenue: 0 } } },
  ],
  [
    { code: 9001, data: { list: [{}] } },
    () => Order.fetchList({ tab: 'invalid' }),
    { list: [], error: 'orders fail code=9001' },
  ],
  [
    { code: 5545 },
    () => Order.claim(order),
    { ok: false, needConfirm: true, error: '当前无此麦位，确认领取？' },
  ],
  [
    { code: 0, msg: '请等待', data: { auto_open_cooking_panel: 1 } },
    () => Order.claim(order),
    { ok: true, orderId: '88', openCookStation: false, error: '请等待' },
  ],
  [ok({ new_state: 'abandoned' }), () => Order.putBack(order), { newState: 'abandoned', remainPutBack: 0 }],
  [saysOk, () => Cook.invite(invitation), { ok: true }],
  [saysOk, () => Cook.completeEvent(order), { ok: false, code: 7 }],
  [ok({ extra_amount: '120' }), () => Cook.recipeSell(order), { extraAmount: 120, multiplier: 3 }],
  [
    ok({ bonus_amount: 30, currentAmount: 90 }),
    () => Cook.addPlate({ ...order, plateId: 1 }),
    { delta: 30, currentAmount: 90 },
  ],
  [ok({ delta: -5 }), () => Cook.addPlate({ ...order, plateId: 1 }), { delta: 0 }],
  [
    ok({ list: null, items: [{ id: 0 }, null, { uid: 8, rel: '闺蜜', invited: '1', online: 'No' }] }),
    Cook.fetchInviteList,
    { list: [{ id: '8', nick: '用户8', relation: 'friend', invited: false, online: false }] },
  ],
  [ok([{ member_id: 8, relation: 1 }]), Cook.fetchInviteList, { list: [{ id: '8', relation: 'cp' }] }],
  [ok({ list: {}, items: [{ id: 8 }] }), Cook.fetchInviteList, { list: [] }],
  [ok({ catch_count: 2, tips: '好' }), () => Pvp.catchBug({ eventId: 1 }), { progress: 2, tips: '好' }],
  [ok({ earn: 35 }), () => Pvp.putBug({ targetMemberId: 8 }), { rewardAmount: 35 }],
  [
    { code: 1, msg: 'no', data: { tips: '已差评' } },
    () => Pvp.badReview({ targetFamilyId: 1 }),
    { error: '已差评', tips: '已差评' },
  ],
  [{}, buy, { ok: true }],
  [{ code: 3 }, buy, { ok: false, error: 'goods_exchange fail code=3' }],
  ['no record', buy, { ok: false, error: '购买失败' }],
])('reads %j (%#)', async (answer, call, expected) => {
  respond = () => Response.json(answer);
  expect(await call()).toMatchObject(expected);
});

test.each<[string, () => Promise<unknown>]>([
  ['商品无效', () => Mall.exchangeFamilyShopCommodity({ gid: 0, costType: 1 })],
  ['消费类型无效', () => Mall.exchangeFamilyShopCommodity({ gid: 4, costType: 'abc' })],
  ['房间无效', () => Mic.apply({ roomId: -1, micCookType: 9 })],
  ['麦位类型无效', () => Mic.apply({ roomId: 1, micCookType: 6 })],
  ['麦位无效', () => Mic.jump({ roomId: 1, micNum: 0 })],
])('"%s" needs no request', async (error, call) => {
  expect([await call(), requests]).toMatchObject([{ error }, []]);
});

test("a proxy's error page stays out of the text that players see", async () => {
  respond = () => new Response('<html>库存</html>', { status: 502 });
  const error = 'Request error  status:502';
  expect(await Pvp.putBug({ targetMemberId: 8 })).toEqual({ ok: false, code: 502, error, tips: error });
});

test('props are counted under any of their names', async () => {
  const bag = [
    [4, 2],
    ['虫子', '3'],
    ['bug', -2],
    [' Coupon ', 1],
    [3, 'x'],
    [5, 9],
  ];
  respond = () => Response.json(ok(bag.map(([prop_type, quantity]) => ({ prop_type, quantity }))));
  expect([await Props.getBugQty(), await Props.getBadReviewCouponQty()]).toEqual([5, 1]);
});

test("a review's time", () => {
  const at = (day: number) => new Date(2025, 2, day, 9, 5).getTime() / 1000;
  expect([at(9), at(7), 0, 'x', 1e20].map(formatRatingTime)).toEqual(['今天 09:05', '3-7 09:05', '', '', '']);
});
