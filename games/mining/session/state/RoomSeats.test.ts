/*
 * Sends seat pushes and member changes through the state machine and checks what the mic model
 * then shows. The setup joins a room with the user on seat 2, a member with a full record on seat
 * 3 and an empty seat 4. From there the tests follow the seat list itself, the looks that members
 * keep across bare pushes, the readiness that a change of partner ends, and the relation between
 * the two players. The relation tests also depend on time, because its answers come from the
 * server and may arrive after the seats have changed.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ok, slowly } from '#framework/core/gameFixture';
import type { Fields } from '#framework/core/helpers/record';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { MiningPhase } from '#games/mining/session/model/MiningPhase';
import { area, type RoomFixture, snapshotOf, startRoom } from '#games/mining/session/sessionFixture';
import { MiningStateMachine } from './MiningStateMachine';

let room: RoomFixture;
let sm: MiningStateMachine;
const seat = (micNum: number) => room.mic.seatAt(micNum);
/**
 * Writes a seat as its number and its occupant, as in "2:7", or as its state if nobody sits there,
 * as in "4:empty".
 */
const seats = () =>
  room.mic.seats.map(({ micNum, state, memberId }) => `${micNum}:${memberId || state}`).join(' ');
const seatAll = (...mic_areas: unknown[]) => sm.applyMicChange({ mic_areas });

beforeEach(() => {
  room = startRoom();
  sm = new MiningStateMachine();
  const member_list = [{ id: 'u8', member_id: 8, nickname: '晚风', sex: 0, brand: { title: 'title.png' } }];
  // Member 8 is known in full from the member list, while the seat areas bring bare ids. Tests can
  // thus tell a remembered name from one that was just pushed.
  room.mining.applyJoinRoomSnapshot(
    snapshotOf({ member_list, mic_areas: [area(2, 7), area(3, 8), { mic_num: 4 }] }),
  );
  sm.onSnapshotApplied();
});

// The last two columns are the seats and the user's own seat, with -1 for none. A list of seats
// replaces the whole row, whereas a single member changes just the seats concerned. In the
// disordered list the hidden and unnumbered seats fall out, and the first usable entry for seat 2
// wins, so member 6 sits there and not 9. A list of guests' seats alone leaves the user's own seat
// at 2, but a list that shows seat 2 without them sets it to -1.
test.each<[string, Fields, string, number]>([
  ['another room’s seats', { room_id: 99, mic_areas: [area(2, 9)] }, '2:7 3:8 4:empty', 2],
  ['nothing usable', { mic_areas: [], member: { nickname: 'x' } }, '2:7 3:8 4:empty', 2],
  [
    'seats out of order, hidden, doubled and unnumbered',
    { mic_areas: [area(3, 7), area(2, 5, { sightless: true }), area(2, 6), area(2, 9), area(0, 4), null] },
    '2:6 3:7',
    3,
  ],
  [
    'seats inside wrappers',
    { data: { room: { mic_areas: [{ micNum: '2', member_id: '0', state: 2 }, area(3, 8)] } } },
    '2:locked 3:8',
    -1,
  ],
  ['only the guests’ seats', { payload: { mic_areas: [area(1, 5), area(4, 6)] } }, '1:5 4:6', 2],
  ['a member who leaves', { member: { id: 'u7', mic_state: 3 } }, '2:empty 3:8 4:empty', -1],
  ['a member who is off the mic', { member: { member_id: 8, isInMic: false } }, '2:7 3:empty 4:empty', 2],
  ['a member who moves', { data: { member: { id: 'u7', mic_num: 4 } } }, '2:empty 3:8 4:7', 4],
  ['a member who sits down', { member: { member_id: 9, mic_num: 5 } }, '2:7 3:8 4:empty 5:9', 2],
  ['a member without a seat', { member: { member_id: 9, nickname: 'x' } }, '2:7 3:8 4:empty', 2],
])('a push with %s', (_, push, expected, own) => {
  sm.applyMicChange(push);
  expect([seats(), room.mic.selfMicNum, room.mining.onMic]).toEqual([expected, own, own > 0]);
});

describe('profiles', () => {
  test('a member keeps their looks over bare pushes and moves, and the next on the seat inherits none', () => {
    // The color list has a stray space and an empty entry; one clean color, #f00, is expected from
    // it.
    const brand = { decorate: { url: 'frame.png' }, svga_name: 'a.svga', color_nick: [' #f00', ''] };
    const member = {
      id: 'u9',
      member_id: 9,
      nickname: '木子',
      avatar: { url: 'face.png' },
      is_meng_new: 1,
      brand,
    };
    const looks = {
      nickname: '木子',
      avatar: 'face.png',
      frameUrl: 'frame.png',
      nameColors: ['#f00'],
      isMengNew: 1,
    };
    sm.applyMicChange({ mic_areas: [area(3, 9)], member_list: [member] });
    expect(seat(3)).toMatchObject({ ...looks, encId: 'u9', svgaName: 'a.svga', titleUrl: '' });
    // Member 5 takes seat 3 with nothing but ids, so the looks of member 9 must vanish there. The
    // uid of digits alone isn't taken as an encId. Member 9 turns up on seat 4 just as bare, and
    // gets the looks back from what was remembered.
    seatAll(area(3, 5, { uid: '555' }), area(4, 9));
    expect(seat(3)).toMatchObject({ state: 'occupied', encId: undefined, nickname: undefined, avatar: '' });
    expect(seat(4)).toMatchObject(looks);
    // This push names the member by id alone, yet the seat must still show member id 9.
    sm.applyMicChange({ member: { id: 'u9', mic_num: 6 } });
    expect(seat(6)).toMatchObject({ ...looks, memberId: '9' });
  });

  // A member id of 0 means none. If it served as a key, A and B would share one profile and the
  // seat could show the wrong name.
  test('members without a member id are not taken for each other', () => {
    sm.applyMicChange({
      mic_areas: [{ mic_num: 4, uid: 'uB', member_id: 0 }],
      member_list: ['A', 'B'].map((name) => ({ id: `u${name}`, member_id: 0, nickname: name })),
    });
    expect(seat(4)).toMatchObject({ nickname: 'B', encId: 'uB' });
  });

  test('what a push said of a member outranks the record from the join', () => {
    expect(seat(3)).toMatchObject({ nickname: '晚风', sex: 0 });
    // The record inside the area says sex 1 where the join said 0, and has no nickname. After the
    // bare move to seat 4 the newer sex must hold, while the name is still filled in from the
    // join.
    seatAll(area(3, 8, { member: { id: 'u8', member_id: 8, sex: 1 } }));
    seatAll(area(4, 8));
    expect(seat(4)).toMatchObject({ nickname: '晚风', sex: 1 });
  });

  // A brand that leaves out the title keeps the old one, but an empty title or a null brand
  // removes it.
  test.each<[Fields, Fields]>([
    [{ nickname: '新名' }, { nickname: '新名', titleUrl: 'title.png' }],
    [{ brand: { pendant: 'p.png' } }, { pendantUrl: 'p.png', titleUrl: 'title.png' }],
    [{ brand: { title: '' } }, { nickname: '晚风', titleUrl: '' }],
    [{ brand: null }, { nickname: '晚风', titleUrl: '' }],
  ])('the change %j shows at once, and survives the next bare push', (change, looks) => {
    sm.applyMemberInfoChange({ room_id: 12, member: { id: 'u8', ...change } });
    expect(seat(3)).toMatchObject(looks);
    // A bare push builds the seat anew from what is remembered. A title that had been removed on
    // the seat alone would come back here.
    seatAll(area(3, 8));
    expect(seat(3)).toMatchObject(looks);
  });

  // The first push repeats a name that is already shown and names a member without a seat; the
  // second belongs to room 99. Neither may cause a redraw, and the unseated member isn't added to
  // the snapshot's list.
  test('a change that shows on no seat, or is another room’s, redraws nothing', () => {
    let redraws = 0;
    room.mic.on(MIC_EVENT, () => redraws++);
    sm.applyMemberInfoChange({
      member_list: [
        { id: 'u8', nickname: '晚风' },
        { id: 'u5', nickname: 'x' },
      ],
    });
    sm.applyMemberInfoChange({ room: { id: 99 }, member: { id: 'u8', nickname: 'x' } });
    expect(redraws).toBe(0);
    expect(room.mining.roomSnapshot?.member_list).toHaveLength(1);
  });

  test('the next room knows nobody', () => {
    // A member's looks can sit in the remembered profiles, in the join's snapshot and on the seat
    // itself, so all three holders are reset before the member sits down again.
    sm.resetRoomSession();
    room.mining.resetRoomSession();
    room.mic.reset();
    seatAll(area(3, 8));
    expect(seat(3)?.nickname).toBeUndefined();
  });
});

// A player's seat that changes hands ends the selection while the room is waiting or choosing, but
// not once digging has begun. Guests don't matter, and a list that leaves out the players' seats
// doesn't count as their leaving.
test.each<[MiningPhase, string, unknown[], boolean]>([
  [MiningPhase.Selecting, 'the partner is replaced', [area(2, 7), area(3, 9)], false],
  [MiningPhase.Ready, 'the partner leaves', [area(2, 7), { mic_num: 3 }], false],
  [MiningPhase.Selecting, 'a guest sits down', [area(2, 7), area(3, 8), area(4, 9)], true],
  [MiningPhase.Selecting, 'only guests are listed', [area(4, 9)], true],
  [MiningPhase.Digging, 'the partner is replaced', [area(2, 7), area(3, 9)], true],
])('being ready in "%s" when %s', (phase, _, areas, stays) => {
  sm.applyRoomState({ session_id: 'A', ready2: 1, ready3: 1, choice2: 1 });
  // Set after the state, because applying a state can move the phase by itself.
  room.mining.setPhase(phase);
  seatAll(...areas);
  const kept = { phase, selfReady: true, sessionId: 'A', choiceByMic: { 2: 1 } };
  const cleared = { phase: MiningPhase.Idle, selfReady: false, sessionId: '', selectionStage: 'idle' };
  expect(room.mining).toMatchObject(stays ? kept : cleared);
});

describe('the players’ relation', () => {
  // In these tests an intimacy_relation of 1 comes out as "cp", 2 as "friend" and 0 as "none".
  const bond = (intimacy_relation: number) =>
    ok({ relation_ship: { normal_ship: 3, intimacy_ship: { intimacy_relation, intimacy_level: 2 } } });
  // Seating members 7 and 8 in the setup has already asked for their relation. That request gets
  // time to finish, then the reset forgets the pair and the list is emptied, so the tests count
  // from zero.
  beforeEach(async () => {
    await room.game.play(0.1);
    sm.resetRoomSession();
    room.asked.length = 0;
  });

  // A level of 4.5 is cut to 4, a normal_ship of 2 turns an intimacy into "none", and so does an
  // unknown type. In the list, the entry for 8 and 9 is passed over, and the one from 8 to 7 fits
  // although the seats hold them the other way round.
  test.each<[Fields, Fields]>([
    [
      { relation: { intimacy_relation: '3', freeze_status: 1 } },
      { type: 'friend', level: 0, kind: 3, frozen: true },
    ],
    [{ relation: { is_couple: true, level: 4.5 } }, { type: 'cp', level: 4, kind: 1 }],
    [{ relation: { intimacy_relation: 1, normal_ship: 2 } }, { type: 'none', level: 0 }],
    [{ relation: { type: 'playmate' } }, { type: 'none', level: 0 }],
    [
      {
        relations: [
          { member_ids: [8, 9], type: 'cp' },
          { uid: 8, to_uid: 7, rel: 'Intimate' },
        ],
      },
      { type: 'friend', level: 0 },
    ],
  ])('in the push %j', (push, relation) => {
    sm.applyMicChange({ mic_areas: [area(2, 7), area(3, 8)], ...push });
    // Checked without letting time pass, so the relation can't come from a server's answer.
    expect(room.mic.relation).toEqual(relation);
  });

  test('is asked once for a pair, whichever seats the two take', async () => {
    room.answers.relation_all = bond(1);
    for (const [left, right] of [
      [7, 8],
      [8, 7],
    ] as const) {
      // The second round swaps the seats. The pair's key stays the same and the relation is known,
      // so nothing more is asked.
      seatAll(area(2, left), area(3, right));
      await room.game.play(0.1);
      expect(room.mic.relation.type).toBe('cp');
    }
    expect(room.asked.map(({ sent }) => sent)).toEqual([
      { is_need_state: '1', room_id: '12', one_id: 'u7', other_id: 'u8' },
    ]);
  });

  test.each<[string, () => void]>([
    ['a new partner', () => seatAll(area(2, 7), area(3, 9))],
    ['an empty seat', () => seatAll(area(2, 7))],
    ['a refresh', () => sm.refreshRelations()],
    ['a new room', () => sm.resetRoomSession()],
  ])('a slow answer is dropped after %s', async (_, change) => {
    // The first request gets the slow "cp" and a second one, if the change sends it, gets "none".
    // An empty seat or a reset sends none, and there the late answer must be refused all the same.
    room.answers.relation_all = [slowly(bond(1)), bond(0)];
    seatAll(area(2, 7), area(3, 8));
    await room.game.play(0.1);
    change();
    // With too short a wait the slow answer might not have come yet, and "none" would prove
    // nothing.
    await room.game.play(1);
    expect(room.mic.relation.type).toBe('none');
  });

  test('refreshes in one turn are one, and none outlives its room', async () => {
    room.answers.relation_all = bond(2);
    sm.refreshRelations();
    sm.refreshRelations();
    await room.game.play(0.1);
    sm.refreshRelations();
    // The reset comes before the queued refresh has had its turn, so that refresh does nothing.
    // The count stays at one request and one revision, and the mic model keeps "friend" because
    // this reset doesn't empty it.
    sm.resetRoomSession();
    await room.game.play(0.1);
    expect([room.asked.length, room.mic.relationRevision, room.mic.relation.type]).toEqual([1, 1, 'friend']);
  });
});
