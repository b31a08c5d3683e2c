import { expect, test, vi } from 'vitest';
import { inSight } from '#apps/host/testing/inSight';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { MiningGameBoard } from '#games/mining/board/MiningGameBoard';
import { dataCenter } from '#games/mining/models';
import { Miner } from './Miner';
import { profile } from './profile';

const playing = playEachTest(profile, {
  before: () =>
    ['GameState', 'GameEvent', 'GameError'].map((name) => Reflect.deleteProperty(globalThis, name)),
});
const miner = new Miner(playing);

test('without a host a demo partner sits down and agrees, and the match is played to its settlement', async () => {
  const { game, tap, read } = playing;
  const { mic, mining } = dataCenter();
  const tiers = vi.spyOn(MiningGameBoard.prototype, 'setChallengeTier');
  await tap('Seat2', 1.5);
  expect([mic.selfMicNum, mic.occupantAt(3)?.memberId, mic.relation.type]).toEqual([2, 'local-peer-3', 'cp']);

  await miner.start('Higher');
  // Far from the tower, a block misses it.
  await tap('PlaceButton');
  await miner.waitFor('mining');
  expect(tiers.mock.calls).toEqual([['石场']]);
  for (let shot = 0; shot < 12; shot++) await tap('GameBoard', 1.7);
  expect(mining.currentRoundCoins).toBeGreaterThan(0);

  await game.play(290);
  expect(miner.step).toBe('settle');
  expect(read('ReelerCard')).toContain(mic.occupantAt(3)?.nickname);
  await tap('ConfirmBtn');
  expect([miner.step, read('PrepareButton'), inSight('GameBoard')]).toEqual(['idle', ['准备'], null]);
  expect(playing.host.traffic).toEqual([]);
});

test("the pick waits for a player who hasn't sat down, and can be closed and opened again", async () => {
  // Off the seats the chat is open, and lies over the button.
  expect(playing.read('PublicScreen')).toContain('欢迎来到Brannoxa直播间');
  await playing.tap('PublicScreenToggle');
  await miner.getReady();
  await playing.game.play(3);
  expect(miner.step).toBe('choosing');
  await playing.tap('DefaultButton', 0.5);
  await playing.tap('Close', 3);
  expect(miner.step).toBe('idle');
  await miner.start('Default');
});
