/*
 * Opens the popup in a room with a made-up server and checks what the viewer sees and which
 * requests a tap sends. open sets up room and answers, tap presses a cell or button, and read and
 * seatsAsked turn the outcome into plain values to compare.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { findShown, textsIn } from '#engine/testing/shown';
import { Sprite } from '#engine/view/Sprite';
import { ok } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { AYOU, ME, roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { CookSeatPopup } from './CookSeatPopup';
import type { CookSeatPopupOptions } from './openCookSeatPopup';

/**
 * In the order of the grid's cells, as tap turns a kind into a cell index by its position here.
 */
const CELLS = ['pan', 'fry', 'boil', 'steam', 'roast', 'hang'];

let room: RoomFixture;
afterEach(() => room.game.dispose());

/**
 * By default another member sits on seat 4, the only steam stove, so steam is full in the cases
 * below.
 */
async function open(options: CookSeatPopupOptions, seats = roomWith({ 4: AYOU }), center: object = ok({})) {
  room = await startRoom({ 'center/home': center, mic_apply: ok({}), mic_jump: ok({}) }, { room: seats });
  return room.open(CookSeatPopup, options);
}

/** A cell by its kind, or a button by its words. */
async function tap(what: string): Promise<void> {
  // A button's words aren't in CELLS, so no cell is found for them and the shown nodes are
  // searched instead.
  await room.game.tap(room.cell('SeatGrid', CELLS.indexOf(what)) ?? findShown(room.game.root, what));
  await room.game.play(0.2);
}

const read = (name: string) => textsIn(room.game.root.find(name)!);
/**
 * One line for each seat request: path, cook type and seat number, with a dash where no cook type
 * was sent.
 */
const seatsAsked = () =>
  room.asked
    .filter(({ path }) => path.startsWith('mic_'))
    .map(({ path, sent }) => `${path} ${asRecord(sent).mic_cook_type ?? '-'} ${asRecord(sent).mic_num}`);

// The secondary button's text is read first. In the fourth case cook type 0 means a chat seat, so
// no stove matches; as a type was given, the center isn't asked and its order 8 goes unnoticed.
test.each<[CookSeatPopupOptions, Fields, string[]]>([
  [{}, {}, ['上麦闲聊', '去接单']],
  [{ onMic: true }, {}, ['下麦', '去接单']],
  [{}, { my_order: { order_id: 8, cook_type: 3 } }, ['上麦闲聊', '上麦烹饪']],
  [{ matchedCookType: 0 }, { my_order: { order_id: 8, cook_type: 3 } }, ['上麦闲聊', '去接单']],
  [{ hasOrder: true, onMic: true }, {}, ['切换为烹饪麦']],
  [{ hasOrder: true, onMic: true, onCookSeat: true }, {}, ['切换为烹饪麦']],
])('%j with the center %j offers %j', async (options, center, buttons) => {
  await open(options, undefined, ok(center));
  expect(read('FooterModes')).toEqual(buttons);
});

// A cell asks only if its kind matches and is free, but the cook button asks regardless. For the
// full steam stove no empty seat is found, so the request carries cook type 4 and seat 0.
test.each<[string, CookSeatPopupOptions, string, string[]]>([
  ["the order's stove", { matchedCookType: 1 }, 'fry', ['mic_apply 1 1']],
  [
    'the preselected stove, when the center knows no order',
    { hasOrder: true, selectedCookKind: 'boil' },
    'boil',
    ['mic_apply 3 3'],
  ],
  ['a chat seat', { matchedCookType: 1 }, 'hang', ['mic_apply 0 17']],
  ['a stove of another kind', { matchedCookType: 1 }, 'pan', []],
  ['a stove that is taken', { matchedCookKind: 'steam' }, 'steam', []],
  ['the cook button', { matchedCookKind: 'boil' }, '上麦烹饪', ['mic_apply 3 3']],
  ['the cook button, though the stove is taken', { matchedCookKind: 'steam' }, '上麦烹饪', ['mic_apply 4 0']],
])('a tap on %s', async (_, options, what, asked) => {
  // Each request must come with one onSeated call and a closing popup; a tap that asks for nothing
  // must leave the popup open.
  const onSeated = vi.fn();
  const popup = await open({ ...options, onSeated }, undefined, ok({ my_order: { order_id: 0 } }));
  await tap(what);
  expect([seatsAsked(), onSeated.mock.calls.length, popup.isClosing]).toEqual([
    asked,
    asked.length,
    asked.length > 0,
  ]);
});

// The viewer already sits on chat seat 17, so the request is a jump to stove 2 instead of an
// application.
test("a guest's cook button is grey, and still asks for the seat", async () => {
  await open({ matchedCookKind: 'pan', onMic: true, isOwnFamily: false }, roomWith({ 17: ME }));
  expect(findShown(room.game.root, 'BtnPrimary')?.getComponent(Sprite)?.grey).toBe(true);
  await tap('切换为烹饪麦');
  expect(seatsAsked()).toEqual(['mic_jump - 2']);
});

test('a locked kind tells how to unlock it, and the popup stays', async () => {
  const popup = await open({ seats: [{ id: 'a', kind: 'pan', remain: 0, locked: true }] });
  await tap('pan');
  expect([room.opened.map(([, data]) => data), popup.isClosing]).toEqual([[{ kind: 'mic_seat' }], false]);
});

// With seat 4 taken, four stoves are free, and with the viewer on 17 one chat seat is. A room
// without seats falls back on the usual numbers: 2 + 2 + 1 + 1 + 1 = 7 stoves and 4 chat seats.
test.each([
  [roomWith({ 4: AYOU, 17: ME }), '4', '1'],
  [roomWith({}, { mic_areas: [] }), '7', '4'],
])(
  'it counts the free seats, or the usual ones in a room without any (%#)',
  async (seats, stoves, chatSeats) => {
    await open({}, seats);
    expect([read('StatGame')[1], read('StatHang')[1]]).toEqual([stoves, chatSeats]);
  },
);

test('an invitation names the inviter, and leads to the orders', async () => {
  const popup = await open({ inviteFrom: { nick: '阿柚', relation: 'cp', sex: 0 } });
  expect(room.labels()).toMatchObject({ Nick: '阿柚', Subtitle: '邀请你上麦帮他加速' });
  await tap('去接单');
  expect([room.opened, popup.isClosing]).toEqual([[['OrderPopup', { isLeader: true }]], true]);
});
