import { beforeEach, expect, test } from 'vitest';
import { App } from '#framework/core/App';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import { startGarden } from '#games/garden/data/samples/gardenFixture';
import { dataCenter } from '#games/garden/models';
import { resolveBuildEntryFocus, resolveBuildEntryRewardCents } from './buildEntry';
import { buildExchangeDataFromState, resolveDisplayStatus } from './buildingCards';
import { texts } from './buildingCards.texts';

beforeEach(async () => {
  startGarden({}, { texts });
  await App.instance.i18nManager.loadLanguage('zh');
});

const short = { material_cost_items: [{ count: 5, final_count: 4, owned_count: 3 }] };
const friends = (condition: GardenBuildingListItem['unlock_condition']) => ({
  unlock_level: 99,
  unlock_condition: { condition_type: 'close_friends_count', ...condition },
});

test.each<[string, GardenBuildingListItem, number]>([
  ["the server's word, whatever the materials", { display_status: 3 }, 3],
  ["the server's word for one that is owned", { display_status: 5, building_id: 1 }, 5],
  ['dull, which only the map shows', { display_status: 6, building_id: 1 }, 2],
  ['nothing told of an owned one', { display_status: 0, building_id: 1, unlock_level: 99 }, 2],
  ['a level not reached', { unlock_level: 4, ...short }, 4],
  ['a level just reached', { unlock_level: 3 }, 1],
  ['too few flowers', { unlock_level: 3, ...short }, 3],
  ['a discount down to nothing', { material_cost_items: [{ count: 5, final_count: 0 }] }, 1],
  ['an empty list of materials', { material_cost_items: [] }, 1],
  ['a relation that the server denies', friends({ is_met: false, current_value: 9 }), 4],
  ['a relation that is enough by number', friends({ current_value: 1, required_value: 0 }), 1],
  ['a relation that is too little by number', friends({ current_value: 1, required_value: 2 }), 4],
  ['a relation, but too few flowers', { ...friends({ is_met: true }), ...short }, 3],
  [
    'a relation building without a condition',
    { building_type: 2, unlock_level: 99, unlock_condition: {} },
    1,
  ],
])('%s', (_, item, status) => {
  expect(resolveDisplayStatus(item, 3)).toBe(status);
});

const cardOf = (item: GardenBuildingListItem, tab: 'permanent' | 'limited' = 'permanent') => {
  GardenContext[tab === 'limited' ? 'buildingLimitedListItems' : 'buildingListItems'] = [item];
  return buildExchangeDataFromState(tab).buildings[0];
};

test('a card shows what the catalogue holds', () => {
  const item: GardenBuildingListItem = {
    category_id: 4,
    level: 2,
    name: '花瓣喷泉',
    building_id: 8,
    display_status: 5,
    is_core_building: true,
    core_bonus_percent: 20,
    desc: '',
    description: 'unused',
    redpacket_amount: 66,
    related_members: [
      { id: '', avatar_url: 'x' },
      { id: 'a', avatar_url: 'a.png' },
    ],
  };
  expect(cardOf(item)).toMatchObject({
    id: 'fountain_lv2',
    name: '花瓣喷泉',
    status: 'displaying',
    displayStatusDesc: '已建造',
    bonusValue: 20,
    current: 1,
    description: '',
    imageResource: 'daduzaru/building/garden_building_fountain_lv2/spriteFrame',
    buildingType: 1,
    unlockCondition: null,
    relatedMembers: [{ memberId: 0, id: 'a', avatarUrl: 'a.png' }],
  });
  expect(cardOf(item, 'limited')?.buildingType).toBe(2);
});

test('a card of a category that this client does not know', () => {
  expect(cardOf({ category_id: 77, level: 1, display_status_desc: '敬请期待' })).toMatchObject({
    id: 'category_77_lv1',
    name: '品类77-档位1',
    displayStatusDesc: '敬请期待',
    relatedMembers: undefined,
  });
});

test.each<[GardenBuildingListItem, string]>([
  [{ category_id: 11, unlock_condition_desc: 'other words', building_id: 1 }, '解锁条件：组成CP关系'],
  [{ unlock_condition_desc: ' 先交朋友 ', ...friends({}) }, '先交朋友'],
  [{ unlock_condition_desc: ' ', ...friends({ required_value: 3 }) }, '拥有3个密友'],
  [friends({}), '拥有1个密友'],
  [{ unlock_condition: { condition_type: 'mentor_task_completed' } }, '完成出师任务'],
  [{ unlock_condition: { condition_type: 'weather' } }, ''],
  [{}, ''],
])('%j asks for "%s"', (item, words) => {
  expect(cardOf(item)?.unlockConditionDesc).toBe(words);
});

test("without a level in the catalogue the home data's counts", () => {
  const item = { category_id: 4, level: 1, unlock_level: 2 };
  expect(cardOf(item)?.displayStatus).toBe(4);
  const home = createMockGardenHomeData();
  home.level.level = 2;
  dataCenter().garden.updateFromServer(home);
  expect(cardOf(item)?.displayStatus).toBe(1);
  GardenContext.lastBuildingListUserLevel = 1;
  expect(cardOf(item)?.displayStatus).toBe(4);
});

test.each<[string, GardenBuildingListItem[], GardenBuildingListItem[], number, unknown]>([
  [
    'the largest red packet of the limited ones',
    [
      { category_id: 2, redpacket_amount: 188 },
      { category_id: 10, redpacket_amount: 300 },
      { category_id: 11, redpacket_amount: 300 },
    ],
    [{ category_id: 4, redpacket_amount: 500 }],
    300,
    { focusTab: 'limited', focusCategoryId: 10 },
  ],
  [
    'a limited one without a red packet',
    [{ category_id: 2 }],
    [{ category_id: 4, redpacket_amount: 100 }],
    100,
    { focusTab: 'limited', focusCategoryId: 2 },
  ],
  [
    'only what can be built',
    [{ category_id: 2, redpacket_amount: 300, display_status: 4 }],
    [{ category_id: 4 }],
    0,
    { focusTab: 'permanent', focusCategoryId: 4 },
  ],
  ['nothing', [], [{ category_id: 4, display_status: 2, redpacket_amount: 9 }], 0, null],
])('the way to the building list promises %s', (_, limited, permanent, cents, focus) => {
  expect(resolveBuildEntryRewardCents(limited, permanent)).toBe(cents);
  expect(resolveBuildEntryFocus(limited, permanent)).toEqual(focus);
});
