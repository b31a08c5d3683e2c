import { expect, test } from 'vitest';
import { claimedOrders } from '#apps/host/server/restaurant/Restaurant';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { inSight } from '#apps/host/testing/inSight';
import { Network } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { findShown, shownIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { twoDigits } from '#framework/core/helpers/format';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { PlaqueRevenueView } from '#games/restaurant/map/PlaqueRevenueView';
import { dataCenter } from '#games/restaurant/models';
import {
  kitchenOf,
  orderOn,
  revenueOn,
  secondsLeftOn,
  skipWelcome,
  startCooking,
  wish,
} from './inTheKitchen';
import { profile } from './profile';

/** The shell in the whole game, compared with the stand-in server. */

const playing = playEachTest(profile, { before: skipWelcome });

/**
 * Undefined while there is no plaque view, which then fails a comparison with the server's
 * revenue.
 */
const plaque = () => PlaqueRevenueView.instance?.revenue;
/**
 * The stack counts the shell itself, so 0 means that nothing has been opened above it.
 */
const openScreens = () => App.instance.uiManager.getStackDepth() - 1;

/**
 * Sorted, because the order of the seat nodes carries no meaning; callers sort the names they
 * expect as well.
 */
const seatsWithTips = () =>
  shownIn(playing.node('MapMicLayer'))
    .filter((seat) => seat.name.startsWith('Mic_') && findShown(seat, 'MapMicEventTip'))
    .map(({ name }) => name)
    .sort();

/**
 * The cook button reads as caption, amount and clock. A clock of "02:05" gives 60 * 2 + 5 = 125
 * seconds, which may differ from the server's by one. A missing clock counts as 0 seconds, so it
 * passes only at the very end of an order.
 */
function expectFloatToAgree(): void {
  const [caption, amount, time = ''] = playing.read('BtnCook');
  const [minutes = 0, seconds = 0] = time.split(':').map(Number);
  // Without an order on the server the expected text becomes "undefined元", so the check fails
  // rather than passing unnoticed.
  expect([caption, amount]).toEqual(['烹饪中', `${orderOn(playing)?.amount}元`]);
  // Both round up, at different moments.
  expect(Math.abs(60 * minutes + seconds - secondsLeftOn(playing))).toBeLessThanOrEqual(1);
}

/**
 * Two seconds of play run beside the entry, so that the answers of the new room can arrive and be
 * drawn before the caller looks.
 */
async function enter(roomId: number): Promise<void> {
  await Promise.all([playing.host.room.enter(roomId), playing.game.play(2)]);
}

async function cookBesideRelative(): Promise<void> {
  await startCooking(playing);
  await wish(playing, 'cook', { who: 'relative' });
}

test('float and server agree while an order cooks, rises, waits on a chat seat and is settled', async () => {
  const { game } = playing;
  expect(playing.read('BtnCook')).toEqual(['上麦烹饪']);
  const order = await startCooking(playing);
  // The order is the server's live object and its amount rises below, so the stove and the first
  // amount are copied now.
  const [stove, firstAmount] = [order.stove?.number, order.amount];
  for (const seconds of [0.5, 7, 12]) {
    await game.play(seconds);
    expectFloatToAgree();
  }

  await wish(playing, 'event', { kind: 'rescue' });
  await wish(playing, 'help');
  expect(order.amount).toBeGreaterThan(firstAmount);
  // The server has already raised the amount while the button still shows the old one; it catches
  // up within the next 1.5 seconds.
  expect(playing.read('BtnCook')[1]).toBe(`${firstAmount}元`);
  await game.play(1.5);
  expectFloatToAgree();

  const jumpTo = (micNum: unknown) => RestaurantBridge.upMic({ micCookType: 0, micNum: Number(micNum) });
  await Promise.all([jumpTo(dataCenter().mic.firstEmptyMicNum('hang')), game.play(1)]);
  // Read after the move to the chat seat, so that it holds the seconds at which the clock stands
  // still. A minute of play must leave it unchanged.
  const waiting = secondsLeftOn(playing);
  await game.play(60);
  expect([playing.read('BtnCook'), secondsLeftOn(playing)]).toEqual([['切换麦位'], waiting]);
  await Promise.all([jumpTo(stove), game.play(3)]);
  expectFloatToAgree();

  // Plays three seconds past the end of the order; the settlement has to open without a tap.
  await game.play(secondsLeftOn(playing) + 3);
  expect(App.instance.uiManager.isOpen('OrderSettlePopup')).toBe(true);
  expect([playing.read('BtnCook'), openScreens(), plaque()]).toEqual([['切换麦位'], 1, revenueOn(playing)]);
});

test("three relatives' tips stand over their seats, and each finish raises the plaque and opens no settlement", async () => {
  const own = await startCooking(playing);
  const firstAmount = own.amount;
  for (const kind of ['flip', 'rescue', 'oil']) {
    await wish(playing, 'cook', { who: 'relative' });
    // Relatives from earlier rounds already have an event, so the order without one belongs to the
    // relative who has just begun.
    const { cook } = claimedOrders(kitchenOf(playing)).find((order) => order !== own && !order.event)!;
    await wish(playing, 'event', { who: cook.member_id, kind });
  }
  await playing.game.play(1);

  const theirs = claimedOrders(kitchenOf(playing)).filter((order) => order !== own);
  expect(theirs).toHaveLength(3);
  // One relative finishes in each round, so `slice(i)` leaves those still cooking: three tips are
  // expected at first, then two, then one.
  for (const [i, { cook }] of theirs.entries()) {
    const stoves = theirs.slice(i).map(({ stove }) => `Mic_${twoDigits(stove!.number)}`);
    expect(seatsWithTips()).toEqual(stoves.sort());
    const before = revenueOn(playing);
    await wish(playing, 'finish', { who: cook.member_id });
    // The server's revenue rises at once, but the plaque keeps the old sum until the money has
    // reached it; 1.5 seconds later both are equal.
    expect(revenueOn(playing)).toBeGreaterThan(before);
    expect(plaque()).toBe(before);
    await playing.game.play(1.5);
    expect([plaque(), openScreens()]).toEqual([revenueOn(playing), 0]);
    expectFloatToAgree();
  }
  expect([seatsWithTips(), own.amount]).toEqual([[], firstAmount]);
});

test('a finish that is pushed twice is settled once', async () => {
  await startCooking(playing);
  await playing.tap('BtnCook');
  // Every push is delivered twice, at once and with a delay of 6. The ten seconds of play at the
  // end give the second copy time to arrive, and a settlement opened by it would still be counted
  // there.
  new PushLine(playing.host).delaysOf = () => [0, 6];
  await wish(playing, 'finish', { ending: 'premium' });
  await playing.game.play(2);
  // The settlement takes two taps on a button of the same name, first for the sale and then for
  // its result.
  for (const _ of ['sale', 'its result']) await playing.tap('BtnCta', 1.5);
  await playing.game.play(10);
  expect([openScreens(), plaque(), playing.read('BtnCook')]).toEqual([0, revenueOn(playing), ['切换麦位']]);
});

test('who enters while their fish have run out sees the pause, also if the stoves answer before the center', async () => {
  await wish(playing, 'run_out');
  // Holds back the answer of the center, so that the stoves' answer comes first; the pause must
  // not depend on that order.
  new Network().plan('/center/home', { back: 1 });
  await enter(ROOM_IDS.restaurant);
  expect(playing.read('BtnCook')).toContain('暂停中');
});

test('a join that is answered after leaving shows nothing of the room', async () => {
  await cookBesideRelative();
  await wish(playing, 'event', { who: 'relative', kind: 'rescue' });
  // The join is answered only after the room has been left. The 15 seconds of play that follow let
  // the answer arrive, so that the empty result is not merely an early look.
  playing.host.manners.qz_restaurant_join_room = 'late';
  await playing.host.room.enter();
  await playing.game.play(0.5);
  await playing.host.room.leave();
  await playing.game.play(15);
  // A seat shows its member's nickname, so any of these names on the map layer would be a leftover
  // of the room.
  const faces = kitchenOf(playing).room.members.map(({ person }) => person.nickname);
  expect(playing.read('MapMicLayer').filter((text) => faces.includes(text))).toEqual([]);
  expect([dataCenter().restaurant.roomSnapshot, seatsWithTips(), openScreens()]).toEqual([null, [], 0]);
});

test('when the fish run out the float pauses, and the order can be put back from the popup', async () => {
  await startCooking(playing);
  await playing.tap('BtnCook');
  expect(currentCookStation()?.consoleView.hasActiveOrder).toBe(true);
  await wish(playing, 'run_out');
  await playing.game.play(1);
  expect(playing.read('BtnCook')).toContain('暂停中');
  await playing.tap('BtnPutBack');
  await playing.tap('BtnConfirm');
  expect([orderOn(playing), playing.toasts.at(-1)]).toEqual([undefined, '已放回，等待接力']);
  // The one open screen is the station, which stays open but no longer has an order.
  expect([openScreens(), currentCookStation()?.consoleView.hasActiveOrder]).toEqual([1, false]);
  expect([inSight('StatusBadge'), dataCenter().cookEvent.stockEmptyOrderId]).toEqual([null, '']);
});

test('a change of room leaves nothing behind, not even money that was in the air', async () => {
  const shown = () => ['RoomTopBar', 'SheetHeader', 'InputBar'].map((name) => playing.read(name));
  // Kept from before anything happens, to be compared with the same three bars after the return.
  const atHome = shown();
  await cookBesideRelative();
  await wish(playing, 'event', { kind: 'rescue' });
  await playing.tap('TabFish');
  await playing.tap('BtnOrder');
  await wish(playing, 'help');
  // No time passes between this finish and the change of room, so the money is still on its way to
  // the plaque when the room goes.
  await wish(playing, 'finish', { who: 'relative' });
  // Taken after the finish, so it includes the money in the air; the plaque must show this sum
  // after the return.
  const homeRevenue = revenueOn(playing);

  await enter(ROOM_IDS.rivalRestaurant);
  const { layout, cookEvent, cookSeatRoom } = dataCenter();
  expect(revenueOn(playing)).not.toBe(homeRevenue);
  expect([plaque(), openScreens()]).toEqual([revenueOn(playing), 0]);
  expect(playing.read('RoomTopBar')).toContain(kitchenOf(playing).family.name);
  expect([playing.read('FloatActions'), playing.read('SheetHeader')]).toEqual([['上麦'], ['回我的家族']]);
  expect([layout.layoutMode, layout.contentTab, inSight('InputField'), inSight('BtnMic')]).toEqual([
    'mini',
    'family',
    null,
    null,
  ]);
  // The relative's tip and the orders on the seats belong to the home kitchen and must not be
  // carried into the rival's.
  expect([cookEvent.tips, cookSeatRoom.seats.filter(({ orderId }) => orderId)]).toEqual([[], []]);

  await playing.tap('BtnCook');
  expect(playing.read('BtnCook')).toEqual(['闲聊中']);
  await playing.tap('TabFamily', 3);
  expect([shown(), layout.layoutMode, plaque()]).toEqual([atHome, 'half', homeRevenue]);
});
