import { beforeEach, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { StandInServer } from '#apps/host/server/StandInServer';

/** The garden as its client meets it: by requests, with a clock that the test moves. */
const player = people[0]!;
const friend = people[3]!;
let now: number;
let server: StandInServer;
let headers: Record<string, string>;

const signIn = (person = player) => {
  headers = {
    Authorization: server.signIn(person),
    MEMBERID: person.uid,
    'Content-Type': 'application/json',
  };
};
beforeEach(() => {
  now = Date.UTC(2026, 0, 5, 4);
  server = new StandInServer({ now: () => now });
  signIn();
});

const wait = (seconds: number) => {
  now += seconds * 1000;
};
// biome-ignore lint/suspicious/noExplicitAny: answers are read as the client reads them.
const ask = (path: string, body?: object): any => {
  const method = body ? 'POST' : 'GET';
  const { json } = server.handle(method, `/live/v1/qz_garden/${path}`, headers, JSON.stringify(body));
  return json.code === 0 ? json.data : json.code;
};

const lands = () => ask('profile/info').lands;
const plantAll = (flowerId = 1001) => {
  for (const { status, id } of lands())
    if (status === 'idle') ask('land/plant', { land_id: id, flower_id: flowerId });
};
const harvestAll = () =>
  lands().flatMap(({ status, id }: { status: string; id: number }) =>
    status === 'mature' ? ask('land/harvest', { land_id: id }) : [],
  );
let requests = 0;
const withId = (body: object) => ({ ...body, client_req_id: `r${++requests}` });

test('a flower grows, ripens by the clock and is worth what the showcase says', () => {
  const [tulip] = ask('flower/showcase').items;
  const [land] = lands();
  const { planted_at, mature_at } = ask('land/plant', { land_id: land.id, flower_id: tulip.flower_id }).land;
  expect(mature_at - planted_at).toBe(tulip.grow_sec);
  expect(ask('land/harvest', { land_id: land.id })).toBe(5106);
  expect(ask('land/plant', { land_id: land.id, flower_id: tulip.flower_id })).toBe(5104);

  wait(tulip.grow_sec);
  expect(lands()[0].status).toBe('mature');
  const { rewards, exp_gained } = ask('land/harvest', { land_id: land.id });
  expect(rewards).toEqual([{ type: 'flower', flower_id: tulip.flower_id, count: tulip.yield_min }]);
  expect(ask('profile/info').profile.exp).toBe(exp_gained);
  expect(ask('bag/list').flowers).toMatchObject([{ flower_id: tulip.flower_id, count: tulip.yield_min }]);
  expect(lands()[0].status).toBe('idle');
});

test('a newcomer builds the fountain from the first harvest and can be paid out', () => {
  expect(ask('profile/info').newbie_giftbox).toBeTruthy();
  ask('land/plant', { land_id: lands()[0].id, flower_id: 1001 });
  wait(20);
  harvestAll();
  const card = ask('building/list').items.find(
    (item: { display_status: number }) => item.display_status === 1,
  );
  const answer = ask('building/build', { category_id: card.category_id, target_level: card.level });
  const { profile, buildings, newbie_giftbox } = ask('profile/info');
  expect(newbie_giftbox).toBeUndefined();
  expect(profile.red_packet_balance).toBe(answer.red_packet_amount);
  expect(buildings).toMatchObject([{ category_id: card.category_id, state: 'placed', level: 1 }]);
  expect(ask('bag/list').flowers).toEqual([]);
});

test('sales, purchases and plots move the balance by exactly what they say', () => {
  plantAll();
  wait(20);
  harvestAll();
  const coins = () => ask('profile/info').profile.flower_coins;
  let balance = coins();

  const sale = ask('bag/sell', withId({ flower_id: 1001, count: 5 }));
  balance += sale.gained_coins + sale.prosperity_bonus_coins;
  expect([sale.new_balance, coins()]).toEqual([balance, balance]);

  const { price_coins } = ask('shop/list').items[0];
  const bought = ask('shop/purchase', withId({ shop_item_id: 101, count: 2 }));
  balance -= 2 * price_coins;
  expect([bought.new_balance, coins()]).toEqual([balance, balance]);
  expect(ask('shop/list').items[0].today_purchased).toBe(2);
});

test.each([
  ['a plot out of turn', 'land/unlock', { land_index: 9 }, 5100],
  ['a plot that is there already', 'land/unlock', { land_index: 0 }, 5108],
  ['a plot above the level', 'land/unlock', { land_index: 4 }, 5101],
  ['an unknown plot', 'land/plant', { land_id: 1, flower_id: 1001 }, 5100],
  ['an unknown flower', 'land/plant', { land_id: 501, flower_id: 7 }, 5113],
  ['a seed not owned', 'land/plant', { land_id: 501, flower_id: 1002 }, 5105],
  ['an empty plot', 'land/harvest', { land_id: 501 }, 5107],
  ['a card on an empty plot', 'bag/use_prop', { land_id: 501, prop_id: 4 }, 5121],
  ['fragments as a card', 'bag/use_prop', { land_id: 501, prop_id: 101 }, 5122],
  ['a seed above the level', 'seed/synthesize', { flower_id: 1009 }, 5112],
  ['more flowers than owned', 'bag/sell', withId({ flower_id: 1001, count: 1 }), 5202],
  ['fewer than no flowers', 'bag/sell', withId({ flower_id: 1001, count: -1 }), 5203],
  ['half a ware', 'shop/purchase', withId({ shop_item_id: 101, count: 0.5 }), 5214],
  ['more wares than a day has', 'shop/purchase', withId({ shop_item_id: 6, count: 6 }), 5212],
  ['wares without the coins', 'shop/purchase', withId({ shop_item_id: 103, count: 1 }), 5211],
  ['a purchase without its id', 'shop/purchase', { shop_item_id: 101, count: 1 }, 5100],
  ['a building without flowers', 'building/build', { category_id: 4, target_level: 1 }, 5303],
  ['a building above the level', 'building/build', { category_id: 4, target_level: 2 }, 5301],
  ['a direction without a fountain', 'building/set_growth_direction', { direction: 1 }, 5305],
  ['an unfinished task', 'task/claim_reward', { task_id: 1 }, 5402],
  ["the player's own garden", 'steal/enter', { host_user_id: player.member_id }, 5501],
  ['a butler not yet earned', 'butler/start', {}, 5701],
])('refused: %s', (_, path, body, code) => {
  const before = ask('profile/info');
  expect(ask(path, body)).toBe(code);
  expect(ask('profile/info')).toEqual(before);
});

test.each([
  [1, () => lands()[1].mature_at - lands()[1].planted_at, 20, 18],
  [2, () => ask('bag/sell', withId({ flower_id: 1001, count: 5 })).prosperity_bonus_coins, 0, 4],
  [3, () => ask('building/list').items[3].material_cost_items[0].final_count, 12, 11],
])('growth direction %i changes what it promises', (direction, measure, before, after) => {
  plantAll();
  wait(20);
  harvestAll();
  plantAll();
  expect(measure()).toBe(before);
  ask('building/build', { category_id: 4, target_level: 1 });
  expect(ask('building/set_growth_direction', { direction })).toMatchObject({ bonus_percent: 10 });
  expect(ask('building/set_growth_direction', { direction })).toBe(5304);
  wait(20);
  harvestAll();
  plantAll();
  expect(measure()).toBe(after);
});

test('the main task moves on when its reward is taken, and says so', () => {
  const pushes: object[] = [];
  server.listen(player.uid, (push) => pushes.push(push));
  plantAll();
  expect(pushes.findLast((push) => 'current_task' in push)).toMatchObject({
    current_task: { task_id: 1, status: 'finished' },
  });
  const coins = ask('profile/info').profile.flower_coins;
  const { rewards, updated_profile, next_task } = ask('task/claim_reward', { task_id: 1 });
  expect(updated_profile.flower_coins).toBe(coins + rewards[0].amount);
  expect(ask('task/current').current_task).toEqual(next_task);
  expect(ask('task/claim_reward', { task_id: 1 })).toBe(5401);
});

test("a friend's ripe flowers can be plucked once, and the friend sees who came", () => {
  const inFriends = () =>
    ask('steal/friends').friends.find((one: { user_id: number }) => one.user_id === friend.member_id);
  expect(inFriends()).toMatchObject({ garden_level: friend.gardenLevel, can_steal: true });
  const { lands } = ask('steal/enter', { host_user_id: friend.member_id });
  const ripe = lands.filter((land: { remaining_harvest: number }) => land.remaining_harvest > 0);

  const { plucked_items } = ask('steal/pluck', { host_user_id: friend.member_id });
  expect(plucked_items).toEqual(
    ripe.map(({ land_id, index, flower_id, remaining_harvest }: Record<string, number>) => ({
      land_id,
      index,
      flower_id,
      amount: remaining_harvest,
    })),
  );
  expect(inFriends()).toMatchObject({ can_steal: false, today_already_stolen: true });
  expect(ask('steal/pluck', { host_user_id: friend.uid })).toBe(5512);

  signIn(friend);
  const visitors = ask('stealer_list').items.map((one: { stealer_user_id: number }) => one.stealer_user_id);
  expect(visitors).toContain(player.member_id);
});

const unlockButler = () => {
  vi.useFakeTimers();
  for (const { uid } of people.slice(1, 3))
    server.handle('POST', '/stand-in/playmate', headers, JSON.stringify({ id: uid }));
  expect(ask('butler/info')).toMatchObject({ unlocked: false, playmate_count: 0 });
  vi.runAllTimers();
  vi.useRealTimers();
};

test('playmates unlock the butler, who tends the garden of an absent owner within the quota', () => {
  unlockButler();
  const { quota_remain } = ask('butler/info');
  expect(quota_remain).toBeGreaterThan(0);

  ask('butler/start', {});
  plantAll();
  wait(3600);
  const { pending_summary, ...info } = ask('butler/info');
  expect(pending_summary.host_times).toBe(quota_remain);
  expect(info).toMatchObject({ quota_remain: 0, hosting: false });

  const { exp } = ask('profile/info').profile;
  const claim = { request_id: 'c1' };
  const { granted_flowers, exp_total } = ask('butler/pending/confirm', claim);
  expect(ask('butler/pending/confirm', claim).exp_total).toBe(exp_total);
  expect(ask('profile/info').profile.exp).toBe(exp + exp_total);
  expect(ask('bag/list').flowers[0].count).toBe(granted_flowers[0].count);
  expect(ask('butler/pending')).toBe(5705);
});

test('a watching owner has ripe flowers harvested and replanted at once', () => {
  unlockButler();
  plantAll();
  wait(70);
  ask('butler/start', {});
  const [land] = lands();
  const { items, quota_remain } = ask('land/butler_batch_harvest', { land_ids: [land.id, 1] });
  expect(items).toMatchObject([{ code: 0, harvested: { flower_id: 1001, count: 3 } }, { code: 5107 }]);
  expect(lands()[0]).toMatchObject({ status: 'planted', mature_at: items[0].planted.mature_at });
  expect(ask('butler/info')).toMatchObject({ quota_remain, pending_summary: null });
});

test('the first hour brings something new every few minutes', () => {
  const news: number[] = [now];
  const tell = (answer: unknown) => typeof answer !== 'number' && news.push(now);
  const start = now;
  while (now < start + 3_600_000) {
    wait(15);
    harvestAll();
    tell(ask('task/claim_reward', { task_id: ask('task/current').current_task.task_id }));
    const { items, user_level } = ask('building/list');
    for (const { category_id, level } of items)
      tell(ask('building/build', { category_id, target_level: level }));
    for (const { flower_id } of ask('flower/showcase').items) tell(ask('seed/synthesize', { flower_id }));
    tell(ask('land/unlock', { land_index: lands().findIndex((land: { id?: number }) => !land.id) }));

    // Keeps what the next buildings cost, sells the rest and buys fragments for the next seed.
    const isOpen = (item: { unlock_level: number }) => item.unlock_level <= user_level;
    const materials = items
      .filter(isOpen)
      .flatMap((item: { material_cost_items: [] }) => item.material_cost_items);
    for (const { flower_id, name, count } of ask('bag/list').flowers) {
      const kept = Math.max(
        0,
        ...materials.map((m: { name: string; count: number }) => (m.name === name ? m.count : 0)),
      );
      if (count > kept) ask('bag/sell', withId({ flower_id, count: count - kept }));
    }
    const wish = ask('flower/showcase').items.find(
      (item: { status: string }) => item.status === 'fragment_lacking',
    );
    const shopId = { low: 101, mid: 102, high: 103 }[wish?.fragment_type as string];
    if (shopId) ask('shop/purchase', withId({ shop_item_id: shopId, count: 1 }));

    const { building_flowers, other_flowers } = ask('seed/recommend');
    const choice = [...building_flowers, ...other_flowers].filter((flower) => flower.unlocked);
    for (const [i, { id, status }] of lands().entries())
      if (status === 'idle')
        ask('land/plant', { land_id: id, flower_id: choice[i % choice.length].flower_id });
  }
  const gaps = [...news.slice(1), now].map((time, i) => (time - news[i]!) / 60_000);
  expect(Math.max(...gaps)).toBeLessThan(8);
  expect(ask('building/list').user_level).toBeLessThan(20);
});
