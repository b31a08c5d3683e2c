/*
 * Plays mining matches by taps and compares three things: what the screen shows, what the client's
 * own session holds, and the truth on the simulated server. The shared miner acts for the player,
 * while wishes change the round or the line, and Network and PushLine spoil requests and pushes
 * separately. Most scenarios begin with beginMatch, disturb the match, let time pass, and then
 * expect the settlement or an idle client. Time moves on by playing, so the seconds given to a cut
 * and to the play after it have to be read together.
 */
import { describe, expect, test, vi } from 'vitest';
import { gameEvent } from '#apps/host/bridge/messages';
import { inSight } from '#apps/host/testing/inSight';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { textOf } from '#framework/core/helpers/record';
import { componentIn } from '#framework/ui/componentIn';
import { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import { OreItem } from '#games/mining/board/ore/OreItem';
import { MiningRewardFx } from '#games/mining/board/reward/MiningRewardFx';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import { MINING_CHALLENGE_TIERS } from '#games/mining/match/MiningChallengePolicy';
import { formatSettleNum } from '#games/mining/match/miningSettleTexts';
import { dataCenter } from '#games/mining/models';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';
import { StackFeedback } from '#games/mining/stack/view/game/StackFeedback';
import { MiningGameSync } from '#games/mining/sync/MiningGameSync';
import { MiningStackSync } from '#games/mining/sync/MiningStackSync';
import {
  matchOn,
  Phase,
  playTill,
  playUntil,
  playUntilDropIsDue,
  takePart,
  truthOf,
  wish,
} from './inTheMine';
import { type Mine, Miner } from './Miner';
import { profile } from './profile';

const playing = playEachTest(profile);
const miner = new Miner(playing);

/**
 * Counts the realtime inputs among all that the page has told its host, so a spectator's count
 * must stay at 0.
 */
const inputsSent = () => playing.told().filter((type) => type === 'qz_mining_realtime_input').length;
const openScreens = () => App.instance.uiManager.getStackDepth();
/**
 * Gives the players' totals in the server's order, or undefined while the server has no mine.
 */
const coinsOnServer = () => truthOf(playing).mine?.personalTotals.map(({ coin }) => coin);
/**
 * The same totals as the client has worked them out. Comparing them with the server's shows a
 * harvest that was lost or counted twice.
 */
const coinsInMirror = () => MiningGameSync.instance.session?.sample().totals.map(({ coin }) => coin);

/** For so long nothing passes, and what is pushed meanwhile never comes. */
const loseLine = (seconds: number) => wish(playing, 'cut', { seconds, lossy: true });

/**
 * Sitting down comes before the start, and the wished round length is set before both.
 */
async function beginMatch(mine: Mine, seconds = 40): Promise<void> {
  await wish(playing, 'round', { seconds });
  await miner.sitDown();
  await miner.start(mine);
}

/**
 * Waits for the settlement, checks both cards against the server and closes it. It leaves the
 * player idle with no screen open, which is what the next start in the same test relies on.
 */
async function expectSettlement(): Promise<void> {
  await miner.waitFor('settle');
  await playing.game.play(3);
  // Missing totals are read as 0, so the cards are still checked when the server has no mine.
  const [left = 0, right = 0] = coinsOnServer() ?? [];
  expect(playing.read('CasterCard')).toContain(formatSettleNum(left));
  expect(playing.read('ReelerCard')).toContain(formatSettleNum(right));
  await playing.tap('CloseBtn');
  expect([miner.step, openScreens()]).toEqual(['idle', 0]);
}

test('two matches in a row, by taps alone: the higher mine, then the default one', async () => {
  const recoveries = vi.spyOn(MiningRemoteSession.prototype, 'beginPageRecovery');
  const tiers = vi.spyOn(MiningGameBoard.prototype, 'setChallengeTier');
  await beginMatch('Higher', 20);
  await miner.stack(5);
  const tower = truthOf(playing).tower!;
  // The tower holds the partner's blocks as well, so just the first player's are counted: at least
  // the five that the miner stacked.
  expect(
    tower.blocks.filter(({ playerId }) => playerId === tower.players[0]!.id).length,
  ).toBeGreaterThanOrEqual(5);
  expect(playing.read('ScoreValue')).toEqual([String(tower.score)]);
  await miner.waitFor('stackResult');
  await playing.game.play(1);
  // The expected tier comes from the mine that the server chose, so the test doesn't depend on how
  // high the tower got. It has to be above mine 1, or the stacking would have unlocked nothing.
  const unlocked = MINING_CHALLENGE_TIERS.find(({ mineId }) => mineId === truthOf(playing).mineId)!;
  expect(unlocked.mineId).toBeGreaterThan(1);
  expect(playing.read('TierName').join()).toContain(unlocked.name);

  await miner.waitFor('mining');
  await miner.mine(99);
  await expectSettlement();

  await miner.start('Default');
  await miner.mine(99);
  await expectSettlement();

  // One call for each match, in order. A board that set its tier twice, or kept the first match's
  // tier, would change this list.
  expect(tiers.mock.calls.flat()).toEqual([unlocked.name, '石场']);
  expect(truthOf(playing).earnings.map(({ coin }) => coin > 0)).toEqual([true, true]);
  // The server's number of tickets and the client's copy have to agree after both matches.
  expect([truthOf(playing).tickets, dataCenter().mining.selfTicketCount]).toEqual([3, 3]);
  // On a sound line the matches must get by without a recovery.
  expect(recoveries).not.toHaveBeenCalled();
  expect(console.error).not.toHaveBeenCalled();
});

test('a block that misses falls, with its tone, before the result covers the tower', async () => {
  const tone = vi.spyOn(StackFeedback.prototype, 'play');
  await beginMatch('Higher');
  await miner.stack(1);
  await playUntilDropIsDue(playing);
  // By then the block has slid on, past the tower.
  await playing.game.play(1.25);
  // The 0.7 seconds end while the tone and the words are there but the result isn't. The tower is
  // still uncovered then, with no screen open; half a second later the tier name is shown.
  await playing.tap('PlaceButton', 0.7);
  expect([tone.mock.calls.at(-1)?.[0], playing.read('PlacementFeedback')]).toEqual([
    'miss',
    ['差一点，再来一局'],
  ]);
  expect([openScreens(), inSight('PlaceButton')]).toEqual([0, null]);
  await playing.game.play(0.5);
  expect([playing.read('TierName').length, truthOf(playing).tower?.result?.reason]).toEqual([1, 'miss']);
});

test('who becomes friends under the settlement sees its total double', async () => {
  await beginMatch('Default');
  await miner.mine(3);
  await wish(playing, 'end');
  await miner.waitFor('settle');
  await playing.game.play(3);
  // Read anew at each call, because the same bar is compared before and after the doubling.
  const total = () => Number(playing.read('BarValue')[0]);
  const before = total();
  await playing.tap('DoubleBtn');
  await playing.host.sheets.choose('成为密友');
  await playing.game.play(0.5);
  // A total of 0 would pass as its own double, so it has to be above 0 first. A total of 40, say,
  // must then read 80, and the button must be gone.
  expect([before > 0, total(), inSight('DoubleBtn')]).toEqual([true, 2 * before, null]);
});

describe('a spectator', () => {
  test.each([
    [Phase.Stacking, 'stack'],
    [Phase.StackResult, 'stackResult'],
    [Phase.Mining, 'mining'],
  ] as const)('who enters in phase %i is at "%s", sends no input and sees the end', async (phase, step) => {
    await wish(playing, 'round', { seconds: 20 });
    await takePart(playing, 'spectator');
    const line = new PushLine(playing.host);
    // An empty list of delays means that a push never arrives, and [0] that it arrives once
    // without delay. The page thus hears no push until the spectator enters in the wanted phase.
    line.delaysOf = () => [];
    await playUntil(playing, phase);
    line.delaysOf = () => [0];
    await playing.host.room.enter();
    await playing.game.play(1);
    expect(miner.step).toBe(step);

    // In the stacking phase this presses the place button if it is in sight, otherwise the
    // viewport itself. Neither may send an input for a spectator.
    await playing.tap(inSight('PlaceButton') ?? 'GameViewport');
    await miner.waitFor('settle');
    await playing.game.play(1);
    expect([inputsSent(), inSight('DoubleBtn')]).toEqual([0, null]);
  });

  test('who enters after the first harvests sees ores and totals as they are, and no gain again', async () => {
    await takePart(playing, 'spectator');
    const line = new PushLine(playing.host);
    line.delaysOf = () => [];
    await playTill(playing, () => coinsOnServer()?.every((coin) => coin > 0));
    // The companions stop and 15 seconds pass before the spectator enters, so that the totals can
    // come to rest before screen and server are compared.
    matchOn(playing).room.areCompanionsAwake = false;
    await playing.game.play(15);

    // The spy is set before entering: gains from harvests that are already in the totals must not
    // be played to somebody who comes later.
    const gains = vi.spyOn(MiningRewardFx.prototype, 'play');
    line.delaysOf = () => [0];
    await playing.host.room.enter();
    await playing.game.play(3);
    expect(['Miner_L', 'Miner_R'].map((name) => Number(playing.read(name).at(-1)))).toEqual(coinsOnServer());
    // Children without an ore, or with an ore that has no key, drop out through the empty list.
    // Both sides are sorted, since the order of the nodes doesn't matter.
    const shown = playing.node('OreLayer').children.flatMap((node) => node.getComponent(OreItem)?.key ?? []);
    expect(shown.sort()).toEqual(
      truthOf(playing)
        .mine!.availableOres.map(({ oreId }) => oreId)
        .sort(),
    );
    expect(gains).not.toHaveBeenCalled();
  });

  test('whose line was cut until the next match is on soon sees that one', async () => {
    await wish(playing, 'round', { seconds: 15 });
    await takePart(playing, 'spectator');
    await miner.waitFor('mining');
    await loseLine(50);
    await playing.game.play(50);
    // Just as the cut ends, the server is already stacking in the next match while the screen is
    // still in the old mine. The seven seconds that follow are all the client gets to notice.
    expect([miner.step, matchOn(playing).phase]).toEqual(['mining', Phase.Stacking]);
    await playing.game.play(7);
    expect(miner.step).toBe('stack');
  });

  test('who takes a side seat goes on watching the same round', async () => {
    await takePart(playing, 'spectator');
    await miner.waitFor('mining');
    // Set after mining has begun, so the spy counts nothing but a second start of the round, which
    // changing seats must not cause.
    const rounds = vi.spyOn(MiningGameBoard.prototype, 'startRound');
    const { mic } = dataCenter();
    const free = [4, 5, 6].find((micNum) => !mic.occupantAt(micNum))!;
    // The side seats are numbered from 1 and their mics from 4, so a free mic 5 is SideSeat2.
    await playing.tap(`SideSeat${free - 3}`, 0.1);
    expect([mic.selfMicNum, miner.step]).toEqual([free, 'mining']);
    await playing.game.play(3);
    expect(rounds).not.toHaveBeenCalled();
  });
});

describe('a bad line', () => {
  test('cut while stacking: the tower catches up and drops count again', async () => {
    await beginMatch('Higher');
    await miner.stack(1);
    await loseLine(5);
    // The cut takes 5 of these 6.5 seconds, which leaves 1.5 for the tower to catch up with the
    // server's turn and score.
    await playing.game.play(6.5);
    const { turnId, score } = truthOf(playing).tower!;
    expect(MiningStackSync.instance.session?.snapshot()).toMatchObject({ turnId, score });
    await miner.waitFor('mining');
  });

  const STEPS = ['choosing', 'countdown', 'stack', 'stackResult'] as const;
  // Four steps, each with pushes lost and not lost, make eight cases.
  test.each(STEPS.flatMap((step) => [true, false].map((lossy) => ({ step, lossy }))))(
    'cut for 10 s at "$step": the match goes on to its settlement (pushes are lost: $lossy)',
    async ({ step, lossy }) => {
      await wish(playing, 'round', { seconds: 40 });
      await miner.reach(step);
      await wish(playing, 'cut', { seconds: 10, lossy });
      await playing.game.play(10);
      await miner.waitFor('mining');
      await miner.mine(99);
      // The partner's coins would prove nothing here. The player's own total shows that the server
      // took inputs after the cut.
      expect(coinsOnServer()![0]).toBeGreaterThan(0);
      await expectSettlement();
    },
  );

  test.each<[string, () => unknown]>([
    ['the line was cut', () => loseLine(10)],
    [
      'the line was cut, and a request from then still hangs',
      () => {
        // The hanging request outlasts the cut of 12 seconds by far, so the client can't wait for
        // its answer and still be in the mine in time.
        new Network().plan('room_state', { there: 30 });
        return loseLine(12);
      },
    ],
    [
      'the page was hidden, and the fetch after it is lost',
      async () => {
        playing.host.tell(gameEvent('hide_game'));
        await playing.game.play(10);
        // Planned before the page is shown again, because showing it sets off the fetch that is
        // meant to fail.
        new Network().plan('room_state', OFFLINE);
        playing.host.tell(gameEvent('show_game'));
      },
    ],
  ])('a start that was missed, since %s, is made up for at once', async (_, miss) => {
    await miner.sitDown();
    await miner.getReady();
    await playing.tap('DefaultButton', 0.1);
    await miss();
    // Waits for the end of the cut, however long the miss took, so that each case has the same two
    // seconds to reach the mine.
    await playTill(playing, () => !playing.server.isCutOff(playing.player));
    await playing.game.play(2);
    expect([miner.step, openScreens()]).toEqual(['mining', 0]);
  });

  test('cut from the tower until the mining has begun: the player gets there all the same', async () => {
    await miner.reach('stack');
    await loseLine(15);
    // The wish ends the stacking while the line is cut. Of the 20 seconds played next, the last
    // five or so are on a working line.
    await wish(playing, 'end');
    await playing.game.play(20);
    expect(miner.step).toBe('mining');
  });

  test.each(['Higher', 'Default'] as const)(
    'cut from the countdown until the few early fetches are over: the first frame of the %s mine brings the player in',
    async (mine) => {
      await miner.sitDown();
      await miner.getReady();
      await playing.tap(`${mine}Button`, 0.1);
      await miner.waitFor('countdown');
      // Or the next phase's push would do it.
      new PushLine(playing.host).delaysOf = ({ msgType }) => (msgType === 'QZ_MINING_REALTIME' ? [0] : []);
      await loseLine(14);
      // Half a second before the line is back the countdown must still stand, which proves that
      // nothing else has brought the player in. The next 6 seconds reach past the end of the cut.
      await playing.game.play(13.5);
      expect(miner.step).toBe('countdown');
      await playing.game.play(6);
      expect(miner.step).not.toBeOneOf(['countdown', 'idle']);
    },
  );

  test('broken frames are dropped, and play goes on', async () => {
    await beginMatch('Default');
    const relay = playing.host.push.bind(playing.host);
    // Three ways to break a payload; the first, for example, keeps no more than 24 characters of
    // it.
    const spoilers = [(text: string) => text.slice(0, 24), () => '/////w==', () => 'not base64!'];
    let frames = 0;
    playing.host.push = (push) => {
      // Other pushes don't raise the count, because their type is checked first. Every fourth
      // frame is spoiled, and as 4 and 3 share no factor the spoilers take turns: frame 4 takes
      // index 1, frame 8 index 2, frame 12 index 0.
      const isDue = push.msgType === 'QZ_MINING_REALTIME' && ++frames % 4 === 0;
      const spoil = spoilers[frames % spoilers.length]!;
      relay(isDue ? { ...push, data: { payload: spoil(textOf(push.data, 'payload')) } } : push);
    };
    await miner.mine(99);
    // More than 40 frames mean at least ten spoiled ones, so each spoiler has had its turn at
    // least three times.
    expect(frames).toBeGreaterThan(40);
    expect(coinsOnServer()![0]).toBeGreaterThan(0);
    await expectSettlement();
  });

  // The second column lists the toasts expected in all: the cut is told to the player once, a
  // hidden page not at all.
  test.each<[string, string[], () => Promise<void>]>([
    ['cut', ['网络异常，请稍后重试'], () => loseLine(10).then(() => playing.game.play(10))],
    [
      'hidden',
      [],
      async () => {
        playing.host.tell(gameEvent('hide_game'));
        await playing.game.play(10);
        playing.host.tell(gameEvent('show_game'));
      },
    ],
  ])(
    '%s with a hook out: each harvest counts once, and the hook fires again',
    async (_, toasts, interrupt) => {
      await beginMatch('Default');
      await miner.mine(1);
      await interrupt();
      await playing.game.play(2);
      expect(playing.toasts).toEqual(toasts);
      // The harvest under way during the break may reach the client by more than one road, yet
      // both sides must end with equal totals.
      expect(coinsInMirror()).toEqual(coinsOnServer());
      const before = coinsOnServer()![0]!;
      await miner.mine(99);
      // A growing total shows that the hook isn't stuck in the state from before the break.
      expect(coinsOnServer()![0]).toBeGreaterThan(before);
      await expectSettlement();
    },
  );

  test.each([0, 5.5])(
    'cut across the end, with answers of %d s: the settlement still opens',
    async (back) => {
      await beginMatch('Default');
      await miner.mine(2);
      // Just the room_state answers are slowed on their way back; other requests go as usual.
      new Network().usually = (path) => (path.endsWith('room_state') ? { back } : {});
      await loseLine(10);
      await wish(playing, 'end');
      await expectSettlement();
    },
  );

  // The columns are the end of the title, the seconds that a request hangs and the seconds played.
  // In the second case 26 is less than 30, so the stage has to end before the hanging answer can
  // come.
  test.each([
    ['', 0, 16],
    [', though the question for its end hangs', 30, 26],
  ])(
    'cut across an abort: the stage ends all the same%s, and a new match can begin',
    async (_, there, seconds) => {
      await beginMatch('Default');
      // True from when the client's selection is idle again until the mining stage closes.
      // Requests are delayed in that gap alone, so those before it go through as usual.
      const isAskedForEnd = () => dataCenter().mining.selectionStage === 'idle' && miner.step === 'mining';
      new Network().usually = () => (isAskedForEnd() ? { there } : {});
      await loseLine(4);
      await wish(playing, 'partner_leaves');
      await playing.game.play(seconds);
      expect([miner.step, inSight('GameBoard')]).toEqual(['idle', null]);
      await miner.start('Default');
    },
  );
});

test.each(['countdown', 'stack', 'stackResult'] as const)(
  'an abort at "%s" that nobody hears of ends the match all the same, long after the few early fetches are over',
  async (step) => {
    await miner.reach(step);
    const line = new PushLine(playing.host);
    // Pushes stay away even after the line is back. The cut covers 30 of the 60 seconds played,
    // and in the rest the client must learn of the end by asking.
    line.delaysOf = () => [];
    await loseLine(30);
    await wish(playing, 'partner_leaves');
    await playing.game.play(60);
    expect([miner.step, openScreens()]).toEqual(['idle', 0]);
  },
);

test('a room change under the stack result leaves nothing of the match', async () => {
  await beginMatch('Higher');
  await wish(playing, 'end');
  await playTill(playing, () => inSight('TierName'));
  const { id } = matchOn(playing).room.plan;
  await playing.host.room.enter(id + 3);
  // Long enough for something left over from the old match to show itself in the new room.
  await playing.game.play(15);
  expect([miner.step, openScreens(), inSight('StackGame')]).toEqual(['idle', 0, null]);
  // The board's node outlives the match, so it is looked up in the tree and must be inactive.
  expect(componentIn(playing.game.root, 'GameBoard', MiningGameBoard).node.active).toBe(false);
  expect(dataCenter().mining.roomId).toBe(id + 3);
});

test('an abort that comes after the next session has begun ends the stage and keeps the new pick', async () => {
  await beginMatch('Default');
  const { stateMachine } = MiningSessionService.instance;
  // Taken now, because the data centre will hold the id "next" by the time this session is
  // aborted.
  const { sessionId } = dataCenter().mining;
  const abort = (session_id: string) =>
    stateMachine.applySessionResult({ session_id, terminal_reason: 'PLATFORM_FAULT' });
  // A result for a session other than the running one must leave the stage alone.
  abort('earlier');
  expect(miner.step).toBe('mining');

  // With every request failing, the client learns nothing from the server's rooms that could
  // replace the states given by hand below.
  new Network().usually = () => OFFLINE;
  // Both are ready; seat 3 picks 1 and seat 2 picks 0. The late abort must leave seat 3's pick and
  // the player's own readiness as they are.
  const players = [2, 3].map((seat_no) => ({ seat_no, ready: true, choice: seat_no === 3 ? 1 : 0 }));
  stateMachine.applyRoomState({ phase: 1, revision: 998 });
  stateMachine.applyRoomState({ phase: 2, revision: 999, session_id: 'next', selection_id: 'pick', players });
  abort(sessionId);
  await playing.game.play(1);
  expect([miner.step, inSight('GameBoard')]).toEqual(['choosing', null]);
  expect(dataCenter().mining).toMatchObject({ sessionId: 'next', choiceByMic: { 3: 1 }, selfReady: true });
  expect(playing.read().join()).toContain('游戏异常结束');
});

test('a player whose game has forgotten the room comes back into the round and can fire again', async () => {
  await beginMatch('Default');
  await miner.mine(2);
  const { id, epoch } = playing.host.room;
  // The message carries the present room and epoch. It makes the client leave, while the match on
  // the server goes on and can be joined again.
  playing.host.tell(gameEvent('qz_mining_leave_room', { info: { roomId: `${id}`, roomEpoch: `${epoch}` } }));
  await playing.game.play(5);
  expect(miner.step).toBe('idle');

  await playing.host.room.enter();
  await miner.waitFor('mining');
  // Set after the return, so a recovery that belongs to coming back isn't counted; the mining that
  // follows must need none.
  const recoveries = vi.spyOn(MiningRemoteSession.prototype, 'beginPageRecovery');
  const before = coinsOnServer()![0]!;
  await miner.mine(99);
  expect(coinsOnServer()![0]).toBeGreaterThan(before);
  expect(recoveries).not.toHaveBeenCalled();
});
