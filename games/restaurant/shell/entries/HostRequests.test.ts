import { afterEach, expect, test } from 'vitest';
import { App } from '#framework/core/App';
import { ok } from '#framework/core/gameFixture';
import { UILayer } from '#framework/ui/UILayer';
import { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import { currentCookStation, openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { CookSeatPopup } from '#games/restaurant/cook/seatPopup/CookSeatPopup';
import { OrderPopup } from '#games/restaurant/orders/board/OrderPopup';
import { OrderSettlePopup } from '#games/restaurant/orders/settle/OrderSettlePopup';
import { ClearCrisisSuccessPopup } from '#games/restaurant/rivals/crisis/ClearCrisisSuccessPopup';
import { type ShellFixture, startShell } from '#games/restaurant/shell/shellFixture';
import { AYOU, cookingSeat, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';

let room: ShellFixture;
afterEach(() => room.game.dispose());

/** The viewer cooks order 88, and a relative order 99. */
async function startCooking(): Promise<void> {
  const order = { order_id: 88, cook_type: 2, state: 2, remain_seconds: 90 };
  const answers = {
    'center/home': ok({ my_order: order }),
    'cooking/panel': ok(order),
    'cooking/room_seats': ok({ seats: [cookingSeat(2, ME, 88), cookingSeat(3, AYOU, 99)] }),
  };
  const screens = { CookStationPopup, OrderPopup, OrderSettlePopup };
  room = await startShell(answers, { room: roomWith({ 2: ME, 3: AYOU }), screens });
  await room.game.play(1);
}

async function lead(action: string, targetMemberId?: string): Promise<void> {
  if (action === 'invite') room.hostSays('qz_restaurant_invite_arrive');
  else room.hostSays('qz_restaurant_hub_action', { action, targetMemberId });
  await room.game.play(1);
}

/** What hides the room. The station stands in it. */
const popups = () => App.instance.uiManager.getLayerRoot(UILayer.Popup).children.map(({ name }) => name);

test.each<[action: string, target?: string]>([
  ['cook'],
  ['invite'],
  ['cook_station_if_cooking', AYOU.member_id],
  ['fish'],
])(
  'where "%s" leads, popups make way, but neither a result on show nor an open station',
  async (action, target) => {
    await startCooking();
    const station = await openCookStationPopup({ hasOrder: true });
    await room.open(OrderPopup);
    room.push('order_finished', { order_id: 77, finish_popup: { final_amount: 1 } });
    await room.open(ClearCrisisSuccessPopup);
    expect(popups()).toEqual(['OrderPopup', 'OrderSettlePopup', 'ClearCrisisSuccessPopup']);
    await lead(action, target);
    expect(popups()).toEqual(['OrderSettlePopup', 'ClearCrisisSuccessPopup']);
    expect(currentCookStation()).toBe(station);
  },
);

test('who is led to the seats again sees them, and not the board that has opened over them', async () => {
  room = await startShell({ 'center/home': ok({}) }, { screens: { CookSeatPopup, OrderPopup } });
  for (const action of ['cook', 'order', 'cook']) await lead(action);
  expect(popups()).toEqual(['CookSeatPopup']);
});

test.each([
  { way: 'to the board itself', action: 'order' },
  { way: 'to a member who has stopped cooking', action: 'cook_station_if_cooking', target: '9' },
  { way: 'to the fish bag, which a guest doesn’t have,', action: 'fish', isGuest: true },
])('on the way $way an open board stays', async ({ action, target, isGuest = false }) => {
  await startCooking();
  room.shell.room?.setOwnFamily(!isGuest);
  const board = await room.open(OrderPopup);
  await lead(action, target);
  expect([popups(), board.isClosing]).toEqual([['OrderPopup'], false]);
});
