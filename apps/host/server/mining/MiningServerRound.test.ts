/*
 * Plays rounds of MiningServerRound with seeded random numbers and checks the events and states
 * that come out. The helper play drives a round to its end by turns of advance and fire, and most
 * tests compare its opening map, its events and its final state with one another. The last test
 * calls fire and advance by itself on a short round.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '#apps/host/server/random';
import type { MiningEventRecord } from '#games/mining/core/MiningRealtimeCodec';
import { HOOK_HEAD_RADIUS, inChestZone, REFRESH_THRESHOLD } from '#games/mining/match/MiningMath';
import { MiningServerRound } from './MiningServerRound';

/** A whole round in which both players shoot every 0.7 s if they can. */
function play(stepMs: number, seed = 5) {
  const round = new MiningServerRound({ players: ['7', '8'], site: 1, random: seededRandom(seed) });
  const opening = round.state();
  const events: MiningEventRecord[] = [];
  // The step must divide 700, or some shots would fall out and rounds of different steps could not
  // be compared.
  for (let ms = 0; round.phase === 'playing'; ms += stepMs) {
    // Time moves before the shots, so a hook that is home by now can be fired at once.
    events.push(...round.advance(ms));
    if (ms % 700 !== 0) continue;
    // The map's revision is read anew for each shot, as it may have changed. Refused shots are
    // undefined and drop out.
    events.push(...['7', '8'].flatMap((player) => round.fire(player, round.state().sceneEpoch) ?? []));
  }
  return { round, opening, events };
}

const ofType = <T extends MiningEventRecord['messageType']>(events: MiningEventRecord[], type: T) =>
  events.filter(
    (event): event is Extract<MiningEventRecord, { messageType: T }> => event.messageType === type,
  );

test('lays out the ores without overlap, the precious ones deep down', () => {
  // The opening is taken before time moves, so it holds the complete first map.
  const { availableOres: ores } = play(700).opening;
  expect(ores.length).toBeGreaterThan(45);
  for (const [i, { center, radius }] of ores.entries()) {
    // Compares each pair once. Ores may touch, so a distance equal to both radii passes.
    for (const other of ores.slice(i + 1)) {
      const distance = Math.hypot(center.x - other.center.x, center.y - other.center.y);
      expect(distance).toBeGreaterThanOrEqual(radius + other.radius);
    }
  }
  expect(
    ores.filter((ore) => ore.kind !== 'normal').every((ore) => inChestZone(ore.center.y, ore.radius)),
  ).toBe(true);
});

test('no two kinds of ore bear the same name', () => {
  const { availableOres: ores } = play(700).opening;
  // If two kinds shared a name, there would be fewer names than mineral ids.
  const namesOf = (key: 'name' | 'mineralId') => new Set(ores.map((ore) => ore[key])).size;
  expect(namesOf('name')).toBe(namesOf('mineralId'));
});

test('a seed gives the same round in any time steps', () => {
  const coarse = play(700);
  const fine = play(100);
  expect(fine.events).toEqual(coarse.events);
  // Another seed must differ, or the equality above would prove nothing.
  expect(play(700, 6).events).not.toEqual(coarse.events);
});

test('pays for what comes home, and lays out a new map when little is left', () => {
  const { round, events } = play(700);
  const [ended] = ofType(events, 'MINING_ENDED');
  const { harvests, personalTotals } = ended!.miningEnded.result;
  // An empty hook returns without success and has no harvest.
  const returned = ofType(events, 'HOOK_RETURNED').filter((event) => event.hookReturned.success);
  expect(harvests).toEqual(returned.map((event) => event.hookReturned.harvest));
  for (const total of personalTotals) {
    const mine = harvests.filter((harvest) => harvest.memberId === total.memberId);
    expect(total).toMatchObject({
      count: mine.length,
      coin: mine.reduce((sum, harvest) => sum + harvest.coin, 0),
      silver: mine.reduce((sum, harvest) => sum + harvest.silver, 0),
    });
    expect(total.count).toBeGreaterThan(10);
  }
  const [refreshed] = ofType(events, 'MAP_REFRESHED');
  // The threshold counts ores other than chests; the one more is the map's chest, if it still lies
  // there.
  expect(refreshed!.mapRefreshed.removedOreIds.length).toBeLessThanOrEqual(REFRESH_THRESHOLD + 1);
  expect(round.state().sceneEpoch).toBe(1 + ofType(events, 'MAP_REFRESHED').length);
});

test('a hook stops at the edge of the first ore in its way', () => {
  const { opening, events } = play(700);
  const { oreId, position } = ofType(events, 'ORE_CAUGHT')[0]!.oreCaught;
  // The first catch is from the opening map, so its ore is found there.
  const { center, radius } = opening.availableOres.find((ore) => ore.oreId === oreId)!;
  const distance = Math.hypot(center.x - position.x, center.y - position.y);
  expect(distance).toBeCloseTo(radius + HOOK_HEAD_RADIUS, 6);
});

test('refuses a second shot, one at an old map and one after the end', () => {
  const round = new MiningServerRound({ players: ['7', '8'], durationMs: 1000 });
  // The first map has revision 1, so 2 is refused; next comes a member who does not play.
  expect(round.fire('7', 2)).toBeUndefined();
  expect(round.fire('9', 1)).toBeUndefined();
  expect(round.fire('7', 1)?.messageType).toBe('HOOK_FIRED');
  expect(round.fire('7', 1)).toBeUndefined();
  // The round ends at its deadline of 1000 ms, which is 1e9 ns, though time was asked to go to
  // 5000.
  expect(round.advance(5000).at(-1)).toMatchObject({
    miningEnded: { result: { reason: 'time_limit', finishedElapsedNs: 1e9 } },
  });
  expect(round.fire('8', 1)).toBeUndefined();
});
