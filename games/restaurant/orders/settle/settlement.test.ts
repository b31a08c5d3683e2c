/*
 * Plays the settlement in a running room, from the server's fields to what stands on the screen.
 * `settle` starts the room and opens the popup, `tap` presses a button of the front popup and lets
 * time pass, and the helpers above them read what is shown. The cases cover the amounts and
 * events, the sale and the delivery, and what happens when a result can't open or the viewer has
 * left.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { shownIn, textsIn } from '#engine/testing/shown';
import { App } from '#framework/core/App';
import { ok, slowly } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { GlyphNumber } from './GlyphNumber';
import { OrderDeliverResultPopup } from './OrderDeliverResultPopup';
import { OrderSettlePopup } from './OrderSettlePopup';
import { settleFinishedOrder } from './settleFinishedOrder';

let room: RoomFixture;
// Each test starts a room of its own, through `settle` or by hand, and it has to be gone before
// the next one.
afterEach(() => room.game.dispose());

/**
 * Null once no popup is open, which is how the tests see that one has closed.
 */
const front = () => App.instance.uiManager.getTopUI();
/**
 * Counts just what is visible, so a hidden `Lit` or `Tag` is left out although its node exists.
 */
const shown = (name: string) => shownIn(front()!.node).filter((node) => node.name === name);
const amount = () => shown('AmountDigits')[0]!.getComponent(GlyphNumber)!;

/**
 * The promise isn't awaited: the popup opens while the game is played on. After `play(2)` it also
 * takes taps, which it doesn't at first.
 */
async function settle(orderId: unknown, finish: Fields, answers: RoomFixture['answers'] = {}) {
  room = await startRoom(answers, { screens: { OrderSettlePopup, OrderDeliverResultPopup } });
  const refresh = vi.fn();
  void settleFinishedOrder(orderId, finish, refresh);
  await room.game.play(2);
  return refresh;
}

async function tap(name: string): Promise<void> {
  await room.tap(name, front()?.node);
  await room.game.play(2);
}

// Without a grade one heart is lit. The fraction of 123456.7 is dropped, and as its digits would
// be 340 wide, they shrink to the 290 that the prefab allows.
test.each([
  [{ final_amount: 0 }, '+0', 1, 1],
  [{ final_amount: 99_999, grade: 2 }, '+99999', 1, 2],
  [{ final_amount: 123_456.7, grade: 3 }, '+123456', 290 / 340, 3],
])('%j reads %s, and fits its place', async (finish, text, scale, hearts) => {
  await settle(88, finish);
  expect([amount().text, amount().node.scale, shown('Lit').length]).toEqual([text, scale, hearts]);
  expect(shown('EmptyTip')).toHaveLength(1);
});

test('events stand below each other with dividers between, and a tag only where there is one', async () => {
  const event_items = [
    { type: 'mute_discount', title: '闭麦打折', badge_text: '-20%', description: '顾客耐心下降' },
    { type: 'new', title: '<b>新事件</b>' },
  ];
  // The second event has neither badge nor description, so its row has one text. Its title keeps
  // the angle brackets, as it is shown as plain text and not read as markup.
  await settle(88, { event_items });
  expect(shown('OrderSettleEventRow').map(textsIn)).toEqual([
    ['闭麦打折', '-20%', '顾客耐心下降'],
    ['<b>新事件</b>'],
  ]);
  // Two rows need one divider, since none stands below the last.
  expect(['Tag', 'Divider', 'EmptyTip'].map((name) => shown(name).length)).toEqual([1, 1, 0]);
});

// Three rows fit the window and four don't. Dragging up by 200 reaches the end of the list, where
// the sign must go.
test.each([3, 4])('a list of %i events says whether it goes on below', async (count) => {
  await settle(88, { event_items: Array.from({ length: count }, () => ({ title: '有人来救场' })) });
  const list = shown('Details')[0]!;
  const { x, y } = list.toWorld();
  const goesOn = () => shown('MoreBelow').length === 1;
  const before = goesOn();
  await room.game.drag({ x, y }, { x, y: y + 200 });
  await room.game.play(1);
  expect([before, goesOn()]).toEqual([count > 3, false]);
});

// In the first two cases `settleFinishedOrder` sets no `onCta`, as the burst isn't pending or "0"
// is no order's id, so the button merely closes. In the third the sale is on offer but isn't
// taken.
test.each<[string, unknown, Fields, string]>([
  ['a burst that is no longer pending', 88, { seasoning_result: 1 }, 'BtnCta'],
  ['a recipe without an order', '0', { seasoning_result: 3 }, 'BtnCta'],
  ['a recipe that is closed', 88, { seasoning_result: 3 }, 'BtnClose'],
])('%s asks the server nothing', async (_, orderId, finish, button) => {
  const refresh = await settle(orderId, finish);
  // Forgets what was asked while the room started, so that just the tap counts.
  room.asked.length = 0;
  await tap(button);
  expect([room.asked, front(), refresh.mock.calls.length]).toEqual([[], null, 1]);
});

// "37.8" loses its fraction and -4 becomes 0. A multiplier of 0 counts as missing and reads as 3.
test.each([
  [{ extra_amount: '37.8', multiplier: 5 }, '+37', '订单金额x5'],
  [{ extra_amount: -4, multiplier: 0 }, '0', '订单金额x3'],
])('a sale answered with %j shows %s', async (answer, text, badge) => {
  // By the end `refresh` has run twice: once for the settlement, which closes after the sale, and
  // once for its result.
  const refresh = await settle(88, { seasoning_result: 3 }, { 'cooking/recipe_sell': ok(answer) });
  await tap('BtnCta');
  expect([amount().text, room.labels().BadgeLabel]).toEqual([text, badge]);
  await tap('BtnClose');
  expect([front(), refresh.mock.calls.length]).toEqual([null, 2]);
});

// Both popups ignore taps for a short while after they open. The room is started by hand here,
// because `settle` would play past that while.
test('a tap that was meant for the pot neither answers nor closes the settlement, nor the result of a sale', async () => {
  // The panel is 1244 high and ends 622 from the middle, so 790 hits the mask beside it.
  const tapBeside = () => room.game.tap(front()!.node.child('Mask'), 0, 790);
  room = await startRoom(
    { 'cooking/recipe_sell': ok({ extra_amount: 500 }) },
    { screens: { OrderSettlePopup, OrderDeliverResultPopup } },
  );
  void settleFinishedOrder(88, { seasoning_result: 3 }, () => {});
  await room.game.play(0.1);
  await tapBeside();
  await room.tap('BtnCta', front()?.node);
  await room.game.play(0.5);
  expect(front()).toBeInstanceOf(OrderSettlePopup);
  await room.tap('BtnCta', front()?.node);
  await room.game.play(0.5);
  await tapBeside();
  expect(front()).toBeInstanceOf(OrderDeliverResultPopup);
  await room.game.play(1);
  await tapBeside();
  await room.game.play(1);
  expect(front()).toBeNull();
});

// Both offers go through the same steps, so they share the tests. The answer comes slowly, which
// leaves time to act while it is on its way.
describe.each([
  ['sale', { seasoning_result: 3 }, 'cooking/recipe_sell'],
  ['delivery', { seasoning_result: 1, burst_pending: true }, 'cooking/burst_deliver'],
])('a %s', (_, finish, path) => {
  const answers = { [path]: slowly(ok({ extra_amount: 500 })) };
  const timesSent = () => room.asked.filter((asked) => asked.path === path).length;

  test('whose result fails to open still closes the settlement', async () => {
    const refresh = await settle(88, finish, answers);
    // Set after the settlement has opened, so that just the result's popup fails.
    vi.mocked(App.instance.uiManager.open).mockRejectedValue(new Error('no prefab'));
    await tap('BtnCta');
    // The request has succeeded, so the settlement closes and can't send it again. `refresh` runs
    // once, as the result never opened and has nothing to close.
    expect([timesSent(), front(), refresh.mock.calls.length]).toEqual([1, null, 1]);
  });

  test('that is answered after leaving opens no result', async () => {
    await settle(88, finish, answers);
    // Not the helper `tap`, which would play on until the answer had come.
    await room.tap('BtnCta');
    room.hostSays('qz_restaurant_leave_room');
    await room.game.play(2);
    expect([timesSent(), front()]).toEqual([1, null]);
  });
});
