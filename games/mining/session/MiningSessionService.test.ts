/*
 * Plays the host and the server against the mining session service and checks what it joins, shows
 * and reports. There are two modes: plain, where the service joins on launch or on a bare
 * re-enter, and the room protocol, where the host's messages carry room, epoch and attempt. Tests
 * drive the service with `reenter`, `leave`, `control` and `push`, answer its joins by hand, and
 * move time forward themselves. The results are read from `events`, `joins()`, `reports()` and the
 * models.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { hostSays } from '#framework/bridge/hostFixture';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { ok, slowly } from '#framework/core/gameFixture';
import { asRecord, type Fields } from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningSessionService } from './MiningSessionService';
import { area, control, push, type RoomFixture, snapshotOf, startRoom } from './sessionFixture';

let room: RoomFixture;
let session: MiningSessionService;
/** The session's events, without their prefix. */
let events: string[];

/**
 * The selection id names its source: "of 12" can come only from this answer, while snapshots and
 * pushes in the tests use ids such as "s1" or "x".
 */
const stateOf = (room_id: unknown) => ok({ qz_mining: { room_id, phase: 2, selection_id: `of ${room_id}` } });
const joins = () => room.sent('qz_join_room').length;
/**
 * Joins the report's values in the order of its fields, so "12 5 1 true" reads as room, epoch,
 * attempt and success.
 */
const reports = () => room.sent('PL_MiningRoomReady').map((report) => Object.values(report).join(' '));
/**
 * The parts stay text, so that odd forms such as "0005" or "x1" reach the service as written. A
 * part that is left out becomes undefined, as the attempt does in `leave('12 5')`.
 */
const idsOf = (ids: string) => {
  const [roomId, roomEpoch, attemptId] = ids.split(' ');
  return { roomId, roomEpoch, attemptId };
};
/** As "12 5 1": room, epoch and attempt. */
const reenter = (ids: string) => control('qz_mining_reenter_room', idsOf(ids));
const leave = (ids: string) => control('qz_mining_leave_room', idsOf(ids));

// By default the server answers for whichever room it is asked about. The service must listen to
// the host before a test sends messages, and the event log starts empty each time. Events without
// data are logged by name alone; those of visibility carry their value.
beforeEach(() => {
  room = startRoom({ room_state: (sent) => stateOf(asRecord(sent).room_id) });
  session = MiningSessionService.instance;
  session.ensureNativeRoomEventsBound();
  events = [];
  for (const name of ['refreshed', 'reset', 'recovering', 'visibility'])
    GFM.EventMgr.on(`qz_mining_session_${name}`, (data) =>
      events.push(data === null ? name : `visible ${data}`),
    );
});

// Here nothing has named an epoch yet, and the session starts its own joins.
describe('in plain mode', () => {
  test.each([
    [12, 's1'],
    [99, ''],
  ])(
    'the one join takes the state in its snapshot if that is of room 12, here %i',
    async (room_id, selectionId) => {
      // Not awaited, so that the second call overlaps it and gets code 1. Once the join is
      // answered, a third call returns the very result of the first, and still one join has been
      // sent. Member 7 is the player, hence the seat number 3.
      const first = session.startAfterLaunch();
      expect(await session.startAfterLaunch()).toMatchObject({ code: 1, msg: 'already started' });
      const qz_mining_state = { room_id, phase: 2, selection_id: 's1' };
      await room.answerJoin(snapshotOf({ mic_areas: [area(3, 7)] }, { qz_mining_state }));
      expect(await session.startAfterLaunch()).toBe(await first);
      expect([joins(), room.mic.selfMicNum, room.mining.selectionId]).toEqual([1, 3, selectionId]);
      expect(events).toEqual(['visible true', 'refreshed']);
      expect(room.sent('PL_RoomSideEntries')).toEqual([{ roomId: '12' }]);
    },
  );

  test('a join that times out applies nothing, and a re-enter makes up for it', async () => {
    void session.startAfterLaunch();
    // Just past the 12 s that a join waits. The result is code 3, and no event has gone out, so
    // the views were never told of a room.
    await room.game.play(12.1);
    expect([session.lastResult?.code, events]).toEqual([3, []]);
    hostSays('qz_mining_reenter_room', {});
    await room.answerJoin();
    expect([room.mining.roomId, room.sent('PL_RoomDoubleEntry').length]).toEqual([12, 1]);
  });

  test.each<[string, () => void]>([
    ['a leave', () => hostSays('qz_mining_leave_room', {})],
    ['a re-enter', () => control('qz_mining_reenter_room')],
    ['the room protocol', () => reenter('13 1 1')],
  ])('a join’s answer is dropped after %s', async (_, overtake) => {
    // The answer goes to the first join on purpose, because a re-enter may have sent a second one.
    // Neither the models nor the last result may show a trace of it.
    void session.startAfterLaunch();
    overtake();
    await room.answerJoin(snapshotOf(), { which: 0 });
    expect([room.mining.roomId, session.lastResult]).toEqual([-1, null]);
  });

  test.each<[string, string, () => unknown, () => unknown]>([
    ['first join', 'is never answered', () => session.startAfterLaunch(), () => room.game.play(12.1)],
    ['first join', 'fails', () => session.startAfterLaunch(), () => room.answerJoin(null, { code: 2 })],
    ['re-enter', 'is never answered', () => control('qz_mining_reenter_room'), () => room.game.play(12.1)],
  ])('a %s that %s is made again until the room is there', async (_, __, enter, lose) => {
    // Loses the first join, by silence or by code 2, and then answers the one that the service
    // makes by itself. The last 40 s show that a success ends the repeats: there are two joins,
    // not three.
    void enter();
    await lose();
    // The host may always take longer than the first join waited.
    await room.game.play(20);
    await room.answerJoin();
    expect([joins(), room.mining.roomId, session.lastResult?.code]).toEqual([2, 12, 0]);
    await room.game.play(40);
    expect(joins()).toBe(2);
  });

  test.each<[string, number, () => void]>([
    ['that was refused', 1, () => {}],
    ['that a leave overtook', 2, () => hostSays('qz_mining_leave_room', {})],
    ['that the room protocol overtook', 2, () => reenter('13 1 1')],
  ])('a first join %s is not made again', async (_, code, overtake) => {
    // Code 1 is final by itself. Code 2 would be tried again, as the test above shows, so there it
    // is the leave or the protocol that must stop the repeat. In the last case room 13 isn't
    // joined either, since its screen was never marked ready, and 40 s is too short for that wait
    // to fail.
    void session.startAfterLaunch();
    await room.answerJoin(null, { code });
    overtake();
    await room.game.play(40);
    expect(joins()).toBe(1);
  });

  test('ids that are no attempt leave the mode as it is; a bad epoch still ends it', async () => {
    // With the screen ready, a re-enter that was wrongly accepted would join at once and spoil the
    // count.
    session.markRoomUiReady();
    for (const ids of ['12 5 x1', '0 5 1']) reenter(ids);
    leave('12 5');
    // A bare re-enter works in plain mode only, so it serves as the probe. It joins after the ids
    // with a bad attempt or with room 0, but no longer after "12 x1 1", whose room and attempt are
    // valid though its epoch isn't.
    control('qz_mining_reenter_room');
    await room.game.settle();
    expect([joins(), events]).toEqual([1, []]);
    reenter('12 x1 1');
    control('qz_mining_reenter_room');
    expect(await session.startAfterLaunch()).toMatchObject({ msg: 'room session managed' });
    await room.game.play(1);
    expect(joins()).toBe(1);
  });
});

// From here on the host's ids decide which join counts, and the host hears how each reported
// attempt ended.
describe('under the room protocol', () => {
  test('no room is joined before its screen is there', async () => {
    reenter('12 5 1');
    await room.game.play(20);
    expect(joins()).toBe(0);
    session.markRoomUiReady();
    await room.answerJoin();
    // Marking the screen ready a second time must not join or report again. The selection "of 12"
    // shows that the state came from the server's own answer. The old room is hidden and reset
    // before the new one is shown.
    session.markRoomUiReady();
    expect([reports(), room.mining.selectionId]).toEqual([['12 5 1 true'], 'of 12']);
    expect(events).toEqual(['visible false', 'reset', 'visible true', 'refreshed']);
  });

  test('if the screen never comes, the host hears of the failure', async () => {
    reenter('12 5 1');
    // Goes past the minute that the attempt waits for its screen. The failure is reported though
    // no join was ever sent.
    await room.game.play(61);
    expect([joins(), reports()]).toEqual([0, ['12 5 1 false']]);
  });

  // Stops at the point where the join is sent but not answered, so that each test decides what
  // happens next.
  describe('while loading', () => {
    beforeEach(async () => {
      session.markRoomUiReady();
      reenter('12 5 1');
      await room.game.settle();
    });

    test.each<[string, { code?: number; snapshot?: Fields; state?: object }]>([
      ['the host refuses', { code: 2 }],
      ['the host answers for another room', { snapshot: snapshotOf({ id: 13 }) }],
      ['the server refuses', { state: { code: 500, data: { room_id: 12 } } }],
      ['the server answers for another room', { state: stateOf(13) }],
      ['the server’s answer is no state', { state: ok({}) }],
    ])('the attempt fails when %s, and may be repeated', async (_, { code, snapshot, state }) => {
      // The join's answer and the server's state must both succeed and both be for room 12; each
      // row breaks one of these conditions.
      room.answers.room_state = state ?? stateOf(12);
      await room.answerJoin(snapshot, { code });
      // A push after the failure must not bring the room to life: no room and no seats may appear.
      push('MIC_CHANGE', { mic_areas: [area(2, 8)] });
      expect([reports(), room.mining.roomId, room.mic.seats]).toEqual([['12 5 1 false'], -1, []]);
      // A state that names no room is accepted, unlike one that names room 13. The same three ids
      // may be used again because the attempt has failed; while it is loading, such a repeat is
      // ignored.
      room.answers.room_state = ok({ players: [] });
      reenter('12 5 1');
      await room.answerJoin();
      expect(reports().at(-1)).toBe('12 5 1 true');
    });

    test.each<[string, Fields, number, number, boolean]>([
      ['MIC_CHANGE', {}, 1, 2, true],
      ['QUIT_ROOM', { data: { room: { id: 12 } } }, 3, 3, false],
      ['MIC_CHANGE', { room_id: 99 }, 3, 1, true],
      ['CHAT_MESSAGES', {}, 3, 1, true],
    ])('%s %j during %i tries makes %i joins', async (type, fields, times, tries, success) => {
      // Pushes before each answer, up to `times`, and stops at the first report. One seat change
      // makes the snapshot stale and costs a second join. If that happens on three tries in a row,
      // the attempt fails. Chat messages and pushes for room 99 cost nothing.
      for (let i = 0; reports().length === 0; i++) {
        if (i < times) push(type, fields);
        await room.answerJoin();
      }
      expect([joins(), reports()]).toEqual([tries, [`12 5 1 ${success}`]]);
    });

    test('a repeat is ignored, and only the newest attempt reports', async () => {
      // "01" equals 1, as ids are compared as numbers, so this is the attempt already under way.
      reenter('12 5 01');
      await room.game.settle();
      expect(joins()).toBe(1);
      // The first attempt gets the slow state with phase 11, the second the quick one with phase
      // 2. The slow one arrives during the last second and must neither report nor replace
      // "selecting".
      room.answers.room_state = [slowly(ok({ phase: 11 })), stateOf(12)];
      await room.answerJoin();
      reenter('12 5 2');
      await room.answerJoin();
      await room.game.play(1);
      expect([reports(), room.mining.phase]).toEqual([['12 5 2 true'], 'selecting']);
    });

    test.each<[string, () => void]>([
      ['a leave', () => leave('12 5')],
      ['another room', () => reenter('13 6 1')],
    ])('after %s, the late answers do nothing', async (_, change) => {
      // The slow state opens a gap after the join's answer, in which the room is left or changed.
      // A late state must then neither fill the models nor send a report.
      room.answers.room_state = slowly(stateOf(12));
      await room.answerJoin();
      change();
      await room.game.play(1);
      expect([reports(), room.mining.roomId]).toEqual([[], -1]);
    });

    test('a revision beside the state counts as its own, so an older push is dropped', async () => {
      // The revision stands beside the state, not in it. If it were overlooked, the push with
      // revision 8 would replace "new".
      room.answers.room_state = ok({ revision: 9, qz_mining: { room_id: 12, selection_id: 'new' } });
      await room.answerJoin();
      push('QZ_MINING_ROOM_STATE', { qz_mining: { revision: 8, selection_id: 'old' } });
      expect(room.mining.selectionId).toBe('new');
    });

    test('the host’s own messages are dropped too, and coming back to the page shows nothing yet', () => {
      // Forgets the hiding and the reset that the re-enter caused, so that the rest comes from
      // this test.
      events.length = 0;
      hostSays('qz_mining_room_top_sync', { id: 12, title: 'early' });
      control('hide_game');
      control('show_game');
      // Hiding the page is passed on, but showing it isn't, because there is no loaded room to
      // show yet.
      expect([room.mining.roomSnapshot, events]).toEqual([null, ['visible false']]);
    });
  });

  // Starts from room 12, epoch 5, attempt 3, with the player on seat 2 and one join sent.
  describe('in the room', () => {
    beforeEach(async () => {
      session.markRoomUiReady();
      reenter('12 5 3');
      await room.answerJoin(snapshotOf({ mic_areas: [area(2, 7)] }));
      events.length = 0;
    });

    // The epoch decides first. A lower one is ignored, and so is the same one with another room,
    // even written "0005". A higher one resets, even for the same room. Within the epoch, an older
    // attempt is ignored, while the same or a newer one recovers without a reset. "10" after 5 or
    // 3 guards against comparing as text, where it would come first.
    test.each([
      ['12 5 1', []],
      ['13 5 9', []],
      ['13 0005 9', []],
      ['12 4 9', []],
      ['13 10 1', ['visible false', 'reset']],
      ['12 6 1', ['visible false', 'reset']],
      ['12 5 3', ['recovering', 'visible false']],
      ['12 5 10', ['recovering', 'visible false']],
    ])('the re-enter "%s" after "12 5 3" leads to %j', async (ids, expected) => {
      reenter(ids);
      await room.game.settle();
      // A re-enter that is ignored must not join either, so a second join goes with a list of
      // events that isn't empty.
      expect([events, joins()]).toEqual([expected, expected.length > 0 ? 2 : 1]);
    });

    test('the same room again keeps its data and its event version, and pauses the game meanwhile', async () => {
      // Sends the same event version twice. The depth ends at 1, which shows that the version
      // survived the re-enter; had it been wiped, the second push would count as new.
      const dig = () => push('QZ_MINING', { qz_mining: { event: 'dig', ver: 4 } });
      const suspend = vi.spyOn(MiningGameSync.instance, 'suspendForPage');
      const resume = vi.spyOn(MiningGameSync.instance, 'resumeAfterPage');
      dig();
      reenter('12 5 4');
      // Checked before the join is answered: the seat is still there, and the game is paused but
      // not yet resumed.
      expect([room.mic.selfMicNum, suspend.mock.calls.length, resume.mock.calls.length]).toEqual([2, 1, 0]);
      await room.answerJoin();
      dig();
      expect([reports().at(-1), room.mining.depth, resume.mock.calls.length]).toEqual(['12 5 4 true', 1, 1]);
    });

    // A push counts unless it names another room. A missing id or 0 names none, and "12" as text
    // is the same room. The id may also stand in `belong_room_id` or `room.id`; with 99 there, the
    // earlier selection stays.
    test.each<[Fields, string]>([
      [{ data: {} }, 'x'],
      [{ room_id: 0, data: {} }, 'x'],
      [{ data: { room_id: '12' } }, 'x'],
      [{ belong_room_id: 99, data: {} }, 'of 12'],
      [{ room: { id: 99 }, data: {} }, 'of 12'],
    ])('a push with %j', (fields, selectionId) => {
      push('QZ_MINING_ROOM_STATE', { ...fields, qz_mining: { selection_id: 'x' } });
      expect(room.mining.selectionId).toBe(selectionId);
    });

    // The first message has no id and is taken as this room's own. The other two name room 99 and
    // may change neither the title nor the chat's room.
    test('the host’s messages count unless they name another room', () => {
      hostSays('qz_mining_room_top_sync', { title: 'ours' });
      hostSays('qz_mining_room_top_sync', { id: 99, title: 'theirs' });
      hostSays('GC_ChatSource', { roomId: 99 });
      expect([room.mining.roomSnapshot?.title, dataCenter().chat.roomId]).toEqual(['ours', '12']);
    });

    test.each(['closes', 'fails to close'])('the next room waits until a popup %s', async (outcome) => {
      const { uiManager } = App.instance;
      // Pretends that one popup of the old room is open and takes 500 ms to close. At 0.4 s the
      // new join must still be held back; at 0.6 s it must be out. A popup that fails to close is
      // treated as closed, so it can't block the next room for good.
      vi.spyOn(uiManager, 'isOpen').mockImplementation((name) => name === 'MiningSettlePopup');
      vi.spyOn(uiManager, 'close').mockImplementation(async () => {
        await new Promise((resolve) => setTimeout(resolve, 500));
        if (outcome !== 'closes') throw new Error('stuck');
      });
      reenter('13 6 1');
      await room.game.play(0.4);
      expect(joins()).toBe(1);
      await room.game.play(0.2);
      expect(joins()).toBe(2);
    });

    test('only its own leave empties it, and then neither it nor its pushes come back', async () => {
      // Neither an older epoch nor a leave without ids applies to this room. After the right
      // leave, epoch 5 is over: a newer attempt in it is ignored, and a late seat change adds no
      // seats.
      leave('12 4');
      hostSays('qz_mining_leave_room', {});
      expect(events).toEqual([]);
      leave('12 5');
      reenter('12 5 4');
      push('MIC_CHANGE', { mic_areas: [area(2, 8)] });
      await room.game.play(1);
      expect([events, joins(), room.mining.roomId, room.mic.seats]).toEqual([
        ['visible false', 'reset'],
        1,
        -1,
        [],
      ]);
    });

    test('the page is shown again only after it was hidden, and then relations are asked anew', async () => {
      const { relationRevision } = room.mic;
      // The first "show" has no "hide" before it and must do nothing, so the relations are asked
      // for once, not twice.
      for (const event of ['show', 'hide', 'show'] as const) room.game.emit(event);
      await room.game.settle();
      expect(events).toEqual(['visible false', 'visible true', 'refreshed']);
      expect(room.mic.relationRevision).toBe(relationRevision + 1);
    });

    // The player is on seat 2. Members are found by `userId` or `member_id`, with "u7" taken as 7,
    // and a notice may be JSON encoded twice. The text "0" means silent, and broken text leaves
    // the seat as it was.
    test.each<[unknown, boolean]>([
      [{ userId: 7 }, true],
      [JSON.stringify(JSON.stringify({ member_id: 'u7', isSpeaking: 1 })), true],
      [{ userId: 7, speaking: '0' }, false],
      ['{broken', false],
    ])('the speaking notice %j', (notice, speaking) => {
      hostSays('GC_ShowRTCEffect', notice);
      expect(room.mic.seatAt(2)?.speaking).toBe(speaking);
    });

    test('sounds wait for the host, follow the match and the page, and end with the room', async () => {
      // Runs one step and sums up the sound commands it sent to the host, as file name and volume.
      // A command without a volume reads as "stop".
      const after = async (change: () => void) => {
        room.toHost.length = 0;
        change();
        await room.game.settle();
        const commands = room.toHost
          .filter(({ type }) => type.endsWith('Effect'))
          .map(({ data }) => asRecord(data));
        return commands
          .map(({ url, volume = 'stop' }) => `${String(url).split('/').pop()} ${volume}`)
          .join(', ');
      };
      const coin = () => MiningSfx.instance.play('coin', 0.9);
      // The order matters, since each step builds on the state left by those before. Allowing
      // music doesn't allow effects, so the coin is heard only after its own permission. Halving
      // the scale takes it from 65 to 32, and a music volume of 2 ends at 100. Digging swaps the
      // track, and hiding the page stops it until the page is back. After the leave, even a new
      // start command stays silent.
      const steps: [() => void, string][] = [
        [coin, ''],
        [() => control('qz_mining_start_bgm'), 'bgm_jinhaihu 58'],
        [() => hostSays('qz_mining_start_sfx', {}), ''],
        [coin, 'coin 65'],
        [() => MiningSfx.instance.setVolumeScale(0.5), ''],
        [coin, 'coin 32'],
        [() => push('QZ_MINING_ROOM_STATE', { audio: { bgm_volume: 2 } }), 'bgm_jinhaihu 100'],
        [() => room.mining.setPhase('digging'), 'bgm_jinhaihu stop, bgm_siwanggu 100'],
        [() => control('hide_game'), 'bgm_siwanggu stop'],
        [() => control('show_game'), 'bgm_siwanggu 100'],
        [() => leave('12 5'), 'bgm_siwanggu stop, coin stop'],
        [() => control('qz_mining_start_bgm'), ''],
        [coin, ''],
      ];
      // The step's source text is the failure message, which tells which step went wrong.
      for (const [change, heard] of steps) expect(await after(change), String(change)).toBe(heard);
      // Leaving also undoes the scale of 0.5, so the next room starts at full volume.
      expect(MiningSfx.instance.volumeScale).toBe(1);
    });
  });
});
