import { beforeEach, expect, test, vi } from 'vitest';
import { MiningServerRound } from '#apps/host/server/mining/MiningServerRound';
import { seededRandom } from '#apps/host/server/random';
import { overBadLine } from '#apps/host/testing/badLine';
import { MiningFire, type MiningOre } from '#games/mining/core/MiningMessages';
import { encodeMiningFire, type MiningEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import { MiningRemoteSession } from '#games/mining/core/MiningRemoteSession';
import { buildMiningPlayerResults } from '#games/mining/match/MiningPlayerResults';
import { MINERS, miningEventFrame, miningSnapshotFrame, playMiningRound, receiveMining } from './frames';

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

const idsOf = (ores: MiningOre[]) => ores.map((ore) => ore.oreId).sort();

/** The same event from a server that doesn't tell the hook's state. */
function withoutHook(record: MiningEventRecord): MiningEventRecord {
  if (record.messageType === 'HOOK_FIRED') record.hookFired.hook = undefined;
  if (record.messageType === 'ORE_CAUGHT') record.oreCaught.hook = undefined;
  if (record.messageType === 'HOOK_RETURNED') record.hookReturned.hook = undefined;
  return record;
}

test.each([
  ['all', (record: MiningEventRecord) => record],
  ['little', withoutHook],
])('from its events alone, the mirror keeps up with a server that tells %s', (tells, told) => {
  let nowMs = 0;
  const random = seededRandom(2);
  const round = new MiningServerRound({ players: MINERS, random });
  const frames = [miningSnapshotFrame(round, 1)];
  const send = (record: MiningEventRecord | undefined) =>
    record && frames.push(miningEventFrame(told(record)));
  const session = new MiningRemoteSession({
    players: MINERS,
    selfMemberId: '7',
    clock: () => 5000 + nowMs,
    uplink: {
      fire: (map) => Boolean(send(round.fire('7', MiningFire.read(encodeMiningFire(map)).sceneEpoch))),
    },
  });
  let received = 0;
  const receiveNews = () => {
    while (received < frames.length) receiveMining(session, frames[received++]!);
  };

  for (; round.phase === 'playing'; nowMs += 100) {
    round.advance(nowMs).forEach(send);
    receiveNews();
    if (nowMs % 700 === 0) {
      session.fire();
      send(round.fire('8', round.state().sceneEpoch));
      receiveNews();
    }
    // An old frame that comes again changes nothing.
    receiveMining(session, frames[Math.floor(random() * frames.length)]!);

    const { hooks, ores, carriedOres, totals, deadlineMs } = session.sample();
    const state = round.state();
    for (const [slot, hook] of state.hooks.entries()) {
      // Where an empty hook turns back is for the server to say.
      if (tells === 'little' && hook.state === 'retract' && !hook.targetOreId) continue;
      expect(hooks[slot]).toMatchObject({ state: hook.state, targetOreId: hook.targetOreId });
      expect(hooks[slot]!.angle).toBeCloseTo(hook.angle, 5);
      expect(hooks[slot]!.position.x).toBeCloseTo(hook.position.x, 2);
      expect(hooks[slot]!.position.y).toBeCloseTo(hook.position.y, 2);
    }
    expect([idsOf(ores), idsOf(carriedOres), totals, deadlineMs]).toEqual([
      idsOf(state.availableOres),
      idsOf(state.carriedOres),
      state.personalTotals,
      state.deadlineNs / 1e6,
    ]);
  }
  const { phase, myCount, refreshCount } = session.sample();
  expect([phase, myCount > 10, refreshCount > 0]).toEqual(['ended', true, true]);
});

test.each([1, 2, 3, 4, 5])(
  'behind a bad line, the mirror ends in the state of the server (seed %d)',
  (seed) => {
    const { frames, end } = playMiningRound(seed);
    let nowMs = 0;
    const session = new MiningRemoteSession({ players: MINERS, selfMemberId: '7', clock: () => nowMs });
    // Harvests that the first snapshot to arrive lists are never announced, so this one has to get through.
    const [opening, ...rest] = frames;

    let view = session.sample();
    for (const { atMs, bytes } of [opening!, ...overBadLine(rest, seededRandom(seed + 100))]) {
      nowMs = atMs;
      receiveMining(session, bytes);
      const before = view;
      view = session.sample();
      // Nothing that the player has seen is taken back.
      for (const name of ['elapsedMs', 'deadlineMs', 'mapRevision', 'myCoin', 'myCount'] as const) {
        expect(view[name], name).toBeGreaterThanOrEqual(before[name]);
      }
    }

    expect(end.harvests.length).toBeGreaterThan(50);
    expect(view).toMatchObject({
      phase: 'ended',
      mapRevision: end.sceneEpoch,
      deadlineMs: end.deadlineNs / 1e6,
      basicAvailableCount: end.basicAvailableCount,
      ores: end.availableOres,
      totals: end.personalTotals,
      myCoin: end.personalTotals[0]!.coin,
    });
    expect(idsOf(view.carriedOres)).toEqual(idsOf(end.carriedOres));
    expect(session.settlement()).toMatchObject({ harvests: end.harvests, totals: end.personalTotals });
    expect(buildMiningPlayerResults(session.settlement())).toMatchObject(end.personalTotals);
    const announced = session.takeFx().flatMap((fx) => (fx.type === 'returned' && fx.harvest) || []);
    expect(announced.map(({ captureId }) => captureId).sort()).toEqual(
      end.harvests.map(({ captureId }) => captureId).sort(),
    );
  },
);
