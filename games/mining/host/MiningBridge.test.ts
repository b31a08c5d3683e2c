/*
 * Tests the bridge to the host in both directions: what the game sends out, and what host messages
 * leave behind in the models. Each test starts in a joined room with fixed seats, speaks as the
 * host through `hostSays`, and reads the result from the room fixture or the bridge. The parsers
 * of the double entry and the side entries are also called directly, where no room is needed.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import type { Fields } from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { area, type RoomFixture, snapshotOf, startRoom } from '#games/mining/session/sessionFixture';
import { MiningBridge } from './MiningBridge';
import { parseMiningDoubleEntry } from './MiningDoubleEntry';
import { mentorEntryForViewer, parseRoomEntries, roomEntriesVisible } from './MiningRoomEntries';

let room: RoomFixture;
beforeEach(async () => {
  room = startRoom();
  // Not awaited, since the join is answered only further down; waiting here would hold up the
  // answer itself.
  void MiningSessionService.instance.startAfterLaunch();
  const mic_areas = [
    area(1, 1),
    area(2, 7),
    area(3, 8),
    area(4, 4, { uid: '44' }),
    { mic_num: 5 },
    area(7, 9),
  ];
  await room.answerJoin(snapshotOf({ mic_areas }));
});

test('an input goes out only with a host, a route and bytes', () => {
  const bytes = Uint8Array.of(1, 2, 3);
  const send = MiningBridge.sendRealtimeInput;
  // In turn: a route of 0, an input without bytes, and a good one whose unreadable logic id goes
  // out as 0.
  expect([send('0', 1, bytes), send(42, 1, new Uint8Array()), send('42', 'x', bytes)]).toEqual([
    false,
    false,
    true,
  ]);
  expect(room.sent('qz_mining_realtime_input')).toEqual([{ routeGameId: 42, logicId: 0, payload: 'AQID' }]);
  // Without the stubbed globals no host is found, so the input that just passed is now refused.
  vi.unstubAllGlobals();
  expect(send(42, 1, bytes)).toBe(false);
});

test('a relation is offered only with another member on the seats 2 to 6', () => {
  // Seats 1 and 7 lie outside the range and seat 5 is empty. 2.5 passes the range check, but
  // nobody sits there.
  for (const micNum of [1, 2, 2.5, 3, 4, 5, 7]) MiningBridge.openMicRelation(micNum);
  expect(room.sent('PL_OpenMicRelation')).toEqual([{ micNum: 3, uid: 'u8', roomId: 12 }]);
});

// The fixture's screen is 1600 units high: 600 * 1600 / 2400 = 400 and 300 * 1600 / 800 = 600. The
// second case also comes in an envelope, with its height as text.
test.each<[unknown, number]>([
  [{ heightPx: 600, viewHeightPx: 2400 }, 400],
  [{ data: { height: '300', viewHeightPx: 800 } }, 600],
  [{ heightPx: 600, viewHeightPx: 0 }, 0],
])('the keyboard %j covers %i units', (message, inset) => {
  // Starts from 1, so that the case expecting 0 proves the inset was really set.
  room.layout.setKeyboardInset(1);
  hostSays('GC_KeyboardInset', message);
  expect(room.layout.keyboardInset).toBe(inset);
});

test('the top bar’s members reach the seats', () => {
  // The empty `data` beside an `id` must not pass for an envelope, or the title and members would
  // be lost.
  hostSays('qz_mining_room_top_sync', {
    id: 12,
    title: '矿',
    data: {},
    member_list: [{ id: 'u8', nickname: '晚风' }],
  });
  expect([room.mining.roomSnapshot?.title, room.mic.seatAt(3)?.nickname]).toEqual(['矿', '晚风']);
});

describe('the chat', () => {
  const line = (text: string) => ({ id: text, text });

  // Every case starts with the one message 'known'. A message that names no room is accepted, one
  // for room 99 is not, and moving the chat's source to room 99 empties the list.
  test.each<[string, Fields, string]>([
    ['GC_ChatUpsert', { ...line('new'), data: {} }, 'known new'],
    ['GC_ChatUpsert', { data: line('new') }, 'known new'],
    ['GC_ChatUpsert', { ...line('new'), room_id: 99 }, 'known'],
    ['GC_ChatHistory', { roomId: 12, messages: [line('old')] }, 'old known'],
    ['GC_ChatHistory', { room_id: 99, msgs: [line('old')] }, 'known'],
    ['GC_ChatBatch', { roomId: 99, msgs: [line('new')] }, 'known'],
    ['GC_ChatClear', { roomId: 99 }, 'known'],
    ['GC_ChatSource', {}, 'known'],
    ['GC_ChatSource', { roomId: 99 }, ''],
  ])('%s %j leaves "%s"', (type, message, expected) => {
    hostSays('GC_ChatUpsert', line('known'));
    hostSays(type, message);
    expect(
      dataCenter()
        .chat.messages.map(({ text }) => text)
        .join(' '),
    ).toBe(expected);
  });

  test('a notice of following has the relations asked anew', async () => {
    const { relationRevision } = room.mic;
    // Only the second message is a relation notice, and its capitals don't matter, so the revision
    // rises by exactly one.
    for (const metaType of ['text', 'FOLLOW']) {
      hostSays('GC_ChatUpsert', { ...line(metaType), roomId: 12, metaType });
      await room.game.settle();
    }
    expect(room.mic.relationRevision).toBe(relationRevision + 1);
  });
});

describe('the double entry', () => {
  const items = (...coins: unknown[]) =>
    coins.map((mining_coin, i) => ({ mining_coin, peer: { avatar: `${i}.png` } }));
  // The highest of these coins, 120, is the amount expected when the answer counts.
  const entry = { roomId: '12', kind: 'mining', items: items(50, 120, 80, 0) };

  // Refused in turn: an older request, a number given as text, another room, an error, nothing to
  // double, a damaged amount, and a kind that isn't mining.
  test.each<[Fields, string | undefined]>([
    [{}, '120'],
    [{ requestId: 1 }, undefined],
    [{ requestId: '2' }, undefined],
    [{ roomId: '13' }, undefined],
    [{ error: true }, undefined],
    [{ items: items(0, 0) }, undefined],
    [{ items: items(120, 'x') }, undefined],
    [{ kind: 'fishing', items: [{ fish_coin: 5 }] }, undefined],
  ])('after two requests, the answer with %j', (change, amount) => {
    MiningBridge.requestDoubleEntry();
    MiningBridge.requestDoubleEntry();
    hostSays('GC_RoomDoubleEntry', { ...entry, requestId: 2, ...change });
    expect(MiningBridge.doubleEntry?.amount).toBe(amount);
  });

  test('shows three partners, and tells one batch from another', () => {
    const first = parseMiningDoubleEntry(entry);
    // The partner with 0 coins still counts in the total of 4, but only the first three faces are
    // kept, so the last is number 2.
    expect([first?.total, first?.members.at(-1)]).toEqual([4, { avatarUrl: '2.png' }]);
    // One coin more in the third match is enough for a new key, though amount and total stay the
    // same.
    expect(parseMiningDoubleEntry({ ...entry, items: items(50, 120, 81, 0) })?.batchKey).not.toBe(
      first?.batchKey,
    );
  });

  test('an answer from before the room was left doesn’t count when it is entered again', async () => {
    MiningBridge.requestDoubleEntry();
    hostSays('qz_mining_leave_room', {});
    void MiningSessionService.instance.startAfterLaunch();
    await room.answerJoin();
    // This answers the request made before leaving, whose number must no longer be the current
    // one.
    hostSays('GC_RoomDoubleEntry', { ...entry, requestId: 1 });
    expect(MiningBridge.doubleEntry).toBeNull();
  });
});

describe('the side entries', () => {
  test('are read leniently, and only this room’s are kept', () => {
    // Only `true` itself makes the packet visible, so 1 leaves it hidden. The trailing currency
    // signs go, and 400 degrees are cut to 360.
    const redPacket = { visible: 1, amountText: '12.50 元 元', progress: 400 };
    const banners = [{ id: 1, image: 'a.png' }, { id: 2 }, null];
    hostSays('GC_RoomSideEntries', { data: { roomId: 12, redPacket, banners } });
    // Entries for another room must not replace those just kept.
    hostSays('GC_RoomSideEntries', { roomId: 13 });
    const entries = MiningBridge.roomEntries;
    expect(entries).toMatchObject({
      redPacket: { visible: false, action: 'hidden', amountText: '12.50', progress: 360 },
      banners: [{ id: '1', text: '' }],
    });
    // The banner alone makes the entries show, as the packet is hidden; stacking hides them all
    // the same.
    expect([roomEntriesVisible(true, false, entries), roomEntriesVisible(true, true, entries)]).toEqual([
      true,
      false,
    ]);
    expect(roomEntriesVisible(true, false, parseRoomEntries({ roomId: 12 }))).toBe(false);
  });

  // The first two are proper offers, each shown to the side that isn't the target. The others fail
  // in turn because the target is the teacher in a 'shoutu', student and teacher are the same, and
  // student 5 isn't on seat 3.
  test.each<[Fields, string[]]>([
    [{ kind: 'shoutu', targetId: '7' }, ['9']],
    [{ kind: 'baishi', targetId: '9' }, ['7']],
    [{ kind: 'shoutu', targetId: '9' }, []],
    [{ kind: 'shoutu', targetId: '9', studentId: '9' }, []],
    [{ kind: 'shoutu', targetId: '5', studentId: '5' }, []],
  ])('with 9 as host and 7 on seat 3, the mentor entry %j is shown to %j', (given, viewers) => {
    const mentor = parseRoomEntries({
      roomId: 12,
      mentor: { studentId: '7', teacherId: '9', ...given },
    })?.mentor;
    expect(['5', '7', '9'].filter((id) => mentorEntryForViewer(mentor, [id], ['7'], ['9']))).toEqual(viewers);
  });
});
