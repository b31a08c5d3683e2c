/*
 * Plays the garden through the server's request handler and checks what a client would see:
 * growth, trade, buildings, tasks, visits, the daily reset and the butler. Each test gets a new
 * server whose clock reads the variable now, so wait moves game time without any real delay. A few
 * tests reach into the garden's state to set up a situation. The last one plays a whole hour by
 * simple rules to show that there is always something new within reach.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { type Person, people } from '#apps/host/server/people';
import { StandInServer } from '#apps/host/server/StandInServer';
import type { Fields } from '#framework/core/helpers/record';
import { gardenAt } from './GardenState';
import { VISIT_ROUTE } from './visitRoute';

/** The garden as its client meets it: by requests, with a clock that the test moves. */
const player = people[0]!;
/**
 * Not the next person in the list: the first two after the player serve as the butler's playmates.
 */
const friend = people[3]!;
let now: number;
let server: StandInServer;
let headers: Record<string, string>;

/**
 * Replaces the shared headers, so every later request in the test comes from this person.
 */
const signIn = (person = player) => {
  headers = {
    Authorization: server.signIn(person),
    MEMBERID: person.uid,
    'Content-Type': 'application/json',
  };
};
beforeEach(() => {
  // Noon in China, which leaves twelve hours before the daily limits start again.
  now = Date.UTC(2026, 0, 5, 4);
  server = new StandInServer({ now: () => now });
  // Takes away the playmates that the garden starts with, so that the butler is locked until a
  // test earns him.
  gardenAt(server, player).butler.playmates = [];
  signIn();
});

const wait = (seconds: number) => {
  now += seconds * 1000;
};
// biome-ignore lint/suspicious/noExplicitAny: answers are read as the client reads them.
const ask = (path: string, body?: object): any => {
  // The body decides the method, so a POST without content must still pass an empty object, as
  // butler/start does.
  const method = body ? 'POST' : 'GET';
  const { json } = server.handle(method, `/live/v1/qz_garden/${path}`, headers, JSON.stringify(body));
  // A success gives the data and a refusal its bare code, so tests can compare with a number, and
  // playTurn can tell the two apart by type.
  return json.code === 0 ? json.data : json.code;
};

const lands = () => ask('profile/info').lands;
/**
 * Plants idle plots and passes over locked and occupied ones. Refusals are not reported.
 */
const plantAll = (flowerId = 1001) => {
  for (const { status, id } of lands())
    if (status === 'idle') ask('land/plant', { land_id: id, flower_id: flowerId });
};
/**
 * Gives the answers of the harvests that it made, so the length is the number of ripe plots.
 */
const harvestAll = () =>
  lands().flatMap(({ status, id }: { status: string; id: number }) =>
    status === 'mature' ? ask('land/harvest', { land_id: id }) : [],
  );
let requests = 0;
/**
 * A new id on each call keeps one sale or purchase from passing for a repeat of another.
 */
const withId = (body: object) => ({ ...body, client_req_id: `r${++requests}` });

test('a flower grows, ripens by the clock and is worth what the showcase says', () => {
  const [tulip] = ask('flower/showcase').items;
  const [land] = lands();
  const { planted_at, mature_at } = ask('land/plant', { land_id: land.id, flower_id: tulip.flower_id }).land;
  expect(mature_at - planted_at).toBe(tulip.grow_sec);
  // One moment after planting the flower is not ripe, and the occupied plot takes no second one.
  expect(ask('land/harvest', { land_id: land.id })).toBe(5106);
  expect(ask('land/plant', { land_id: land.id, flower_id: tulip.flower_id })).toBe(5104);

  // Exactly the growing time: a flower is ripe at the very second of mature_at.
  wait(tulip.grow_sec);
  expect(lands()[0].status).toBe('mature');
  const { rewards, exp_gained } = ask('land/harvest', { land_id: land.id });
  expect(rewards).toEqual([{ type: 'flower', flower_id: tulip.flower_id, count: tulip.yield_min }]);
  // The garden starts without experience, so the total equals the gain of this one harvest.
  expect(ask('profile/info').profile.exp).toBe(exp_gained);
  expect(ask('bag/list').flowers).toMatchObject([{ flower_id: tulip.flower_id, count: tulip.yield_min }]);
  expect(lands()[0].status).toBe('idle');
});

test('with a head start the first look finds a ripe flower, one that ripens soon, and room for more', () => {
  // Must be set before the first request, as it is the first look that fills the plots.
  server.headStart = true;
  const statuses = () => lands().map(({ status }: { status: string }) => status);
  expect(statuses().slice(0, 5)).toEqual(['mature', 'planted', 'idle', 'idle', 'locked']);
  // Enough for the second flower to ripen, so both planted plots are harvested and the four open
  // ones end up idle.
  wait(20);
  expect(harvestAll()).toHaveLength(2);
  expect(statuses().slice(0, 4)).toEqual(Array(4).fill('idle'));
});

test('a newcomer builds the fountain from the first harvest and can be paid out', () => {
  expect(ask('profile/info').newbie_giftbox).toBeUndefined();
  server.handle('POST', '/stand-in/newcomer', headers, '{}');
  expect(ask('profile/info').newbie_giftbox).toBeTruthy();
  ask('land/plant', { land_id: lands()[0].id, flower_id: 1001 });
  wait(20);
  // One tulip harvest gives 3 flowers. They pay for the whole building, which the empty bag at the
  // end confirms.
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
  // Four plots with 3 tulips each give 12, more than the 5 that are sold below.
  plantAll();
  wait(20);
  harvestAll();
  const coins = () => ask('profile/info').profile.flower_coins;
  let balance = coins();

  const sale = ask('bag/sell', withId({ flower_id: 1001, count: 5 }));
  balance += sale.gained_coins + sale.prosperity_bonus_coins;
  expect([sale.new_balance, coins()]).toEqual([balance, balance]);

  // The first item of the shop must be ware 101, the one bought on the next line.
  const { price_coins } = ask('shop/list').items[0];
  const bought = ask('shop/purchase', withId({ shop_item_id: 101, count: 2 }));
  balance -= 2 * price_coins;
  expect([bought.new_balance, coins()]).toEqual([balance, balance]);
  expect(ask('shop/list').items[0].today_purchased).toBe(2);
});

// Each row names a request that breaks one rule and the code expected for it. Where several rules
// are broken, the code shows which is checked first: six cards of ware 6 exceed both the daily
// limit of 5 and the 100 coins at hand, and 5212 is the answer for the limit.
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
  // The profile is compared before and after, so a refusal that had already changed coins, plots
  // or experience would show up.
  const before = ask('profile/info');
  expect(ask(path, body)).toBe(code);
  expect(ask('profile/info')).toEqual(before);
});

// Each direction gives ten percent: 20 seconds become 18, a sale of 5 tulips for 40 coins brings 4
// more, and 12 flowers needed become 11 after rounding. The measures are functions because they
// must run inside the test, against its own server.
test.each([
  [1, () => lands()[1].mature_at - lands()[1].planted_at, 20, 18],
  [2, () => ask('bag/sell', withId({ flower_id: 1001, count: 5 })).prosperity_bonus_coins, 0, 4],
  [3, () => ask('building/list').items[3].material_cost_items[0].final_count, 12, 11],
])('growth direction %i changes what it promises', (direction, measure, before, after) => {
  plantAll();
  wait(20);
  harvestAll();
  // Plants again before measuring, since direction 1 reads the times of a growing crop. The
  // harvested tulips remain in the bag for the sale and the building.
  plantAll();
  expect(measure()).toBe(before);
  ask('building/build', { category_id: 4, target_level: 1 });
  expect(ask('building/set_growth_direction', { direction })).toMatchObject({ bonus_percent: 10 });
  // Choosing the direction that is already set is refused.
  expect(ask('building/set_growth_direction', { direction })).toBe(5304);
  // A crop planted before the choice says nothing about the new growing time, so the plots are
  // harvested and planted once more.
  wait(20);
  harvestAll();
  plantAll();
  expect(measure()).toBe(after);
});

test('the main task moves on when its reward is taken, and says so', () => {
  const pushes: object[] = [];
  // Listening starts before planting, so the message about the finished task is among those
  // collected.
  server.listen(player.uid, (push) => pushes.push(push));
  plantAll();
  expect(pushes.filter((push) => 'current_task' in push).at(-1)).toMatchObject({
    current_task: { task_id: 1, status: 'finished' },
  });
  const coins = ask('profile/info').profile.flower_coins;
  const { rewards, updated_profile, next_task } = ask('task/claim_reward', { task_id: 1 });
  expect(updated_profile.flower_coins).toBe(coins + rewards[0].amount);
  expect(ask('task/current').current_task).toEqual(next_task);
  // The first task is behind the player now, so a second claim is refused and pays nothing.
  expect(ask('task/claim_reward', { task_id: 1 })).toBe(5401);
});

test('a member whose garden is far along is not stuck at a task for a seed when all seeds are theirs', () => {
  const veteran = people.find(({ gardenLevel }) => gardenLevel === 15)!;
  signIn(veteran);
  // Two claimed tasks make the third one current, which asks for a new seed. At level 15 all nine
  // seeds are owned, as the last needs level 12, so there is nothing left to synthesize and the
  // task must count as finished.
  gardenAt(server, veteran).tasksClaimed = 2;
  expect(ask('profile/info').unlocked_seeds).toHaveLength(9);
  expect(ask('task/current').current_task).toMatchObject({ name: '合成1种新花种', status: 'finished' });
});

test("a friend's ripe flowers can be plucked once, and the friend sees who came", () => {
  // Asks again on each call, so it shows the friend's entry before and after the plucking.
  const inFriends = () =>
    ask('steal/friends').friends.find((one: { user_id: number }) => one.user_id === friend.member_id);
  expect(inFriends()).toMatchObject({ garden_level: friend.gardenLevel, can_steal: true });
  const { lands } = ask('steal/enter', { host_user_id: friend.member_id });
  // Taken before plucking, because the expected amounts are what each plot still had to give.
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
  // The same friend is named by uid here and by member_id above. Both forms must lead to the same
  // garden, or the second visit would not be refused.
  expect(ask('steal/pluck', { host_user_id: friend.uid })).toBe(5512);

  // From here on the requests are the friend's, whose list must contain the player.
  signIn(friend);
  const visitors = ask('stealer_list').items.map((one: { stealer_user_id: number }) => one.stealer_user_id);
  expect(visitors).toContain(player.member_id);
});

test('what a day allows is allowed again after midnight in China, and no sooner', () => {
  // Enough coins that only the daily limit can refuse the second purchase; five cards cost 600.
  gardenAt(server, player).coins = 10_000;
  const buy = () => ask('shop/purchase', withId({ shop_item_id: 6, count: 5 }));
  const pluck = ({ member_id }: Person) => ask('steal/pluck', { host_user_id: member_id });
  // Friends' flowers are there from the first look on, and all ripe two minutes later.
  const letRipen = () => {
    // The answer is not needed: the request makes the friends' gardens exist, so that their
    // flowers can ripen during the wait.
    ask('steal/friends');
    wait(120);
  };
  letRipen();
  expect(buy().new_limits).toEqual({ today_purchased: 5, daily_limit: 5 });
  // Six friends use up the day's six visits. The friend at index 3 is among them, which the next
  // step relies on.
  expect(people.slice(1, 7).map((person) => pluck(person).daily_quota_left)).toEqual([5, 4, 3, 2, 1, 0]);

  // One second before midnight in China, which is eight hours ahead of UTC.
  now = Date.UTC(2026, 0, 5, 15, 59, 59);
  // Three different limits: the ware's daily limit, the day's number of visits for someone not yet
  // visited, and the friend already visited today.
  expect([buy(), pluck(people[7]!), pluck(friend)]).toEqual([5212, 5511, 5512]);
  wait(1);
  letRipen();
  expect([buy().purchased_count, pluck(friend).daily_quota_left]).toEqual([5, 5]);
});

/**
 * For routes outside the garden's path, which ask cannot reach. It gives the raw response.
 */
const post = (path: string, body: object) => server.handle('POST', path, headers, JSON.stringify(body));

test('with real times a flower keeps its share of the way, and a card takes off what it says', () => {
  const [{ id }] = lands();
  const secondsLeft = () => lands()[0].mature_at - now / 1000;
  ask('land/plant', { land_id: id, flower_id: 1001 });
  // Five of 20 seconds have passed, so three quarters remain. At the real pace the tulip takes
  // 1200 seconds, and three quarters of that are 900.
  wait(5);
  post('/stand-in/growth', { pace: 'real' });
  expect(secondsLeft()).toBe(900);
  // The card takes off 300 of the 900 seconds, and 2 of the 3 cards are left.
  expect(ask('bag/use_prop', { land_id: id, prop_id: 4 }).remaining_prop_count).toBe(2);
  expect(secondsLeft()).toBe(600);
  const [theirs] = ask('steal/enter', { host_user_id: friend.member_id }).lands;
  // The friend's garden changed pace as well: the quickest flower takes 20 seconds, which is 1200
  // at the real pace.
  expect(theirs.mature_at - theirs.planted_at).toBeGreaterThanOrEqual(1200);
  expect(theirs.land_id).not.toBe(id);
  post('/stand-in/growth', { pace: 'quick' });
  // The remaining 600 seconds shrink by the same factor of 60.
  expect(secondsLeft()).toBe(10);
});

test('a refusal that was asked for comes once', () => {
  post('/stand-in/refusal', { route: 'GET /live/v1/qz_garden/shop/list', code: 5205 });
  // The first request uses up the arranged refusal, and the second gets the normal answer with the
  // starting 100 coins.
  expect([ask('shop/list'), ask('shop/list').user_balance]).toEqual([5205, 100]);
});

/**
 * Two playmates are just enough for the first level. Fake timers must be in place before the
 * requests, so that the three seconds until the friends agree can be run through at once. The
 * check in between shows that asking alone unlocks nothing.
 */
const unlockButler = () => {
  vi.useFakeTimers();
  for (const { uid } of people.slice(1, 3)) post('/stand-in/playmate', { id: uid });
  expect(ask('butler/info')).toMatchObject({ unlocked: false, playmate_count: 0 });
  vi.runAllTimers();
  vi.useRealTimers();
};

test('playmates unlock the butler, who tends the garden of an absent owner within the quota', () => {
  unlockButler();
  const { quota_remain } = ask('butler/info');
  expect(quota_remain).toBeGreaterThan(0);

  ask('butler/start', {});
  // Far longer than the quota needs: the 20 second tulips are harvested and replanted in thought
  // until all 12 harvests are used, which also ends the hosting.
  wait(3600);
  const { pending_summary, ...info } = ask('butler/info');
  expect(pending_summary.host_times).toBe(quota_remain);
  expect(info).toMatchObject({ quota_remain: 0, hosting: false });

  const { exp } = ask('profile/info').profile;
  const claim = { request_id: 'c1' };
  const { granted_flowers, exp_total } = ask('butler/pending/confirm', claim);
  // The same request id gives the same answer, and the next line shows that the experience was
  // added just once.
  expect(ask('butler/pending/confirm', claim).exp_total).toBe(exp_total);
  expect(ask('profile/info').profile.exp).toBe(exp + exp_total);
  expect(ask('bag/list').flowers[0].count).toBe(granted_flowers[0].count);
  expect(ask('butler/pending')).toBe(5705);
});

test('a watching owner has ripe flowers harvested and replanted at once', () => {
  unlockButler();
  plantAll();
  ask('butler/start', {});
  // The tulips have been ripe for 10 seconds, less than the 60 after which the butler takes them
  // for an absent owner. That is why pending_summary is still null at the end.
  wait(30);
  const [land] = lands();
  // The second id belongs to no plot, and its 5107 must not keep the first from being harvested.
  const { items, quota_remain } = ask('land/butler_batch_harvest', { land_ids: [land.id, 1] });
  expect(items).toMatchObject([{ code: 0, harvested: { flower_id: 1001, count: 3 } }, { code: 5107 }]);
  expect(lands()[0]).toMatchObject({ status: 'planted', mature_at: items[0].planted.mature_at });
  expect(ask('butler/info')).toMatchObject({ quota_remain, pending_summary: null });
});

/** One look at the garden by a player who does whatever the screens offer. Gives what was new to them. */
function playTurn(): string[] {
  // Progress is collected here: new levels, rewards, plots and seeds. Sales, purchases and
  // planting happen each turn without counting, so they cannot hide a standstill.
  const news: string[] = [];
  const attempt = (path: string, body: object, what = path) => {
    // A number is a refusal code, so an attempt counts as news when the answer is anything else.
    if (typeof ask(path, body) !== 'number') news.push(what);
  };
  for (const { level_up } of harvestAll()) if (level_up) news.push(`level ${level_up.new_level}`);
  const task = ask('task/current').current_task;
  if (task) attempt('task/claim_reward', { task_id: task.task_id }, task.name);
  if (task?.jump_route === VISIT_ROUTE) {
    // The visit is made after the claim attempt, so its reward can be claimed at the next look.
    const { user_id } = ask('steal/friends').friends.find((one: Fields) => one.can_steal);
    ask('steal/pluck', { host_user_id: user_id });
  }

  // Sells all flowers first, so that the coins are there for the plot and the fragments that
  // follow.
  for (const { flower_id, count } of ask('bag/list').flowers) ask('bag/sell', withId({ flower_id, count }));
  // The first plot without an id is the next in turn. When all are open the index is -1 and the
  // request is refused.
  attempt('land/unlock', { land_index: lands().findIndex((land: Fields) => !land.id) });
  // Buys one fragment per look, for the first flower in the list that lacks only fragments. With
  // no such flower shopId is undefined and nothing is bought.
  const wish = ask('flower/showcase').items.find((item: Fields) => item.status === 'fragment_lacking');
  const shopId = { low: 101, mid: 102, high: 103 }[wish?.fragment_type as string];
  if (shopId) ask('shop/purchase', withId({ shop_item_id: shopId, count: 1 }));
  // Tries every seed and lets the server refuse those that are owned or out of reach.
  for (const { flower_id } of ask('flower/showcase').items) attempt('seed/synthesize', { flower_id });

  // Plants the seed gained last.
  plantAll(ask('profile/info').unlocked_seeds.at(-1));
  if (task?.description.includes('加速卡')) ask('bag/use_prop', { land_id: 501, prop_id: 4 });
  return news;
}

// The hour is game time: 240 looks at a pause of 15 seconds and 60 at a pause of 60.
test.each([15, 60])(
  'a first hour with a look every %i seconds never stalls, and has more to come',
  (pause) => {
    server.headStart = true;
    const news: string[] = [];
    let lastNews = now;
    for (const end = now + 3_600_000; now < end; wait(pause)) {
      const found = playTurn();
      news.push(...found);
      if (found.length > 0) lastNews = now;
      // Checked at every look, so a failure names the last piece of news before the standstill.
      expect((now - lastNews) / 60_000, `minutes since "${news.at(-1)}"`).toBeLessThan(10);
    }
    // Nine flowers less the tulip, whose seed is there from the start.
    expect(news.filter((what) => what === 'seed/synthesize')).toHaveLength(8);
    expect(ask('task/current').current_task.task_id).toBeGreaterThan(16);
  },
);
