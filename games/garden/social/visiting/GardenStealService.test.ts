import { beforeEach, expect, test, vi } from 'vitest';
import { slowly } from '#framework/core/gameFixture';
import { GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { type GardenFixture, ok, startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { GardenStealDataMapper } from './GardenStealDataMapper';
import {
  applyPluckResultToPlots,
  getVisitorStealDisabledReasonKey,
  hasVisitorStealablePlots,
} from './GardenStealPlotUtil';
import { GardenStealService } from './GardenStealService';

let garden: GardenFixture;
const enterVisitorMode = vi.fn();
beforeEach(() => {
  garden = startGarden();
  dataCenter().gardenSceneMode.enterVisitorMode = enterVisitorMode.mockReset();
});

const host_profile = { user_id: 9, level: 4, exp: 30 };
const guest = (info = {}) => GardenStealDataMapper.toGuestHomeData({ host_profile, ...info });

test("maps a friend's garden to sixteen plots, none of them for sale", () => {
  const lands: object[] = [
    { index: 0, status: 'mature', land_id: 501, flower_id: 1003, mature_at: 90, remaining_harvest: 2 },
    { index: 0, status: 'locked' },
    { index: 1, status: 'resting', land_id: 0, flower_id: 0 },
    { index: 2, status: 'locked', unlock_level: 3 },
    { index: 16, status: 'mature' },
  ];
  const { plots } = guest({ lands }).homeData;
  expect(plots).toHaveLength(16);
  expect(plots.slice(0, 4)).toEqual([
    expect.objectContaining({
      status: 'canHarvest',
      cropId: '501',
      flowerId: 1003,
      cropName: '花朵1003',
      matureAt: 90,
      remainingHarvest: 2,
    }),
    { index: 1, unlocked: true, status: 'purchased', level: 1, remainingHarvest: 0 },
    { index: 2, unlocked: false, status: 'locked', level: 1, unlockLevel: '3', remainingHarvest: 0 },
    { index: 3, unlocked: false, status: 'locked', level: 1 },
  ]);
});

test.each([
  [undefined, undefined, 100],
  [0, 40, 40],
  [200, 200, 201],
])('from %j to %j the next level begins at %d', (current_level_exp, next_level_exp, expected) => {
  const { level } = guest({ host_profile: { ...host_profile, current_level_exp, next_level_exp } }).homeData;
  expect(level.nextLevelExp).toBe(expected);
});

test('names a garden after its owner, known or not', () => {
  expect(guest()).toMatchObject({
    hostNickname: 'TA',
    hostMemberInfoId: '',
    homeData: { user: { userId: '9', avatar: '', nickname: 'TA的花园' }, resource: { flowerCoin: 0 } },
  });
  const user_info = { user_id: 10, id: 'm10', nickname: '阿柚', avatar: 'a.png' };
  expect(guest({ user_info })).toMatchObject({
    hostMemberInfoId: 'm10',
    homeData: { user: { userId: '10', avatar: 'a.png', nickname: '阿柚的花园' } },
  });
});

const ripe = (remainingHarvest?: number) => ({
  index: 1,
  unlocked: true,
  level: 1,
  status: GardenPlotStatus.CanHarvest,
  remainingHarvest,
});

test.each([
  [[ripe(2)], null, null, true, 'no_flower'],
  [[ripe(2)], 1, true, true, 'no_flower'],
  [[ripe(2)], 0, null, false, 'quota'],
  [[ripe(2)], 0, false, false, 'already_stolen'],
  [[ripe(0), ripe()], null, null, false, 'already_stolen'],
  [[{ ...ripe(2), status: GardenPlotStatus.Planted }], null, null, false, 'no_flower'],
  [[], null, null, false, 'no_flower'],
])('of %j with quota %j and leave %j: %j', (plots, quota, hostCanSteal, can, reason) => {
  expect(hasVisitorStealablePlots(plots, quota, hostCanSteal)).toBe(can);
  expect(getVisitorStealDisabledReasonKey(plots, quota, hostCanSteal)).toBe(
    `garden_steal_disabled_${reason}`,
  );
});

test('plucked plots have nothing left for this visitor', () => {
  const plots = [ripe(2), { ...ripe(3), index: 2 }];
  applyPluckResultToPlots(plots, [{ index: 2, landId: 502, flowerId: 1, amount: 3 }]);
  expect(plots.map((plot) => plot.remainingHarvest)).toEqual([2, 0]);
});

test('friends that were plucked today carry no sign', async () => {
  const friend = { user_id: 9, garden_level: 4, can_steal: true, today_already_stolen: false };
  garden.answers['steal/friends'] = ok({
    friends: [
      { ...friend, relation: { intimacy_relation: 2 }, wealth_info: { wealth_lv: 3, wealth_class: 1 } },
      { ...friend, today_already_stolen: true },
    ],
  });
  expect(await GardenStealService.fetchFriends()).toMatchObject([
    { hostUserId: 9, intimacyRelation: 2, wealthLevel: 3, wealthClass: 1, showStealIcon: true },
    { intimacyRelation: 0, wealthLevel: 4, wealthClass: 4, showStealIcon: false },
  ]);
});

test('a list of friends that was on its way during a pluck knows of it', async () => {
  const friends = [
    { user_id: 9, can_steal: true },
    { user_id: 10, can_steal: true },
  ];
  garden.answers['steal/friends'] = slowly(ok({ friends }));
  garden.answers['steal/pluck'] = ok({});
  const list = GardenStealService.fetchFriends();
  await GardenStealService.pluck(9);
  await garden.game.play(1);
  expect(await list).toMatchObject([
    { canSteal: false, todayAlreadyStolen: true, showStealIcon: false },
    { canSteal: true, todayAlreadyStolen: false, showStealIcon: true },
  ]);
});

test('the mailbox tells who took what', async () => {
  const stolen_summary = [
    { flower_name: '玫瑰', amount: 2 },
    { flower_name: '百合', amount: 1 },
  ];
  garden.answers.stealer_list = [
    ok({ items: [{ stealer_user_id: 9, stolen_summary }, {}] }),
    ok({}),
    { code: 5520 },
  ];
  expect(await GardenStealService.fetchStealerList()).toMatchObject([
    { hostUserId: 9, summaryText: '玫瑰×2、百合×1', showStealIcon: false },
    { summaryText: '' },
  ]);
  expect(await GardenStealService.fetchStealerList()).toEqual([]);
  expect(await GardenStealService.fetchStealerList()).toBeNull();
  expect(garden.toasts).toEqual(['信箱加载失败，请重试']);
});

test.each([
  [2, undefined, true],
  [2, false, false],
  [0, undefined, null],
  [0, true, null],
])(
  'with %d flowers left and the hint %j, plucking is known as %j',
  async (remaining_harvest, hint, known) => {
    const lands = [{ index: 0, status: 'mature', remaining_harvest }];
    garden.answers['steal/enter'] = ok({ host_profile, lands });
    expect(await GardenStealService.enterGuest(9, hint)).toBe(true);
    expect(enterVisitorMode).toHaveBeenCalledWith(
      expect.objectContaining({ mainTask: null }),
      { userId: '9', memberInfoId: '', avatar: '', gardenName: 'TA的花园', level: 4 },
      false,
      known,
      false,
    );
  },
);

test.each([
  [{ code: 5501 }, '非好友不可访问'],
  [ok({ lands: [] }), '进入好友花园失败'],
])('when a garden cannot be entered (%j), the scene stays', async (answer, toast) => {
  garden.answers['steal/enter'] = answer;
  expect(await GardenStealService.enterGuest(9)).toBe(false);
  expect(enterVisitorMode).not.toHaveBeenCalled();
  expect(garden.toasts).toEqual([toast]);
});

test('a popup closes before the visit it starts', async () => {
  garden.answers['steal/enter'] = ok({ host_profile });
  const close = vi.fn(() => expect(garden.asked).toEqual([]));
  GardenStealService.enterGuestFromPopup(0, close);
  expect(close).not.toHaveBeenCalled();
  GardenStealService.enterGuestFromPopup(9, close);
  expect(close).toHaveBeenCalledOnce();
  await garden.game.settle();
  expect(enterVisitorMode.mock.calls[0]?.at(-1)).toBe(true);
});

test('every pluck is reported to the host, even an empty one', async () => {
  const item = { land_id: 501, index: 0, flower_id: 1003, amount: 2 };
  garden.answers['steal/pluck'] = [
    ok({ plucked_items: [item, item], time_stolen: 1, daily_quota_left: 4 }),
    ok({ plucked_items: null, daily_quota_left: 3 }),
    { code: 5511 },
  ];
  expect(await GardenStealService.pluck(9)).toMatchObject({ totalAmount: 4, dailyQuotaLeft: 4 });
  expect(await GardenStealService.pluck(9)).toMatchObject({ totalAmount: 0, pluckedItems: [] });
  expect(await GardenStealService.pluck(9)).toBeNull();
  const event = { event: 'qz_garden_steal_pluck_done', host_user_id: 9 };
  expect(garden.toHost.map(({ data }) => data)).toEqual([
    { ...event, items_count: 2, total_amount: 4 },
    { ...event, items_count: 0, total_amount: 0 },
  ]);
});
