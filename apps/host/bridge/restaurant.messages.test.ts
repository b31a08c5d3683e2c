/*
 * Sends the restaurant game's events to its host and checks the messages, sheets and server state
 * that follow. Each test starts in a joined room with a fresh `heard`; `press` works the host's
 * own buttons, and `standIn.call` asks the server directly. The clock is fake, so cooking and the
 * red packet move on as a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { people } from '#apps/host/server/people';
import { ROOM_IDS } from '#apps/host/server/room/roomIds';
import { offerStandIn } from '#apps/host/testing/offerStandIn';
import { type Fields, recordsOf } from '#framework/core/helpers/record';
import type { HostMessage } from './messages';

let standIn: ReturnType<typeof offerStandIn>;
let heard: HostMessage[];

const send = (type: string, data: Fields = {}) =>
  standIn.host.receive('GameEvent', JSON.stringify({ type, data }));
const dataOf = (name: string) =>
  heard.filter(({ type }) => type === `qz_restaurant_${name}`).map(({ data }) => data);
const press = (group: string, name: string) => standIn.host.actions[group]![name]!(standIn.host);

beforeEach(async () => {
  vi.useFakeTimers();
  standIn = offerStandIn('restaurant');
  heard = [];
  standIn.host.send = (message) => heard.push(message);
  await send('qz_restaurant_join_room');
});
afterEach(() => {
  standIn.end();
  vi.useRealTimers();
});

test('every button and switch of the kitchen is granted, in the order of the panel', async () => {
  const { actions, switches, sheets } = standIn.host;
  // What has to happen before a button can be granted, by the button's name; it is run just before
  // the press.
  const needs: Record<string, () => unknown> = {
    'helps in the rescue': () => press('My pot', 'needs a rescue'),
    'catches the bug': () => press("A relative's pot", 'gets a bug'),
    async 'takes my order over'() {
      const { data } = await standIn.call('/live/v1/qz_restaurant/cooking/panel');
      await standIn.call('/live/v1/qz_restaurant/orders/put_back', data);
      await vi.advanceTimersByTimeAsync(15_000);
    },
  };
  const { 'Somebody here': _, ...own } = actions;
  for (const [group, buttons] of Object.entries(own))
    for (const name of Object.keys(buttons)) {
      await needs[name]?.();
      // Group and name stand in the compared arrays so that a failure tells which button was
      // refused.
      expect([group, name, await press(group, name), sheets.lastToast]).toEqual([group, name, true, '']);
    }
  for (const choice of Object.values(switches).flatMap(Object.values))
    expect(await choice(standIn.host)).toBe(true);
  // The mic invitation arrives as `invite_arrive`, the rescue as a hub action.
  const [inviter] = dataOf('hub_action');
  expect([dataOf('invite_arrive'), inviter]).toMatchObject([[{}], { action: 'cook_station_if_cooking' }]);
});

test.each([
  ['/family/shop?room_id=1187', '金边盘', 'props_bag', 5],
  ['/varno/fishing/recommend', '撒一网', 'fish_bag', 90],
])('the page %s stocks the cook up', async (jump_route, label, bag, quantity) => {
  await send('PL_Navigate', { jump_route });
  await standIn.host.sheets.choose(label);
  const { data } = await standIn.call(`/live/v1/qz_restaurant/${bag}`);
  expect(recordsOf(data, 'list').map((item) => item.quantity)).toContain(quantity);
});

test('only the card of a seated rival in their own room offers a bug', async () => {
  const { room, sheets } = standIn.host;
  await send('qz_restaurant_open_member', { memberId: people[1]!.uid });
  // In the player's own room the card has no such button, so choosing it rejects.
  await expect(sheets.choose('放虫')).rejects.toThrow();
  await room.enter(ROOM_IDS.rivalRestaurant);
  await send('qz_restaurant_join_room');
  await send('qz_restaurant_open_member', { memberId: people[7]!.uid });
  await sheets.choose('放虫');
  expect(dataOf('put_bug')).toMatchObject([
    { targetMemberId: String(people[7]!.member_id), targetFamilyId: 1190 },
  ]);
});

test('the red packet fills in a minute, pays once, and fills again', async () => {
  const openAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    await send('qz_restaurant_open_red_packet');
    return standIn.host.sheets.shown?.text;
  };
  await openAfter(0);
  expect(await openAfter(30)).toContain('30 秒');
  // Progress grows by 6 a second: 30 seconds give 180, and the one second after the payment gives
  // the 6 expected below.
  expect(dataOf('red_packet_sync').at(-1)).toEqual({ action: 'running', progress: 180, totalSec: 60 });
  // The two openings run one after the other: the first completes the minute and is paid, and the
  // second comes a second later with 59 to go.
  expect([await openAfter(30), await openAfter(1)]).toEqual([
    expect.stringContaining('530'),
    expect.stringContaining('59 秒'),
  ]);
  expect(dataOf('red_packet_sync').at(-1)).toMatchObject({ progress: 6 });
});
