import { afterEach, expect, test } from 'vitest';
import { MiningServerRound } from '#apps/host/server/mining/MiningServerRound';
import { seededRandom } from '#apps/host/server/random';
import { MINERS, miningEventFrame, miningSnapshotFrame, receiveMining } from '#apps/mining/realtime/frames';
import { Game } from '#engine/scene/Game';
import type { MiningEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import { onTheBoard } from './onTheBoard';

afterEach(() => Game.running.dispose());

/** The board of a member in a server's round. While `line.isHeld`, the server's frames wait. */
async function inRound(selfMemberId = '7', seconds = 60) {
  const mine = await onTheBoard();
  const round = new MiningServerRound({
    players: MINERS,
    durationMs: seconds * 1000,
    random: seededRandom(2),
  });
  const line = { isHeld: false, frames: [] as Uint8Array[], shots: 0 };
  const send = (record?: MiningEventRecord) => !!record && line.frames.push(miningEventFrame(record)) > 0;
  const fire = (memberId: string) => send(round.fire(memberId, round.state().sceneEpoch));
  const uplink = { fire: () => ++line.shots > 0 && fire(selfMemberId) };
  const session = new MiningRemoteSession({
    players: MINERS,
    selfMemberId,
    spectator: selfMemberId === '9',
    uplink,
  });
  const startedMs = performance.now();
  line.frames.push(miningSnapshotFrame(round, 1));
  setInterval(() => {
    round.advance(performance.now() - startedMs).forEach(send);
    if (!line.isHeld) for (const frame of line.frames.splice(0)) receiveMining(session, frame);
  }, 16);
  mine.board.setRemoteSession(session);
  await mine.board.startRound(300);
  await mine.game.play(2.5);
  const serverOres = () =>
    [...round.state().availableOres, ...round.state().carriedOres].map(({ oreId }) => oreId).sort();
  const shownOres = () =>
    mine
      .ores()
      .map(({ key }) => key)
      .sort();
  return { ...mine, round, session, line, fire, serverOres, shownOres };
}

test('coins are unknown until the map has come, and the hooks swing meanwhile', async () => {
  const { game, board, heard, hooks, tap, read } = await onTheBoard();
  board.setRemoteSession(new MiningRemoteSession({ players: MINERS, selfMemberId: '7' }));
  await board.startRound(300);
  await game.play(0.5);
  await tap();
  expect([heard.coins, heard.ticks, read('Tip')]).toEqual([[null], [], ['你的钩子还在忙…']]);
  expect(hooks[0]!.angle).toBeLessThan(-1);
  expect(hooks[1]!.angle).toBeCloseTo(-hooks[0]!.angle);
});

test.each([
  [414, 920],
  [900, 1600],
])('on a screen of %d by %d the claw meets the ore where it is shown', async (width, height) => {
  const { game, hooks, ores, tap, until } = await inRound();
  game.screen.resize(width, height);
  await game.play(0.1);
  const places = new Map(ores().map((ore) => [ore, ore.worldPos]));
  await tap();
  expect(hooks[0]!.phase).toBe('shoot');
  await until(() => hooks[0]!.caught);
  const [ore, claw] = [hooks[0]!.caught!, hooks[0]!.grabWorld];
  const place = places.get(ore)!;
  // Near the winch the claw runs a little ahead of the server's.
  expect(Math.hypot(place.x - claw.x, place.y - claw.y)).toBeLessThan(ore.radius + 45);
});

test.each([
  ['7', [0]],
  ['9', [0, 1]],
])(
  'over a line that stalls, member %s sees each harvest once, and the end after the last',
  async (self, slots) => {
    const { game, board, heard, hooks, round, line, fire, tap, read, until, serverOres, shownOres } =
      await inRound(self, 25);
    const random = seededRandom(5);
    while (round.phase === 'playing') {
      line.isHeld = random() < 0.4;
      await tap();
      if (self === '9') fire('7');
      fire('8');
      await game.play(0.7);
    }
    line.isHeld = false;
    await until(() => heard.ends.length > 0);
    const { harvests, personalTotals } = round.state();
    expect(harvests.length).toBeGreaterThan(6);
    expect(heard.sounds.filter((name) => name === 'coin')).toHaveLength(harvests.length);
    expect([read('GainText'), hooks.some(({ busy }) => busy), line.shots > 0]).toEqual([
      [],
      false,
      self === '7',
    ]);
    expect(read('Value')).toEqual(personalTotals.map(({ coin }) => String(coin)));
    expect(serverOres()).toEqual(expect.arrayContaining(shownOres()));
    expect(board.getRoundResult()).toMatchObject({
      coin: slots.reduce((sum, slot) => sum + personalTotals[slot]!.coin, 0),
      players: personalTotals,
      spectator: self === '9',
    });
    await game.play(1);
    expect([heard.ends, heard.ticks.at(-1)]).toEqual([['cleared'], 0]);
  },
);

test('a whole trip that arrives at once is still seen to come up, and the hook takes no tap meanwhile', async () => {
  const { game, hooks, round, line, fire, tap, read, until, serverOres, shownOres } = await inRound();
  line.isHeld = true;
  fire('7');
  await until(() => round.state().harvests.length > 0);
  line.isHeld = false;
  await until(() => hooks[0]!.remoteReturning);
  await tap();
  const { oreId, coin } = round.state().harvests[0]!;
  expect([hooks[0]!.caught?.key, read('Tip'), line.shots, read('GainText')]).toEqual([
    oreId,
    ['正在收钩…'],
    0,
    [],
  ]);
  await game.play(0.35);
  expect([read('GainText'), read('Tip')]).toEqual([[`+${coin}`], [`+${coin}！继续点击出钩`]]);
  expect(shownOres()).toEqual(serverOres());
});

test('a partner who fires again before the rope has caught up gets the gain at once', async () => {
  const { hooks, round, line, fire, read, until } = await inRound();
  line.isHeld = true;
  fire('8');
  await until(() => round.state().harvests.length > 0);
  line.isHeld = false;
  await until(() => hooks[1]!.remoteReturning);
  fire('8');
  await until(() => hooks[1]!.phase === 'shoot', 0.1);
  expect([read('GainText').length, hooks[1]!.caught, read('Tip')]).toEqual([
    1,
    null,
    ['点屏幕出钩 · 钩子自动摆动'],
  ]);
});

test('after the page was away, the round goes on from rest and replays no gain', async () => {
  const { game, heard, hooks, round, session, line, tap, until, serverOres, shownOres } = await inRound();
  await tap();
  await until(() => hooks[0]!.caught);
  session.beginPageRecovery();
  line.isHeld = true;
  const frozenAt = hooks[0]!.ropeLength;
  await until(() => round.state().harvests.length > 0);
  expect(hooks[0]!.ropeLength).toBe(frozenAt);

  session.applySnapshot(
    { snapshotSeq: 2, lastEventSeq: round.eventSeq, state: round.state() },
    undefined,
    true,
  );
  await game.play(1 / 60);
  expect([hooks[0]!.busy, heard.sounds.includes('coin')]).toEqual([false, false]);
  expect([shownOres(), heard.coins.at(-1)]).toEqual([serverOres(), round.state().harvests[0]!.coin]);
});
