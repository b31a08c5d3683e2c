/*
 * Checks what happens between the members of a family and between two rival families: bugs, bad
 * reviews and the crisis they lead to, shopping, daily rewards, rankings and history. The first
 * block keeps the other people still, so that an event comes from a wish or a request and amounts
 * can be exact. The second lets them act by themselves under five seeds, and therefore checks
 * limits and kinds of events instead of exact numbers. In both, the leader enters a new server
 * before each test, and `pass` or a changed system time moves the clock.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { type Fields, numberOf, recordOf, recordsOf } from '#framework/core/helpers/record';
import {
  type Client,
  deputy,
  enter,
  freshServerEachTest,
  leader,
  niece,
  pass,
  rival,
} from './kitchenFixture';

const HOME = ROOM_IDS.restaurant;
const AWAY = ROOM_IDS.rivalRestaurant;
const HALL_REWARDS = '/v1/activity/qz_restaurant/hall_rewards';

let me: Client;
/**
 * Called inside each block after `freshServerEachTest`, since the leader must enter after the
 * server has been set up, and the two blocks set it up differently.
 */
const asLeader = () =>
  beforeEach(() => {
    me = enter(leader);
  });

/**
 * Buys one pack, in the two steps of the client: the preview names the product, and the exchange
 * takes its id. Kind 1 is the coupons, kind 2 the bugs.
 */
function buy(item_kind: number): void {
  me.post('/member-asset/v1/goods_exchange', { gid: me.get('pvp/buy_preview', { item_kind }).product_id });
}
/**
 * Types follow the order of `PROPS` in the catalogue, from 1, so 3 is the coupon and 4 the bug.
 */
const propsOfType = (type: number) =>
  recordsOf(me.get('props_bag'), 'list').find(({ prop_type }) => prop_type === type);

describe('while the others rest', () => {
  freshServerEachTest();
  asLeader();

  test("a relative's bug makes one card; the player catches once, and two others end it", () => {
    me.wish('bug', { who: 'relative' });
    const { event_id } = me.heard('bug_card')[0]!;
    // A function, because the seats are read again after the last catch.
    const bugged = () => recordsOf(me.get('cooking/room_seats'), 'seats').filter(({ bug }) => bug);
    expect(bugged()).toMatchObject([
      { cook_state: 'bugged', member_id: deputy.member_id, bug: { event_id } },
    ]);
    // The bug shows on the seat only. The panel keeps saying that the pot cooks, as it does.
    expect(me.get('cooking/panel', { target_id: deputy.member_id }).cook_state).toBe('cooking');
    expect(me.post('pvp/catch_bug', { event_id })).toEqual({
      progress: 1,
      state: 'active',
      reward_amount: 43,
    });
    expect(me.send('pvp/catch_bug', { event_id }).error).toContain('已帮');
    me.wish('catch');
    me.wish('catch');
    expect(me.heard('bug_progress').map(({ state }) => state)).toEqual(['active', 'active', 'done']);
    expect(bugged()).toEqual([]);
    // The card in the chat history is one message that is brought up to date, not one per catch.
    expect(me.room('history').msgs).toMatchObject([
      { member: { uid: deputy.uid }, extra: { bug_card: { event_id, state: 'done', progress: 3 } } },
    ]);
    me.wish('finish', { who: 'relative' });
    // Three catches end the bug without any loss: the full 12 * 120 coins are paid.
    expect(me.settlement()).toMatchObject({ finalAmount: 1440, details: [{ icon: 'cleared' }] });
  });

  test("one's own bug can't be caught by oneself, outlasts a trip next door, and ends after two minutes", () => {
    me.wish('bug');
    const { event_id } = me.heard('bug_card')[0]!;
    expect(me.send('pvp/catch_bug', { event_id }).code).not.toBe(0);
    me.join(AWAY);
    // The order belongs to the restaurant at home, so next door the same member has none.
    expect([me.panel(), me.center('my_order')]).toEqual([{}, {}]);
    pass(100);
    me.join(HOME);
    me.mic('apply', { mic_num: 2 });
    // Nobody stood at the stove for 100 seconds, so 85 are still left, but the bug has aged all
    // the while. The 21 seconds below take it past its 120.
    expect(me.heard('cook_seat_sync').at(-1)?.seats).toMatchObject([
      { bug: { event_id }, remain_seconds: 85 },
    ]);
    pass(21);
    expect(me.heard('bug_progress')).toMatchObject([{ state: 'expired' }]);
    me.wish('finish');
    // A bug that nobody caught costs 30 percent of 1440, even though it has expired before the
    // dish is done.
    expect(me.settlement()?.finalAmount).toBe(1008);
  });

  test('a guest buys bugs and coupons, and gets to use one of each', () => {
    me.join(AWAY);
    me.wish('cook', { who: rival.member_id });
    const [target] = recordsOf(me.get('pvp/put_bug_targets', { target_family_id: AWAY }), 'list');
    const put = () =>
      me.send('pvp/put_bug', { target_member_id: target?.member_id, order_id: target?.order_id });
    const review = () => me.send('pvp/bad_review', { target_family_id: AWAY });
    // Out of stock is the answer to both before anything has been bought, which rules out that the
    // later successes came from a supply the guest already had.
    expect([put().error, review().error]).toEqual(Array(2).fill(expect.stringContaining('不足')));
    buy(1);
    buy(2);
    // The four requests run from left to right: the first of each kind works, the second is
    // refused. A refusal takes nothing, so packs of 10 and 5 end at 9 and 4.
    expect([put().code, put().code === 0, review().code, review().error]).toEqual([
      0,
      false,
      0,
      '今日已差评',
    ]);
    expect([propsOfType(3)?.quantity, propsOfType(4)?.quantity]).toEqual([9, 4]);
    // The guest earns exactly what the list of targets promised for this order.
    expect(me.center('me').today_revenue).toBe(target?.estimate_reward);
    expect(me.send('pvp/catch_bug', me.heard('bug_card')[0]).error).toContain('放虫方');
    expect(me.get('rating', { family_id: AWAY })).toMatchObject({
      protect_today: true,
      today_received_count: 1,
    });
    expect(me.get('rating', { family_id: HOME })).toMatchObject({
      received: [],
      sent: [{ to_family_id: AWAY }],
    });
    expect(
      me.get('pvp/revenge_options', { from_family_id: AWAY, from_member_id: rival.member_id }),
    ).toMatchObject({
      put_bug_enabled: false,
      bad_review_enabled: false,
    });
  });

  test('nobody harms their own family, or buys without coins', () => {
    me.wish('cook', { who: 'relative' });
    // Ten packs at 50 coins use up 500 family coins, so the eleventh fails. They also leave both
    // props in stock, so the refusals below are due to the family alone.
    for (let i = 0; i < 10; i++) buy(1 + (i % 2));
    expect(() => buy(1)).toThrow('家族币');
    expect(me.send('pvp/put_bug', { target_member_id: deputy.member_id }).error).toContain('自己家族');
    expect(me.send('pvp/bad_review', { target_family_id: HOME }).error).toContain('自己家族');
  });

  test('four reviews bring the crisis; only a leader clears it, once, for the cost that was shown', () => {
    for (let i = 0; i < 4; i++) me.wish('review');
    expect(me.heard('rating_hint').map(({ star }) => star)).toEqual([5, 4, 4, 3]);
    const { crisis, crisis_lock_cost: cost } = me.get('rating');
    me.wish('finish');
    // The crisis halves the 1440 of an order that is finished during it.
    expect([crisis, me.settlement()?.finalAmount]).toEqual([true, 720]);
    expect(cost).toBe(50_000);
    const revenue = numberOf(me.center('family'), 'today_revenue');
    const clear = (client: Client) => client.send('pvp/clear_crisis', { family_id: HOME });
    expect([enter(niece), enter(rival)].map((client) => clear(client).code === 0)).toEqual([false, false]);
    // The deputy counts as a leader here. Their request runs first, so the leader's own finds no
    // crisis to clear and must not be charged again.
    expect([clear(enter(deputy)).data, clear(me).code === 0]).toEqual([{ star: 5, cost }, false]);
    expect(JSON.stringify(me.pushes)).toContain(`副族长@${deputy.nickname} 怒花`);
    expect(me.heard('revenue_fly').at(-1)?.family_amount).toBe(revenue - Number(cost));
    expect(me.get('rating')).toMatchObject({ star: 5, crisis: false });
  });

  test('a cleared crisis keeps reviews away until midnight', () => {
    // Hour 71 runs over into 23:50 two days later, and `setHours` returns the timestamp that
    // `setSystemTime` takes.
    me.wish('crisis');
    // By then the reviews that brought the crisis are a day old, and their writers free to give the next.
    vi.setSystemTime(new Date().setHours(2 * 24 + 23, 50, 0, 0));
    me.post('pvp/clear_crisis', { family_id: HOME });
    const guest = enter(rival);
    // One coupon is enough: the refused review doesn't use it up, so it is still there after
    // midnight.
    guest.wish('stock', { count: 1 });
    // The review comes last, because a successful one would change the two answers read before it.
    const standing = () => [
      guest.get('rating').protect_today,
      guest.get('pvp/revenge_options', { from_family_id: HOME }).bad_review_enabled,
      guest.send('pvp/bad_review', { target_family_id: HOME }).error,
    ];
    expect(standing()).toEqual([true, false, '该家族今日免受差评']);
    // Ten minutes and one second lead just past midnight.
    pass(601);
    expect(standing()).toEqual([false, true, undefined]);
  });

  test('a crisis that the revenue is too small for stays; one that is wished for can always be cleared', () => {
    const clear = () => me.send('pvp/clear_crisis', { family_id: HOME }).error;
    me.wish('crisis');
    expect(clear()).toBeUndefined();
    for (let i = 0; i < 4; i++) me.wish('review');
    expect([clear(), me.get('rating').crisis]).toEqual(['家族营业额不足', true]);
    me.wish('crisis');
    // The wish raises the revenue to the cost where it falls short, so clearing leaves exactly 0.
    expect([clear(), me.center('family').today_revenue]).toEqual([undefined, 0]);
  });

  test('the report and a newcomer’s gift of fish come once, and never to a guest', () => {
    const stock = () => me.bag().reduce((sum, fish) => sum + fish.stock, 0);
    const before = stock();
    expect(me.post(HALL_REWARDS, { family_id: AWAY })).toEqual({ newcomer_rewards: [] });
    const rewards = me.post(HALL_REWARDS, { family_id: HOME });
    const report = recordOf(rewards, 'yesterday_report');
    // In spite of its name, the list holds five families.
    expect(recordsOf(report, 'family_top3')).toHaveLength(5);
    expect(enter(deputy).post(HALL_REWARDS, { family_id: HOME })).toEqual({
      newcomer_rewards: [],
      yesterday_report: report,
    });
    const { yesterday_report } = enter(rival, AWAY).post(HALL_REWARDS, { family_id: AWAY });
    const winners = [yesterday_report, report].flatMap((of) => recordsOf(of, 'personal_top3'));
    // The two families' reports share one personal ranking: together they hold the ranks 1 to 8
    // without a gap or a repeat.
    expect(winners.map(({ rank }) => rank).sort()).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
    expect(me.post(HALL_REWARDS, { family_id: HOME })).toEqual({ newcomer_rewards: [] });
    const given = recordsOf(rewards, 'newcomer_rewards').map((fish) => numberOf(fish, 'quantity'));
    expect(stock() - before).toBe(given.reduce((sum, count) => sum + count));
  });

  // Tab and keyword narrow the list together, as the empty last row shows, and names are compared
  // in order, which tests the sorting too.
  test.each<[Fields, string]>([
    [{ tab: 'ss', sort: 'coin_asc' }, '紫霞仙鱼 至尊三文鱼'],
    [{ keyword: '三文', sort: 'coin_desc' }, '七彩三文鱼 至尊三文鱼 三文鱼'],
    [{ tab: 'sss', sort: 'qty_desc' }, '星河幻影 七彩三文鱼'],
    [{ tab: 'normal', keyword: '至尊' }, ''],
  ])('the fish bag for %o', (query, names) => {
    expect(
      me
        .bag(query)
        .map(({ name }) => name)
        .join(' '),
    ).toBe(names);
  });

  test('a busy cook climbs the rankings, and the history comes in pages', () => {
    // Rank 0 means that the member isn't ranked yet.
    expect([me.center('me').rank, me.center('family').rank]).toEqual([0, 3]);
    for (let i = 0; i < 12; i++) me.wish('finish');
    expect(me.center('me')).toMatchObject({ rank: 1, today_finished_orders: 12 });
    const ranks = me.get('/v1/activity/qz_restaurant/rank', { type: 'personal', size: 3 });
    expect(ranks).toMatchObject({ list: [{ avatar: expect.stringContaining(leader.avatar) }, {}, {}] });
    const pages = [1, 2].map((page) => me.get('center/history', { page }));
    expect(pages.map(({ has_more }) => has_more)).toEqual([true, false]);
    // The newest order comes first, and joining the pages must neither lose nor repeat one at the
    // seam.
    expect(pages.flatMap((page) => recordsOf(page, 'list').map(({ order_id }) => order_id))).toEqual(
      me
        .heard('order_finished')
        .map(({ order_id }) => order_id)
        .reverse(),
    );
  });

  test('nothing happens by itself', () => {
    me.wish('cook');
    me.news();
    // Five seconds short of the end, so that the finish itself doesn't push anything.
    pass(80);
    expect(me.news()).toEqual([]);
  });
});

// What the others do depends on the seed, so five of them guard against a test that passes by
// luck.
describe.each([1, 2, 3, 4, 5])('among relatives and rivals who are awake (seed %i)', (seed) => {
  freshServerEachTest({ seed, headStart: true });
  asLeader();

  test('a newcomer cooks three orders in peace, then the rivals come', () => {
    pass(300);
    expect([me.heard('rating_hint'), me.heard('bug_card')]).toEqual([[], []]);
    // Three finished orders end the newcomer's peace, so tests that need the rivals start with
    // them.
    for (let i = 0; i < 3; i++) me.wish('finish');
    pass(180);
    expect(me.heard('rating_hint').length).toBeGreaterThan(0);
    expect(me.heard('bug_card').length).toBeGreaterThan(0);
  });

  test('nobody is in two restaurants at once, neither a guest nor an invited friend', () => {
    const neighbour = enter(rival, AWAY);
    const friend = people[6]!;
    const idsIn = (client: Client, id: number) =>
      recordsOf(client.join(id), 'member_list').map(({ uid }) => uid);
    // Joining returns the members present, so both clients join again each time to get fresh
    // lists.
    const inBoth = () => {
      const away = idsIn(neighbour, AWAY);
      return idsIn(me, HOME).filter((uid) => away.includes(uid));
    };
    for (let minute = 0; minute < 10; minute++) {
      pass(60);
      expect(inBoth()).toEqual([]);
    }
    me.wish('cook');
    me.onOrder('cooking/invite', { target_id: friend.member_id });
    pass(3);
    expect([idsIn(me, HOME).includes(friend.uid), inBoth()]).toEqual([true, []]);
  });

  test('within five more minutes a lone cook meets every kind of event, and can be the one who helps', () => {
    const helped = new Set<string>();
    for (let i = 0; i < 3; i++) me.wish('finish');
    // Looks around every ten seconds, 30 times, and keeps the leader cooking, since events come
    // only to a pot in use.
    for (let second = 0; second < 300; second += 10) {
      if (!me.panel().order_id) me.wish('cook');
      pass(10);
      for (const { member_id, order_id, rescue, bug } of recordsOf(me.get('cooking/room_seats'), 'seats')) {
        const route = rescue ? 'cooking/rescue' : 'pvp/catch_bug';
        const event_id = numberOf(rescue ?? bug, 'event_id');
        // Only help that the server accepts is counted, and the leader's own seat is left out.
        if (member_id !== leader.member_id && me.send(route, { order_id, event_id }).code === 0)
          helped.add(route);
      }
    }
    const mine = (event: string) => me.heard(event).filter(({ member_id }) => member_id === leader.member_id);
    expect(new Set(mine('cook_event').map(({ event_type }) => event_type))).toEqual(new Set([1, 2, 3]));
    expect(mine('cook_rescue').map(({ state }) => state)).toContain('done');
    expect(mine('bug_progress').map(({ state }) => state)).toContain('done');
    expect([...helped].sort()).toEqual(['cooking/rescue', 'pvp/catch_bug']);
    // At least three orders must have been finished by others than the leader.
    expect(me.heard('order_finished').length).toBeGreaterThan(mine('order_finished').length + 2);
    expect(me.get('rating').crisis).toBe(true);
    me.post('pvp/clear_crisis', { family_id: HOME });
  });

  test('they take over what is put back, leave an awaited stove alone, and can be paid back', () => {
    me.wish('cook');
    const { order_id } = me.panel();
    me.onOrder('orders/put_back');
    pass(150);
    expect(me.heard('order_finished').map((finished) => finished.order_id)).toContain(order_id);

    const [review] = recordsOf(me.get('rating'), 'received');
    // The row of the received review names the family and member to pay back, so it can serve as
    // the query. A bug has to be bought first, which `buy(2)` does.
    expect(me.get('pvp/revenge_options', review)).toMatchObject({
      put_bug_enabled: true,
      need_buy_bug: true,
    });
    buy(2);
    expect(me.send('pvp/put_bug', { target_member_id: review?.from_member_id }).code).toBe(0);

    me.wish('cook');
    const { cook_type } = me.panel();
    // The order stays claimed while its cook is off the mic. For ten minutes relatives must not
    // sit down at a stove of that kind, or the cook couldn't come back to it.
    me.mic('off');
    pass(600);
    const stoves = recordsOf(me.get('cooking/room_seats'), 'seats').filter(
      (seat) => seat.mic_cook_type === cook_type,
    );
    expect(stoves.filter(({ member_id }) => member_id)).toEqual([]);
  });
});
