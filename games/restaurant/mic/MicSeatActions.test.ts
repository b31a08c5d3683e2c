import { afterEach, expect, it } from 'vitest';
import { RoomStay } from '#framework/room/RoomStay';
import { dataCenter } from '#games/restaurant/models';
import { AYOU, cookingSeat, DOUDOU, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { handleMicSeatTap } from './MicSeatActions';

let room: RoomFixture;
afterEach(() => room.game.dispose());

const ok = (data: unknown = {}) => ({ code: 0, data });
const FRIED = { 'center/home': ok({ my_order: { order_id: 88, cook_type: 1 } }) };
const SEATING = { mic_apply: ok(), mic_jump: ok() };

const press = (micNum: number) => handleMicSeatTap(dataCenter().mic.seats.find((s) => s.micNum === micNum)!);

async function tap(micNum: number): Promise<void> {
  press(micNum);
  await room.game.play(0.1);
}

it.each([
  [
    'whom only the server knows to cook',
    2,
    { 'cooking/room_seats': ok({ seats: [cookingSeat(2, AYOU, 88)] }) },
    2,
  ],
  ['who cooks on another stove', 2, { 'cooking/room_seats': ok({ seats: [cookingSeat(3, AYOU, 88)] }) }, 3],
  [
    'who is me, by my panel',
    1,
    { 'cooking/panel': ok({ order_id: 88, cook_type: 1, state: 2, pot_qty: 1 }) },
    1,
  ],
])('opens the station of a cook %s', async (_, tapped, answers, micNum) => {
  room = await startRoom(answers, { room: roomWith({ 1: ME, 2: AYOU }) });
  await tap(tapped);
  const { uid, member_id } = tapped === 1 ? ME : AYOU;
  const data = { hasOrder: true, orderId: '88', targetMemberId: member_id, targetUid: uid, micNum };
  expect(room.opened).toEqual([['CookStationPopup', data]]);
});

it.each([
  ['on a chat seat, whose order waits on a stove', 17, ok({ seats: [cookingSeat(3, AYOU, 88)] })],
  ['on a stove, when the server fails', 2, { code: 500 }],
])('opens the profile of a member %s', async (_, micNum, seats) => {
  room = await startRoom({ 'cooking/room_seats': seats }, { room: roomWith({ [micNum]: AYOU }) });
  await tap(micNum);
  expect(room.told('qz_restaurant_open_member')).toEqual([{ memberId: AYOU.uid, nickname: '阿柚' }]);
  expect(room.opened).toEqual([]);
});

it.each([
  [{}, '当前无订单，落座闲聊区'],
  [{ 17: AYOU, 18: DOUDOU }, '当前无订单，认领订单后落座'],
])('offers the orders at a free stove to one who has none', async (seated, toast) => {
  room = await startRoom({ ...SEATING, 'center/home': ok() }, { room: roomWith(seated) });
  await tap(1);
  expect(room.toasts).toEqual([toast]);
  expect(room.opened).toEqual([['OrderPopup', { isLeader: true }]]);
  expect(room.told('qz_restaurant_up_mic')).toEqual([]);
});

it('points to the right kind of stove', async () => {
  room = await startRoom({ ...SEATING, ...FRIED }, { room: roomWith({ 17: ME }) });
  await tap(2);
  expect(room.toasts).toEqual(['你的订单需要去炸麦位完成']);
  const data = { onMic: true, onCookSeat: false, matchedCookType: 1, selectedCookKind: 'fry' };
  expect(room.opened).toEqual([['CookSeatPopup', expect.objectContaining(data)]]);
  expect(room.told('qz_restaurant_up_mic')).toEqual([]);
});

it('leads an order that waits where its cook still sits to its own kind of stove', async () => {
  const STEAMED = { 'center/home': ok({ my_order: { order_id: 88, cook_type: 4 } }) };
  room = await startRoom({ ...SEATING, ...STEAMED }, { room: roomWith({ 1: ME }) });
  room.push('cook_seat_sync', { seat: cookingSeat(1, ME, 88, { cook_state: 'paused' }) });
  await tap(4);
  expect(room.told('qz_restaurant_up_mic')).toMatchObject([{ micNum: 4, micCookType: 4 }]);
});

it('tells nobody whose order waits that they have none, though the server fails', async () => {
  room = await startRoom({ ...SEATING, 'center/home': { code: 500 } }, { room: roomWith({ 1: ME }) });
  room.push('cook_seat_sync', { seat: cookingSeat(1, ME, 88, { cook_state: 'paused' }) });
  await tap(4);
  expect(room.toasts.join()).not.toContain('当前无订单');
});

it.each([
  [1, 1],
  [18, 0],
])('asks once for seat %i at a double tap', async (micNum, micCookType) => {
  room = await startRoom({ ...SEATING, ...FRIED });
  press(micNum);
  await tap(micNum);
  expect(room.told('qz_restaurant_up_mic')).toMatchObject([{ micNum, micCookType }]);
});

it('takes no seat in the next room when the answer comes late', async () => {
  room = await startRoom({ ...SEATING, ...FRIED });
  press(1);
  RoomStay.change();
  await room.game.play(0.1);
  expect(room.told('qz_restaurant_up_mic')).toEqual([]);
  await tap(1);
  expect(room.told('qz_restaurant_up_mic')).toHaveLength(1);
});
