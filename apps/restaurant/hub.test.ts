import { expect, test } from 'vitest';
import { stockOf } from '#apps/host/server/restaurant/Cook';
import { type Fish, fishes } from '#apps/host/server/restaurant/catalogue';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { textsIn } from '#engine/testing/shown';
import { EditBox } from '#engine/view/EditBox';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { grouped } from '#framework/core/helpers/format';
import { openMicAdminNoticeMock } from '#games/restaurant/mic/adminNotice/presentMicAdminNotice';
import { FishGridView } from '#games/restaurant/orders/fish/FishGridView';
import { openOrderSettlePopup } from '#games/restaurant/orders/settle/openSettlement';
import { cookOn, revenueOn, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

/** Hub, history, fish bag and red packet in the whole game, compared with the stand-in server. */

const playing = playEachTest(profile, { before: skipWelcome });

const topScreen = () => App.instance.uiManager.getTopUI()?.constructor.name;
const cellOf = (list: string, index: number) =>
  textsIn(playing.node(list).getComponent(ListView)!.cellAt(index)!);
const bagOnScreen = () => playing.node('FishGrid').getComponent(FishGridView)!.data;
const shownFish = () => bagOnScreen().map(({ name, stock }) => [name, stock]);
const heldFish = (wanted: (fish: Fish) => boolean = () => true) =>
  fishes
    .filter((fish) => wanted(fish) && stockOf(cookOn(playing), fish) > 0)
    .map((fish) => [fish.name, stockOf(cookOn(playing), fish)]);

/** Cooks an order and taps through its settlement; `meanwhile` runs before the first tap. */
async function settle(ending: string, meanwhile = () => {}) {
  const order = await startCooking(playing);
  await wish(playing, 'finish', { ending });
  await playing.game.play(2);
  meanwhile();
  for (let taps = 0; taps < 2 && inSight('BtnCta'); taps++) await playing.tap('BtnCta');
  expect(topScreen()).toBe('RestaurantShellUI');
  return order;
}

async function pressBack(): Promise<void> {
  playing.host.tell({ type: 'DaDuzaru_AndroidBack', data: {} });
  await playing.game.play(1);
}

test('hub and history equal what was settled, and the back key closes one after the other', async () => {
  await settle('premium');
  await settle('burst');
  await playing.tap('BtnHub');
  expect(playing.read('MyRankRow')).toEqual(['个人榜排名', '未上榜', '(今日做2/3个订单上榜)']);
  await pressBack();
  await settle('dark');

  await playing.tap('BtnHub');
  const { sales, revenue } = cookOn(playing);
  expect(revenue).toBeGreaterThan(0);
  expect(sales.reduce((sum, { amount }) => sum + amount, 0)).toBe(revenue);
  const labels = ['TvMyName', 'TvMyOrders', 'TvMyRevenue', 'TvFamilyRevenue'].flatMap((name) =>
    playing.read(name),
  );
  expect(labels).toEqual([
    playing.player.nickname,
    '3 个',
    `${grouped(revenue)} 元`,
    `${grouped(revenueOn(playing))} 元`,
  ]);
  expect(playing.read('MyRankRow').join('')).toMatch(/第 \d 名\(奖金 [\d,]+ 银币\)/);

  await playing.tap('我的订单历史');
  for (const [i, badge] of ['黑暗料理', '爆单', '极品配方'].entries()) {
    const { order, amount } = sales[i]!;
    expect(cellOf('Scroll', i)).toEqual(
      expect.arrayContaining([
        expect.stringContaining(order.fish.name),
        `× ${order.count}`,
        badge,
        `${grouped(amount)}元`,
      ]),
    );
  }
  await pressBack();
  expect(topScreen()).toBe('HubPopup');
  await pressBack();
  expect(topScreen()).toBe('RestaurantShellUI');
});

test.each<[string, () => unknown]>([
  ['OrderSettlePopup', openOrderSettlePopup],
  ['MicAdminNoticePopup', () => openMicAdminNoticeMock('kick', 4)],
])('the back key closes the hub, and not the %s that comes by itself just then', async (screen, comes) => {
  await playing.tap('BtnHub');
  comes();
  await pressBack();
  expect([topScreen(), App.instance.uiManager.isOpen('HubPopup')]).toEqual([screen, false]);
});

test.each([
  ['去烹饪', 'CookSeatPopup', false],
  ['订单', 'OrderPopup', false],
  ['鱼库', 'RestaurantShellUI', true],
])("the hub's shortcut %s leads to %s", async (shortcut, screen, showsBag) => {
  await playing.tap('BtnHub');
  await playing.tap(shortcut);
  expect([topScreen(), inSight('HubPopup'), inSight('FishGrid') !== null]).toEqual([screen, null, showsBag]);
});

test("the open bag shows an order's loss and that of its burst", async () => {
  await playing.tap('TabFish');
  let before = new Map<number, number>();
  const { fish } = await settle('burst', () => {
    before = new Map(cookOn(playing).bag);
    expect(shownFish()).toEqual(heldFish());
  });
  expect(shownFish()).toEqual(heldFish());
  const index = bagOnScreen().findIndex(({ name }) => name === fish.name);
  expect(cellOf('FishGrid', index)).toEqual([
    '普通',
    fish.name,
    `${fish.coin}`,
    `库存${before.get(fish.id)! - 10}`,
  ]);
});

test('the open bag shows that the fish of an order have run out', async () => {
  await playing.tap('TabFish');
  const { fish } = await startCooking(playing);
  await wish(playing, 'run_out');
  await playing.game.play(1);
  expect(heldFish(({ id }) => id === fish.id)).toEqual([]);
  expect(shownFish()).toEqual(heldFish());
});

test('the empty bag sends the player fishing, and shows the catch when they come back', async () => {
  await wish(playing, 'stock', { count: 0 });
  await playing.tap('TabFish');
  await playing.tap('去钓鱼');
  await playing.host.sheets.choose('撒一网');
  await playing.game.play(1);
  expect(heldFish()).not.toEqual([]);
  expect([inSight('鱼库暂时无鱼'), shownFish()]).toEqual([null, heldFish()]);
});

test('the bag filters, sorts and searches', async () => {
  await playing.tap('TabFish');
  await playing.tap('ChipSS');
  expect(shownFish()).toEqual(heldFish(({ rarity }) => rarity === 3));
  await playing.tap('ChipAll');

  await playing.tap('BtnSort');
  await playing.tap('鱼币从大到小');
  const prices = fishes.filter((fish) => stockOf(cookOn(playing), fish) > 0).map(({ coin }) => coin);
  expect(bagOnScreen().map(({ price }) => price)).toEqual(prices.sort((a, b) => b - a));

  await playing.tap('BtnSearch');
  playing.node('SearchEdit').getComponent(EditBox)!.type('三文');
  await playing.game.play(1);
  expect(bagOnScreen().map(({ name }) => name)).toEqual(['七彩三文鱼', '至尊三文鱼', '三文鱼']);
  await playing.tap(playing.node('SearchBar').child('BtnClose')!);
  expect(bagOnScreen()).toHaveLength(prices.length);
});

test('a settlement that opens over the search ends the typing', async () => {
  await startCooking(playing);
  await playing.tap('TabFish');
  await playing.tap('BtnSearch');
  const field = playing.node('SearchEdit').getComponent(EditBox)!;
  await playing.game.play(5);
  expect(field.isFocused).toBe(true);
  await wish(playing, 'finish', { ending: 'premium' });
  await playing.game.play(2);
  expect([topScreen(), field.isFocused]).toEqual(['OrderSettlePopup', false]);
});

test("the red packet follows the host's countdown, and a tap on the full ring pays", async () => {
  expect(inSight('RedPacketEntry')).toBeNull();
  await wish(playing, 'red_packet');
  await playing.game.play(15);
  expect(playing.read('RedPacketEntry')[0]).toMatch(/^00:4[456]$/);
  await playing.game.play(50);
  const { coins } = cookOn(playing);
  await playing.tap('RedPacketEntry');
  expect(cookOn(playing).coins).toBeGreaterThan(coins);
});
