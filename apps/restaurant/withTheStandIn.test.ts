import { expect, test } from 'vitest';
import { isCooking, liveBug, secondsLeft } from '#apps/host/server/restaurant/Order';
import { claimedOrders } from '#apps/host/server/restaurant/Restaurant';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { numberOf, textOf } from '#framework/core/helpers/record';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import { RestaurantMallApi } from '#games/restaurant/api/RestaurantMallApi';
import { RestaurantOrderApi } from '#games/restaurant/api/RestaurantOrderApi';
import { RestaurantPropsApi } from '#games/restaurant/api/RestaurantPropsApi';
import { MALL_ITEM_BUG, RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import { dataCenter } from '#games/restaurant/models';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { kitchenOf, orderOn, skipWelcome, wakeEverybody, wish } from './inTheKitchen';
import { profile } from './profile';

/** The game's own clients and models against the stand-in server, past the screens. */

const playing = playEachTest(profile, { before: skipWelcome });

/** Each cooking stove with its cook, order and tip, as the server has it. */
const potsOnServer = () =>
  claimedOrders(kitchenOf(playing))
    .filter(isCooking)
    .map((order) => ({
      pot: `${order.stove?.number} ${order.cook.member_id} ${order.id}`,
      tip: String((liveBug(order) ?? order.event)?.id),
      seconds: secondsLeft(order),
    }))
    .sort((a, b) => a.pot.localeCompare(b.pot));

/**
 * Builds the same list as `potsOnServer`, but from the models alone. Its seconds are matchers and
 * not numbers, so this list has to stand on the expected side of the comparison.
 */
function potsInGame() {
  const { cookSeatRoom, cookEvent } = dataCenter();
  return cookSeatRoom.seats
    .filter(({ micNum }) => cookSeatRoom.isCookingActive(micNum))
    .map(({ micNum, memberId, orderId, remainSeconds, remainAtMs = 0 }) => {
      const clock = cookSeatRoom.getLastSpeed(orderId);
      // The remaining time has two sources, the seat itself and the last speed message, and the
      // later one counts; on a tie it is the message. With 100 seconds left at 10000 ms and a
      // clock now at 13000 ms, 100 - 3 = 97 seconds are expected.
      const isNewer = numberOf(clock, 'server_ts') >= remainAtMs;
      const [left, at] = isNewer
        ? [numberOf(clock, 'remain_seconds'), numberOf(clock, 'server_ts')]
        : [remainSeconds, remainAtMs];
      // `closeTo` accepts a difference below 10 ** -precision / 2, so -0.31 allows 10 ** 0.31 / 2,
      // about 1.02 seconds.
      return {
        pot: `${micNum} ${memberId} ${orderId}`,
        tip: String(cookEvent.getTip(micNum)?.eventId),
        // Within a second: both round up, at different moments.
        seconds: expect.closeTo(left - (Date.now() - at) / 1000, -0.31),
      };
    })
    .sort((a, b) => a.pot.localeCompare(b.pot));
}

/** Claims when idle, and does what the tips over the seats ask for. */
async function doTheChores(): Promise<void> {
  const ids = resolveOrderSessionIds();
  // Tries the valid orders in turn until one claim succeeds, as a listed order can be refused. If
  // all are refused, the player stays idle until the next round.
  if (!orderOn(playing)) {
    const { list } = await RestaurantOrderApi.fetchList({ tab: 'valid', ...ids });
    for (const { order_id = 0 } of list)
      if ((await RestaurantOrderApi.claim({ orderId: order_id, ...ids })).ok) break;
  }
  for (const { type, memberId, orderId = '', eventId = '' } of dataCenter().cookEvent.tips) {
    // Bugs and rescues are handled whoever is cooking; the other events only when they are over
    // the player's own pot.
    if (type === 'bug') await RestaurantPvpApi.catchBug({ eventId, orderId });
    else if (type === 'rescue') await RestaurantCookApi.completeRescue({ eventId, orderId });
    else if (memberId === ids.memberId) await RestaurantCookApi.completeEvent({ eventId, orderId });
  }
}

test('through five busy minutes the models hold the pots, clocks and tips of the server', async () => {
  wakeEverybody(playing);
  const tips = new Set<string>();
  // 150 steps of 2 seconds make the five minutes, and the chores come at every fourth step, that
  // is every 8 seconds.
  for (let step = 0; step < 150; step++) {
    await playing.game.play(2);
    // Collected before the chores clear them. The check at the end proves that all five kinds
    // occurred, so the comparison was not made on a quiet kitchen.
    for (const { type } of dataCenter().cookEvent.tips) tips.add(type);
    if (step % 4 === 0) await doTheChores();
    expect(potsOnServer()).toEqual(potsInGame());
  }
  expect([...tips].sort()).toEqual(['bug', 'fire_down', 'flip', 'oil', 'rescue']);
}, 60_000);

test("a guest buys bugs and puts one into a rival's pot", async () => {
  await playing.host.room.enter(ROOM_IDS.rivalRestaurant);
  await playing.game.play(1);
  // A bug needs a cooking pot as its target, so a relative of this kitchen has to start first.
  await wish(playing, 'cook', { who: 'relative' });
  const { familyId } = resolveOrderSessionIds();
  const [target] = (await RestaurantPvpApi.fetchPutBugTargets({ targetFamilyId: familyId })).list;
  const preview = await RestaurantPvpApi.fetchBuyPreview({ itemKind: MALL_ITEM_BUG });
  const ware = preview.ok ? preview.data : {};
  // The product and the way to pay come from the preview, so the purchase depends on its answer.
  await RestaurantMallApi.exchangeFamilyShopCommodity({
    gid: textOf(ware, 'product_id'),
    costType: textOf(ware, 'cost_type'),
  });
  const put = await RestaurantPvpApi.putBug({
    targetMemberId: textOf(target, 'member_id'),
    orderId: textOf(target, 'order_id'),
  });
  expect(put).toMatchObject({ ok: true, rewardAmount: target?.estimate_reward });
  // Four are left after one has been put into the pot.
  expect(await RestaurantPropsApi.getBugQty()).toBe(4);
  expect(dataCenter().cookEvent.tips).toMatchObject([
    { type: 'bug', attackerNickname: playing.player.nickname },
  ]);
});
