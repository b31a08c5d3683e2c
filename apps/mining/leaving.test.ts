import { expect, test } from 'vitest';
import { sittersIn } from '#apps/host/server/mining/Match';
import { moveTo } from '#apps/host/server/room/seats';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { App } from '#framework/core/App';
import { componentIn } from '#framework/ui/componentIn';
import type { MatchStep } from '#games/mining/flow/MatchRound';
import { dataCenter } from '#games/mining/models';
import { MiningLiveRoomShell } from '#games/mining/room/shell/MiningLiveRoomShell';
import { matchOn, type Part, Phase, takePart, truthOf, wish } from './inTheMine';
import { Miner } from './Miner';
import { profile } from './profile';

const playing = playEachTest(profile);
const miner = new Miner(playing);

const STEPS = ['countdown', 'stack', 'stackResult', 'mining'] as const;
const openScreens = () => App.instance.uiManager.getStackDepth();
const hasLeft = () => playing.told().includes('PL_ExitGame');

test.each(STEPS)(
  'a player who leaves the room at "%s" is asked and warned, and loses the ticket',
  async (step) => {
    await miner.reach(step);
    playing.host.room.askToLeave();
    await playing.game.play(0.5);
    await playing.tap('ExitBtn');
    expect(hasLeft()).toBe(false);
    await playing.tap('我知道了');
    expect([hasLeft(), miner.step, openScreens()]).toEqual([true, 'idle', 0]);
    expect([matchOn(playing).phase, truthOf(playing).tickets]).toEqual([Phase.Lobby, 4]);

    await playing.host.room.enter();
    await playing.game.play(1);
    await miner.reach('stack');
  },
);

test.each<[string, string]>([
  ['end', '本局收获'],
  ['partner_leaves', '玩家离开'],
])('the question whether to leave goes with the match, and leaves nobody (%s)', async (ending, news) => {
  await miner.reach('mining');
  playing.host.room.askToLeave();
  await playing.game.play(0.5);
  expect(inSight('ExitBtn')).not.toBeNull();
  await wish(playing, ending);
  await playing.game.play(5);
  expect([inSight('ExitBtn'), openScreens(), hasLeft()]).toEqual([null, 1, false]);
  expect(playing.read().join()).toContain(news);
});

test('under the settlement there is nothing left to lose, so nobody is asked', async () => {
  await miner.reach('mining');
  await wish(playing, 'end');
  await miner.waitFor('settle');
  await playing.game.play(3);
  playing.host.room.askToLeave();
  await playing.game.play(0.5);
  expect(hasLeft()).toBe(true);
});

test.each(STEPS)(
  'the partner leaves at "%s": a notice, the ticket back, and a new match can begin',
  async (step) => {
    await miner.reach(step);
    await wish(playing, 'partner_leaves');
    await playing.game.play(1);
    expect([miner.step, openScreens(), inSight('StackGame'), inSight('GameBoard')]).toEqual([
      'idle',
      1,
      null,
      null,
    ]);
    expect(playing.read().join()).toContain('玩家离开');
    await playing.tap('重新准备', 4);
    await miner.start('Default');
    expect(truthOf(playing).tickets).toBe(4);
  },
);

test('the last ticket, given back while the line was cut, is not denied', async () => {
  await wish(playing, 'tickets', { add: 1 - truthOf(playing).tickets });
  await miner.reach('countdown');
  await wish(playing, 'cut', { seconds: 4, lossy: true });
  await wish(playing, 'partner_leaves');
  await playing.game.play(6);
  expect([truthOf(playing).tickets, playing.read('PrepareButton')]).toEqual([1, ['准备']]);
});

test.each(STEPS)('a spectator is told that a player has left at "%s", without a button', async (step) => {
  await takePart(playing, 'spectator');
  await miner.waitFor(step);
  const match = matchOn(playing);
  moveTo(match.room, sittersIn(match)[0]!);
  await playing.game.play(1);
  expect(playing.read().join()).toContain('玩家离开');
  expect([miner.step, inSight('重新准备')]).toEqual(['idle', null]);
  await playing.tap('Close');
  await miner.waitFor('stack');
});

test.each([
  [2, 'spectator', false],
  ['spectator', 2, true],
] as const)(
  'a match that breaks off offers to get ready again by the part in it (before: %s, now: %s, offered: %s)',
  async (before, now, isOffered) => {
    const breakOffAt = async (step: MatchStep, part: Part) => {
      await takePart(playing, part);
      await playing.game.play(1);
      if (part !== 'spectator') await miner.getReady().then(() => playing.tap('HigherButton'));
      await miner.waitFor(step);
      await wish(playing, 'fault', { fault: 'PLATFORM_FAULT' });
      await playing.game.play(1);
    };
    await breakOffAt('stack', before);
    await playing.tap('Close');
    await breakOffAt('countdown', now);
    expect(playing.read().join()).toContain('本局已经结束');
    expect(inSight('重新准备') !== null).toBe(isOffered);
  },
);

test('a player who leaves the seat in a match is asked first, and the server ends it', async () => {
  await miner.reach('mining');
  const shell = componentIn(playing.game.root, 'MiningLocalChallengeFlow', MiningLiveRoomShell);
  shell.onSeatAction?.(2, 'leaveMic');
  await playing.game.play(1);
  expect(matchOn(playing).phase).toBe(Phase.Mining);
  await playing.tap('ExitBtn');
  await playing.tap('我知道了');
  expect([miner.step, dataCenter().mic.onMic, matchOn(playing).phase]).toEqual(['idle', false, Phase.Lobby]);
  expect(playing.told()).toContain('qz_mining_leave_mic');
});

test('nobody ends a running match by a slip on the host’s sheets', async () => {
  await miner.reach('mining');
  const { sheets } = playing.host;
  const ways = [
    ['Seat2', '下麦'],
    ['Seat3', '换我来'],
    ['MoreButton', '换个房间'],
  ] as const;
  for (const [opener, choice] of ways) {
    await playing.tap(opener);
    await sheets.choose(choice);
    expect([sheets.shown?.title, matchOn(playing).phase]).toEqual(['这一局还没结束', Phase.Mining]);
    await sheets.choose('继续玩');
  }
  await playing.tap('Seat2');
  await sheets.choose('下麦');
  await sheets.choose('提前结束');
  expect(matchOn(playing).phase).toBe(Phase.Lobby);
});

test('a back key that the game leaves to its host ends no running match unasked', async () => {
  await miner.reach('mining');
  const { host } = playing;
  await host.receive('GameEvent', '{"type":"DaDuzaru_AndroidBackResult","data":{"handled":false}}');
  await playing.game.play(0.5);
  expect([host.sheets.shown?.title, matchOn(playing).phase]).toEqual(['这一局还没结束', Phase.Mining]);
  await host.sheets.choose('提前结束');
  await playing.game.play(0.5);
  expect([host.sheets.shown?.text, matchOn(playing).phase]).toEqual(['已离开房间', Phase.Lobby]);
});

test('between matches, the own card lets a player leave the seat', async () => {
  await playing.tap('Seat2');
  await playing.tap('Seat2');
  await playing.host.sheets.choose('下麦');
  await playing.game.play(1);
  expect([dataCenter().mic.onMic, inSight('准备')]).toEqual([false, null]);
});

test('free side seats are out of a player’s reach during the match, and back after it', async () => {
  const shown = () => [4, 5, 6].filter((micNum) => inSight(`SideSeat${micNum - 3}`));
  await miner.reach('mining');
  const taken = [4, 5, 6].filter((micNum) => dataCenter().mic.occupantAt(micNum));
  expect(taken.length).toBeLessThan(3);
  expect(shown()).toEqual(taken);
  await wish(playing, 'partner_leaves');
  expect(shown()).toEqual([4, 5, 6]);
});
