/*
 * Mounts the real screen in a fixture, plays time and taps through it, and checks what comes out
 * as labels, snapshots, callbacks and drawn states. Most games are decided on the device by a
 * local session; others get a session handed in, to show what the screen then leaves to its owner
 * or to a server. Time comes from performance.now, which the fixture's played seconds move on.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { TurnStarted } from '#games/mining/core/StackingMessages';
import { StackRemoteSession } from '#games/mining/core/StackRemoteSession';
import { LocalStackSession } from '#games/mining/stack/LocalStackSession';
import { StackEngine } from '#games/mining/stack/StackEngine';
import { intersectStackBlock } from '#games/mining/stack/StackMath';
import { StackBoardView } from '#games/mining/stack/view/board/StackBoardView';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { StackFeedback } from './StackFeedback';
import { StackGame, type StackGameOptions } from './StackGame';

const players = [
  { id: 'a', name: '阿青' },
  { id: 'b', name: '小北' },
];
/** How long the first blocks slide until they are over the tower. */
const TO_CENTRE = 3.4 / 2.6;

let s: Screens;
beforeEach(async () => {
  s = await startScreens();
});

const mount = (options: Partial<StackGameOptions> = {}) => StackGame.mount(s.room, { players, ...options });
const givenSession = () => new LocalStackSession(new StackEngine('given', players, performance.now()));

describe('at one device', () => {
  test('the players take turns, each with their own button', async () => {
    const game = mount();
    // It is still the first player's turn, so the second one's button must do nothing.
    await s.game.play(0.5);
    await s.tap('Place1');
    expect(game.getSnapshot()?.placement).toBeNull();

    // The half second played before the wrong tap counts towards the way to the centre.
    await s.game.play(TO_CENTRE - 0.5 - 0.1 - 3 / 60);
    await s.tap('Place0');
    expect(s.labels()).toMatchObject({ Score: '2', Turn: '正在放置…', Place0Label: '放置中…' });
    await s.game.play(0.4);
    expect(s.labels()).toMatchObject({
      Metrics: '1 层   ·   连击 1   ·   最高连击 1',
      Turn: '轮到 小北 放置',
      Place0Label: '等待搭档',
      Place1Label: '小北 · 放置',
      PlayerHint1: '轮到你了',
    });
  });

  // The first block has hardly left its start beside the tower when it is dropped, so it misses.
  // The two seconds after that bring more frames, which must neither repeat the tone nor complete
  // the game again.
  test('a miss sounds once, completes once, and its result starts a new game', async () => {
    const [onComplete, tone] = [vi.fn(), vi.spyOn(StackFeedback.prototype, 'play')];
    const game = mount({ onComplete, feedbackVolume: () => 0.5 });
    // Set before there is a result panel, so the text has to be kept and handed to the panel when
    // it is built.
    game.setHostMessage('已同步');
    await s.tap('Place0');
    expect(s.labels().PlacementFeedback).toBe('差一点，再来一局');
    await s.game.play(2);
    expect(tone.mock.calls).toEqual([['miss', 0, 0.5]]);
    expect(s.labels()).toMatchObject({ ResultScore: '0 分', ResultHostMessage: '已同步' });

    await s.tap('ConfirmResult');
    expect(s.labels().ResultScore).toBeUndefined();
    game.placeActive();
    await s.game.play(2);
    // Each game needs its own session id, since completion is reported once per id.
    expect(new Set(onComplete.mock.calls.map(([result]) => result.sessionId)).size).toBe(2);
    expect(onComplete).toHaveBeenCalledTimes(2);
  });

  test('invalid players fail the mount and leave nothing behind', () => {
    expect(() => mount({ players: [players[0]!, players[0]!] })).toThrow('two distinct players');
    expect(s.room.children).toEqual([]);
  });
});

describe('time limits', () => {
  // Seconds are rounded up, so 3 first shows with 3000 ms left, just when the turn becomes urgent.
  // The drop at 0 goes through the same path as a tap.
  test('the turn counts down, gets urgent at 3, and drops the block at 0', async () => {
    const onTurnTimer = vi.fn();
    const game = mount({ turnLimitMs: 5000, onTurnTimer });
    await s.game.play(5.1);
    expect(onTurnTimer.mock.calls.join(' ')).toBe('5,false 4,false 3,true 2,true 1,true 0,true');
    expect(game.getSnapshot()?.placement?.playerId).toBe('a');
  });

  // The tap, the call and the expired turn all end in the same check of the controlled players,
  // which is empty here.
  test('a spectator drops for nobody, not even when the turn is over', async () => {
    const game = mount({ turnLimitMs: 1000, controlledPlayerIds: [] });
    await s.tap('Place0');
    game.placeActive();
    await s.game.play(2);
    expect(game.getSnapshot()?.placement).toBeNull();
    expect(s.labels().Place0Label).toBe('阿青 · 观战');
  });

  // The turn may not outlast the match: the smaller of 5000 and 2000 ms counts, so the first
  // report is already 2 and urgent.
  test("the match's limit shortens the turn and ends the game", async () => {
    const [onMatchTimer, onTurnTimer, onComplete] = [vi.fn(), vi.fn(), vi.fn()];
    mount({ turnLimitMs: 5000, totalLimitMs: 2000, onMatchTimer, onTurnTimer, onComplete });
    await s.game.play(3);
    expect(onTurnTimer).toHaveBeenNthCalledWith(1, 2, true);
    expect(onMatchTimer.mock.calls.flat()).toEqual([2, 1, 0]);
    expect(onComplete.mock.calls).toMatchObject([[{ reason: 'time_limit' }]]);
  });

  // Only the clock moves here and no frame runs, so the countdown hasn't noticed the limit yet.
  // The drop itself must read the clock and find that 1300 ms is past 1000, although the block is
  // almost over the tower.
  test('a tap between two frames, after the limit, ends the game instead of dropping', () => {
    const game = mount({ totalLimitMs: 1000 });
    vi.advanceTimersByTime(1300);
    game.placeActive();
    expect(game.getSnapshot()).toMatchObject({ placement: null, result: { reason: 'time_limit' } });
  });

  // The server's clock is 1000 ms ahead at the start, so 5200 − 1000 = 4200 ms are left and the
  // first report is 5. After 6 seconds both deadlines have passed, yet the screen neither drops
  // nor ends the game, and its own limits of 1000 ms have no effect.
  test("a server's deadlines replace the limits, and nothing is decided here when they pass", async () => {
    const start = performance.now();
    const serverClock = () => ({
      elapsedMs: (nowMs: number) => nowMs - start + 1000,
      turnDeadlineMs: () => 5200,
      totalDeadlineMs: () => 6000,
    });
    const onTurnTimer = vi.fn();
    const game = mount({
      session: Object.assign(givenSession(), { serverClock }),
      turnLimitMs: 1000,
      totalLimitMs: 1000,
      onTurnTimer,
    });
    await s.game.play(6);
    expect(onTurnTimer.mock.calls.join(' ')).toBe('5,false 4,false 3,true 2,true 1,true 0,true');
    expect(game.getSnapshot()).toMatchObject({ placement: null, result: null });
  });
});

describe('inside the room', () => {
  test('an owner that disposes it from a callback hears nothing more, and keeps its session', async () => {
    const [session, onComplete] = [givenSession(), vi.fn()];
    const dispose = vi.spyOn(session, 'dispose');
    const game = mount({
      session,
      frameless: true,
      onComplete,
      // Progress is reported before completion, so disposing here must stop the callback that
      // would follow in the same step.
      onProgress: (state) => state.result && game.dispose(),
    });
    game.placeActive();
    await s.game.play(2);
    expect(session.snapshot().phase).toBe('ended');
    expect(onComplete).not.toHaveBeenCalled();
    expect(dispose).not.toHaveBeenCalled();
    expect([s.room.children, game.getSnapshot()]).toEqual([[], null]);
  });

  // The server only tells that the game ended with a miss, not where the block fell, so the screen
  // works out a placement from the last motion. In the second case the block is about 0.2 × 2.6 =
  // 0.52 from the centre of a tower 2.8 wide, where it would overlap.
  test.each([
    ['beside the tower', 0.3],
    ['over it by then', TO_CENTRE - 0.2],
  ])("a server's miss shows the last block falling, though it was %s", async (_, seconds) => {
    const draw = vi.spyOn(StackBoardView.prototype, 'draw');
    const tone = vi.spyOn(StackFeedback.prototype, 'play');
    const clock = () => performance.now();
    const session = new StackRemoteSession({ sessionId: 's', players, clock });
    const top = { centerX: 0, centerZ: 0, width: 2.8, depth: 2.8 };
    const moving = {
      axis: 'x',
      from: -3.4,
      limit: 3.4,
      direction: 1,
      speed: 2.6,
      startedElapsedNs: 1,
    } as const;
    const turn = { ...TurnStarted.read(undefined), eventSeq: 1, turnId: 1, activeMemberId: 'a', top, moving };
    mount({ session, frameless: true });
    session.applyTurnStarted(turn);
    await s.game.play(seconds);
    const result = { layers: 0, score: 0, maxCombo: 0, comboScore: 0, endReason: 'miss' } as const;
    session.applyStackingEnded({ eventSeq: 2, elapsedNs: 0, result });
    await s.game.play(0.1);
    const { placement, blocks } = draw.mock.lastCall![0];
    expect(placement).toMatchObject({ kind: 'miss', kept: null, offcut: { level: 1 } });
    // Whatever the timing, the falling block must not share any area with the tower, or the
    // picture would contradict the result.
    expect(intersectStackBlock(placement!.offcut!, blocks[0]!, 'x', 0).kept).toBeNull();
    expect(tone.mock.calls).toEqual([['miss', 0, 1]]);
  });

  // By calculateStackLayout the first case has scale 1 and no offset. The second has scale 900 /
  // 720 = 1.25 and a centre moved by −200, so the ground line only fits if both are taken out
  // again.
  test.each([
    [720, 1600, 0],
    [900, 1600, 400],
  ])(
    'on %i × %i with %i kept free at the top, the tower stands on the ground line',
    async (width, height, top) => {
      s.game.screen.resize(width, height);
      const game = mount({ compact: true, frameless: true, groundY: 375, safeInsets: { top } });
      await s.game.play(0.1);
      const { x, y } = game.topBlockPoint()!;
      const onScreen = game.node.child('Stage')!.toWorld(x, y);
      expect([onScreen.x, onScreen.y]).toEqual([expect.closeTo(width / 2), expect.closeTo(375)]);
    },
  );
});
