/*
 * Checks how room records become mic seats, how seats are searched and summed up, and how speaking
 * marks come and go. The first tests call the static functions with plain records and need no
 * model. The later ones share a `model` that is built anew for each test under fake timers, with
 * seats for 'a' and 'b', while `changes` counts the speaking events.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MIC_EVENT, MIC_SPEAK_EVENT, MicModel } from '#games/restaurant/mic/MicModel';
import { isMemberInMic } from '#games/restaurant/mic/MicState';

const seatsOf = (...mic_areas: unknown[]) => MicModel.projectSeats({ mic_areas });

test('lists the visible seats in order', () => {
  const seats = seatsOf({ mic_num: 3 }, { mic_num: 1 }, { mic_num: 2, sightless: true });
  expect(seats.map((seat) => seat.id)).toEqual(['mic-1', 'mic-3']);
  expect(MicModel.projectSeats(null)).toEqual([]);
  // An entry that is no record still makes a seat; without a number it takes its index, 0, for the
  // id.
  expect(seatsOf(null)).toMatchObject([{ id: 'mic-0', micNum: undefined, kind: 'hang', locked: false }]);
});

test('shows who sits there', () => {
  const member = {
    zb_uid: 'enc7',
    member_id: 70,
    nickname: '',
    game_nickname: 'Mia',
    avatar: 'a.png',
    mic_state: 2,
  };
  // Spaces around the area's uid are trimmed before it is matched with the member's `zb_uid`. The
  // empty `nickname` gives way to `game_nickname`, and a `state` of 2 locks the seat without
  // level-locking it.
  const room = {
    mic_areas: [{ mic_num: 1, uid: ' enc7 ', state: 2, mic_cook_type: '2' }],
    member_list: [
      null,
      { id: 1 },
      { ...member, state_info: { avatar_frame: { decorate: 'HTTPS://f/1.png' } } },
    ],
  };
  expect(MicModel.projectSeats(room)).toEqual([
    {
      id: 'mic-1',
      micNum: 1,
      kind: 'pan',
      micCookType: 2,
      uid: 'enc7',
      memberId: '70',
      name: 'Mia',
      avatarUrl: 'a.png',
      frameUrl: 'HTTPS://f/1.png',
      micState: 2,
      locked: true,
      levelLocked: false,
      speaking: false,
    },
  ]);
});

// The area's own ids stand in for the missing member. An unknown cook type keeps its number, 9,
// but has no kind.
test('keeps a seat whose member the room does not list', () => {
  expect(seatsOf({ mic_num: 1, uid: 'x', member_id: 5, level_locked: true, mic_cook_type: 9 })).toMatchObject(
    [
      {
        uid: 'x',
        memberId: '5',
        name: '',
        avatarUrl: null,
        micState: undefined,
        locked: true,
        kind: null,
        micCookType: 9,
      },
    ],
  );
});

test('an id of 0 is nobody, not everyone who lacks that id', () => {
  const room = {
    member_list: [
      { id: 1, zb_uid: 0 },
      { id: 2, uid: 'b', zb_uid: 0 },
    ],
  };
  // The 0 is dropped from the ids looked for, so it can't match the first member's `zb_uid` of 0
  // ahead of 'b'.
  expect(MicModel.findMember(room, 'b', 0)).toMatchObject({ id: 2 });
  expect(MicModel.findMember(room, '', '0')).toBeNull();
  expect(MicModel.findMember({}, 'b')).toBeNull();
  expect(seatsOf({ mic_num: 1, uid: 0 })).toMatchObject([{ uid: undefined }]);
});

// Candidates are tried in the order member_id, area id, zb_uid, and digits win: 12 beats 'abc'.
// With '0' discarded no digits are left, so 'abc' stands.
test.each([
  [{ member_id: 'abc' }, 12, '12'],
  [{ member_id: 'abc' }, '0', 'abc'],
  [{ zb_uid: '9' }, 'abc', '9'],
  [null, undefined, ''],
])('of %j and %j the member id is %j', (member, areaMemberId, id) => {
  expect(MicModel.resolveMemberId(member, areaMemberId)).toBe(id);
});

test.each([
  [{ decorate: '//f/1.png' }, null],
  [{ decorate: ' http://f/1.png ' }, 'http://f/1.png'],
  [{ getDecorate: () => 'http://f/2.png' }, 'http://f/2.png'],
  [{ getDecorate: 'http://f/2.png' }, null],
  [null, null],
])('the frame %j has the picture %j', (frame, url) => {
  expect(MicModel.resolveFrameUrl(frame)).toBe(url);
});

test('sums up what is free for each way of cooking', () => {
  const fry = { mic_cook_type: 1 };
  const roast = { mic_cook_type: 5 };
  const seats = seatsOf(
    fry,
    { mic_num: 4, ...fry, state: 2 },
    { mic_num: 5, ...fry },
    { mic_num: 6, ...fry },
    { mic_num: 7, ...roast, uid: 'x' },
  );
  // Fry has four seats, one of them locked, so three remain; the first has no number, and 5 is
  // offered instead. Roast has an unlocked but taken seat, hence 0 free yet not locked.
  const summaries = MicModel.aggregateSeats(seats);
  expect(summaries.map(({ kind, remain, locked, micNum }) => [kind, remain, locked, micNum])).toEqual([
    ['pan', 0, true, undefined],
    ['fry', 3, false, 5],
    ['boil', 0, true, undefined],
    ['steam', 0, true, undefined],
    ['roast', 0, false, undefined],
    ['hang', 0, true, undefined],
  ]);
  expect(MicModel.firstEmptyMicNumIn(seats, 'fry')).toBe(5);
  expect(MicModel.firstEmptyMicNumIn(seats, 'roast')).toBeNull();
  expect(MicModel.aggregateSeats(seatsOf({ mic_num: 1, mic_cook_type: 9 }))).toEqual([]);
});

test('finds the own seat by either id in either field', () => {
  const seats = seatsOf({ mic_num: 1 }, { mic_num: 2, uid: 'enc7', member_id: 70 });
  expect(MicModel.findSelfSeatIn(seats, '', '70')?.micNum).toBe(2);
  expect(MicModel.findSelfSeatIn(seats, 'enc7', '')?.micNum).toBe(2);
  expect(MicModel.findSelfSeatIn(seats, '', '')).toBeNull();
});

test('a member with a closed microphone is still on a seat', () => {
  expect([1, '2', 3, undefined].map(isMemberInMic)).toEqual([true, true, false, false]);
});

let model: MicModel;
/**
 * Reads `model.seats` anew on each call, since a rebuild replaces the array.
 */
const speaking = () => model.seats.map((seat) => seat.speaking);
const changes = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  changes.mockReset();
  model = new MicModel();
  model.rebuildFromRoom({
    mic_areas: [
      { mic_num: 1, uid: 'a', member_id: 10 },
      { mic_num: 2, uid: 'b' },
    ],
  });
  model.on(MIC_SPEAK_EVENT, changes);
});
afterEach(() => {
  vi.useRealTimers();
});

test('a member speaks until the reports have stopped for 900 ms', () => {
  model.applyRtcSpeak(10);
  expect(speaking()).toEqual([true, false]);
  // The report at 500 ms restarts the 900 ms timer, so speaking ends at 1400 ms, not 900. It
  // announces nothing, as the mark was already set.
  vi.advanceTimersByTime(500);
  model.applyRtcSpeak('10');
  vi.advanceTimersByTime(899);
  expect(speaking()).toEqual([true, false]);
  expect(changes).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  expect(speaking()).toEqual([false, false]);
  expect(changes).toHaveBeenCalledTimes(2);
});

test('speaker 0 is the viewer, once known', () => {
  // A blank id is dropped silently; the one warning comes from '0' while no hint is set.
  model.applyRtcSpeak(' ');
  model.applyRtcSpeak('0');
  expect(console.warn).toHaveBeenCalledOnce();
  expect(changes).not.toHaveBeenCalled();
  model.setSelfMemberIdHint(10);
  model.applyRtcSpeak(0);
  expect(speaking()).toEqual([true, false]);
});

test('speakers stay marked when the seats change, and are forgotten with the room', () => {
  model.applyRtcSpeak('b');
  // New seats start out silent and are marked again from the running timers, which is how 'b'
  // keeps speaking on another seat.
  model.rebuildFromRoom({ mic_areas: [{ mic_num: 1, uid: 'b' }] });
  expect(speaking()).toEqual([true]);
  const updated = vi.fn();
  model.on(MIC_EVENT, updated);
  model.reset();
  expect(model.seats).toEqual([]);
  expect(updated).toHaveBeenCalledOnce();
  expect(vi.getTimerCount()).toBe(0);
  model.rebuildFromRoom({ mic_areas: [{ mic_num: 1, uid: 'b' }] });
  expect(speaking()).toEqual([false]);
});

test('takes ready seats too, and answers from them', () => {
  const updated = vi.fn();
  model.on(MIC_EVENT, updated);
  model.setSeats(seatsOf({ mic_num: 3, mic_cook_type: 2 }));
  // Only an array replaces the seats, so 'none' sends no event and two updates are counted at the
  // end.
  model.updateFromServer({ seats: 'none' });
  expect(model.firstEmptyMicNum('pan')).toBe(3);
  model.updateFromServer({ seats: seatsOf({ mic_num: 4, mic_cook_type: 2, uid: 'a' }) });
  expect(model.findSelfSeat('a', '')?.micNum).toBe(4);
  expect(model.aggregateByCookType()[0]).toMatchObject({ kind: 'pan', remain: 0, locked: false });
  expect(updated).toHaveBeenCalledTimes(2);
});
