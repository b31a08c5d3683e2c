/*
 * Checks the hub and its order history, partly as plain functions from answers to texts, partly as
 * popups opened in a simulated room. There the answers are given by request path, and the tests
 * look at the labels shown, the requests sent and the messages told to the host. The paging test
 * relies on the order of its prepared answers, one for each request.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { ok, slowly } from '#framework/core/gameFixture';
import { asRecord } from '#framework/core/helpers/record';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { HubPopup } from './HubPopup';
import { HubUiFormat } from './HubUiFormat';
import { readHistoryOrder } from './history/HubHistoryOrder';
import { HubOrderHistoryPopup } from './history/HubOrderHistoryPopup';
import { hubFigures, topThreeAvatars } from './hubFigures';

let room: RoomFixture | undefined;
// Cleared as well as disposed of, so that a test which starts no room doesn't dispose of the
// former one again.
afterEach(() => {
  room?.game.dispose();
  room = undefined;
});

describe('the hub', () => {
  const unranked = { me: { rank: 0, today_finished_orders: 3 } };
  // The third row shows that an estimate of 0 falls through to the other field. In the fourth, the
  // ranking is absent, so the hint says 0 although the center reports 9 orders; in the fifth, the
  // center is absent but the ranking's threshold of 5 still counts.
  test.each([
    [unranked, {}, '(今日做3/15个订单上榜)'],
    [unranked, { self: { order_threshold: 20 } }, '(今日做3/20个订单上榜)'],
    [{ me: { rank: 4 } }, { self: { reward_estimate: 0 }, my_reward_estimate: 2500 }, '(奖金 2,500 银币)'],
    [{ me: { rank: 4, today_finished_orders: 9 } }, undefined, '(今日做0/15个订单上榜)'],
    [undefined, { self: { reward_estimate: 9, order_threshold: 5 } }, '(今日做0/5个订单上榜)'],
  ])('my bonus for %j and %j', (center, personalRanking, text) => {
    expect(hubFigures({ center, personalRanking }).TvMyBonus).toBe(text);
  });

  test('the first three go by rank, else by their place in the list', () => {
    // Listed out of order on purpose: places in the list alone would give "b" before "a".
    const list = [
      { rank: 2, avatar: 'b' },
      { rank: 1, avatar: 'a' },
    ];
    expect(topThreeAvatars({ list })).toEqual(['a', 'b', '']);
    expect(topThreeAvatars({ list: [{ avatar: 'x' }, { avatar: 'y' }] })).toEqual(['x', 'y', '']);
  });

  test('a failed center spoils no ranking, and only the badge cuts a long name', async () => {
    room = await startRoom({ rank: ok({ self: { reward_estimate: 12_000 } }) });
    // Eight characters, of which the badge keeps six. The emoji is two UTF-16 units but counts as
    // one, and must not be cut in half.
    await room.open(HubPopup, { familyName: '一二三四五😀七八' });
    expect(room.labels()).toMatchObject({
      TvBadgeName: '一二三四五😀...',
      TvFamilyName: '一二三四五😀七八',
      TvFamilyBonus: '12,000',
      TvFamilyOrders: '0 个',
      TvFamilyRank: '未上榜',
      TvMyFamilyRank: '(家族排名 0/0)',
    });
  });

  test('its web pages open in the host, only the rank center with a title bar', async () => {
    room = await startRoom();
    await room.open(HubPopup);
    for (const name of ['BtnRankCenter', 'BtnRankFamily', 'BtnRankPersonal', 'BtnRules'])
      await room.tap(name);
    const pages = '/webview/page/social/view/varno';
    expect(room.told('qz_restaurant_open_webview')).toEqual([
      { url: `${pages}/rank_center/index.html`, show_title_bar: true },
      { url: `${pages}/brasquel/rank/index.html?tab=1`, show_title_bar: false },
      { url: `${pages}/brasquel/rank/index.html?tab=2`, show_title_bar: false },
      { url: `${pages}/brasquel/rule/index.html`, show_title_bar: false },
    ]);
  });
});

describe('the history', () => {
  // Negative amounts are raised to 0, 9,999 is the last amount written in full, and 12345.6789 is
  // rounded to two decimals.
  test.each([
    [-3, '0元'],
    [9999, '9,999元'],
    [10_000, '1.00万元'],
    [123_456_789, '12345.68万元'],
  ])('%d reads %s', (amount, text) => expect(HubUiFormat.historyAmount(amount)).toBe(text));

  test('a day is the same in seconds and milliseconds', () => {
    // Months count from 0 in the constructor, so 8 is September. Noon on the local clock matches
    // the local day that the format reads.
    const time = new Date(2026, 8, 18, 12).getTime();
    expect([time, time / 1000, 0].map(HubUiFormat.historyDay)).toEqual(['9月18日', '9月18日', '']);
  });

  // The first badge in the list that fits by name or by number wins, so number 1 gives "burst"
  // although the name says "dark". The third row mixes three kinds of comma; the empty part
  // between two of them is dropped, and the fourth name is cut.
  test.each([
    [{ result_badge: 'dark', seasoning_result: 1 }, { badge: 'burst' }],
    [{ result_badge: 'PREMIUM', seasoning_result: 0 }, { badge: 'premium' }],
    [
      { seasoning_name: '黄油、 迷迭香,,芥末，胡椒' },
      { seasonings: ['黄油', '迷迭香', '芥末'], badge: undefined },
    ],
    [{ supreme_count: 1, rainbow_count: '1' }, { rareFishCount: 2 }],
  ])('%j', (row, order) => expect(readHistoryOrder(row)).toMatchObject(order));

  // The flag is of unknown type so that a test can send something other than a boolean.
  const page = (rows: number, has_more: unknown, more = {}) =>
    ok({ list: Array.from({ length: rows }, () => ({ fish_name: '鲈鱼', ...more })), has_more });
  // Page numbers are compared as strings, the form in which they are sent.
  const pagesAsked = () =>
    room!.asked.filter(({ path }) => path === 'center/history').map(({ sent }) => asRecord(sent).page);

  async function scrollToEnd(): Promise<void> {
    const scroll = room!.game.root.find('Scroll')!.ensure(ScrollView);
    // The stop at 200 lies outside the popup's margin of 80, while those at 60 and 0 both lie
    // inside it. The second of these finds a request under way and must not start another.
    for (const short of [200, 60, 0]) scroll.offset = scroll.maxOffset - short;
    await room!.game.play(1);
  }

  // Opening asks for page 1. The first scroll asks for page 2 and fails, which leaves the page
  // count as it was, so the second scroll asks for 2 again. That answer has 1 for has_more, and
  // since nothing but true means more, the third scroll asks for nothing.
  test('it asks for one page at a time, again for one that failed, and not past the last', async () => {
    const seasoned = { seasoning_name: '黄油', supreme_count: 1, seasoning_result: 2 };
    room = await startRoom({
      'center/history': [page(10, true, seasoned), { code: 9 }, slowly(page(10, 1))],
    });
    await room.open(HubOrderHistoryPopup);
    for (let i = 0; i < 3; i++) await scrollToEnd();
    expect(pagesAsked()).toEqual(['1', '2', '2']);
    expect(room.game.root.find('Scroll')!.ensure(ListView).count).toBe(20);
    // A row that is used again keeps nothing of the order before.
    expect(room.labels(room.cell('Scroll', 19))).toEqual({
      TvFishName: '鲈鱼',
      TvFishCount: '× 0',
      TvRevenue: '0元',
    });
  });

  test('a tap on the mask gives up on a slow first page', async () => {
    // This promise doesn't settle, so the popup stays in its wait for the first page until the
    // tap.
    room = await startRoom({ 'center/history': () => new Promise(() => {}) });
    const popup = await room.open(HubOrderHistoryPopup);
    await room.tap('Mask');
    await room.game.play(0.5);
    expect(popup.isValid).toBe(false);
  });

  // The demo rows are added with no further page to come, so scrolling to their end sends no
  // request either.
  test('the demo asks nothing', async () => {
    room = await startRoom();
    await room.open(HubOrderHistoryPopup, { useDemo: true });
    expect(room.labels(room.cell('Scroll', 0))).toMatchObject({ TvAux: '稀有鱼辅料×10', S2Name: '芥末' });
    await scrollToEnd();
    expect(pagesAsked()).toEqual([]);
  });
});
