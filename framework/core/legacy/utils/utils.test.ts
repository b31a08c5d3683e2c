/*
 * Checks the helpers for text, random numbers, animations and node pools. Fixed results are
 * compared exactly, while chance is tested by drawing many times and comparing the set of outcomes
 * seen. Animations run by playing the game for some seconds, and the pool tests load a real prefab
 * path through `GFM.PoolMgr`.
 */
import { describe, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { GFM } from '#framework/core/GFM';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import { FormatUtil } from './FormatUtil';
import { GameTools } from './GameTools';
import { RandomUtil } from './RandomUtil';
import { SeededRandom } from './SeededRandom';
import { VantorUtil } from './VantorUtil';

const resources = resourcesEachTest();
/**
 * With 2000 draws, an outcome of fair probability is practically certain to turn up, so `kinds`
 * can be compared with the full set.
 */
const many = <T>(draw: () => T) => Array.from({ length: 2000 }, draw);
const kinds = <T>(draw: () => T) => [...new Set(many(draw))].sort();

// Edge cases: 999,999 keeps the unit K although it rounds to 1000.0, the three dots count towards
// the limit of 5 but aren't cut at 2, and a filler of two characters may overshoot the width.
test.each([
  [FormatUtil.formatNumber(999), '999'],
  [FormatUtil.formatNumber(1500), '1.5K'],
  [FormatUtil.formatNumber(999_999), '1000.0K'],
  [FormatUtil.formatPower(2_000_000), '2M'],
  [FormatUtil.formatPower(3e15), '3000T'],
  [FormatUtil.formatPercent(0.256, 1), '25.6%'],
  [FormatUtil.truncate('abcdefgh', 5), 'ab...'],
  [FormatUtil.truncate('abcdefgh', 2), '...'],
  [FormatUtil.pad(7, 3, 'ab', false), '7abab'],
  [FormatUtil.pad(1234, 3), '1234'],
  [GameTools.subName('abcdef'), 'abcdef'],
  [GameTools.subName('a🌷b', 2), 'a🌷...'],
  [VantorUtil.hex2color('FF8000'), '#ff8000'],
])('%s reads %s', (text, expected) => {
  expect(text).toBe(expected);
});

describe('random numbers', () => {
  // The second column is the seed as a whole number: "ab" hashes to 97 · 131 + 98 = 12,805, and −7
  // becomes −7 + 233,280. The large seed times 9301 exceeds what a double holds exactly, hence the
  // BigInt reference.
  test.each([
    ['ab', 97n * 131n + 98n],
    [0, 0n],
    [1_800_000_000_123, 1_800_000_000_123n],
    [-7, 233_273n],
  ])('the seed %j starts exactly as whole numbers do', (seed, whole) => {
    expect(new SeededRandom(seed).random()).toBe(Number((9301n * whole + 49_297n) % 233_280n) / 233_280);
  });

  test('seeded draws keep to their ranges and weights', () => {
    // Matches only while nothing has drawn from the shared generator, because the first draw
    // replaces the text seed with a number.
    expect(GFM.RandomUtil.seed).toMatch(/^[0-9a-zA-Z]{8}$/);
    const random = new SeededRandom('garden');
    expect(kinds(() => random.getInt(5))).toEqual([0, 1, 2, 3, 4, 5]);
    expect(kinds(() => random.getInt(1.2, 3.8))).toEqual([2, 3]);
    // A weight of 0 must never win, not even for a draw of exactly 0. Here draws below 1 give
    // index 1, the rest up to 4 index 3.
    expect(kinds(() => random.randWeightIdx([0, 1, 0, 3]))).toEqual([1, 3]);
    expect(kinds(() => random.shuffle([1, 2, 3]).join(''))).toHaveLength(6);
  });

  test("the platform's draws reach every element and leave the list alone", () => {
    // Frozen, so that a shuffle in place would throw.
    const list = Object.freeze([1, 2, 3]);
    expect(kinds(() => SeededRandom.arrayRand(list))).toEqual(list);
    expect(kinds(() => RandomUtil.randomPick(list))).toEqual(list);
    expect(kinds(() => RandomUtil.randomSample(list, 2).join(''))).toHaveLength(6);
    expect(kinds(() => RandomUtil.weightedRandom(list, [1, 0, 2]))).toEqual([1, 3]);
    expect(RandomUtil.weightedRandom(list, [1])).toBeUndefined();
    expect(many(RandomUtil.randomColor).join('')).toMatch(/^(#[0-9a-f]{6})+$/);
    expect(RandomUtil.uuid()).toMatch(
      /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/,
    );
    // The 0 must be drawn again, as its logarithm is infinite. Then √(−2 · −2) = 2 and cos(2π ·
    // 0.5) = −1, so the result is 2 · −1 · 3 + 10 = 4.
    vi.spyOn(Math, 'random')
      .mockReturnValueOnce(0)
      .mockReturnValueOnce(Math.exp(-2))
      .mockReturnValueOnce(0.5);
    expect(RandomUtil.randomNormal(10, 3)).toBeCloseTo(4);
  });
});

describe('animations', () => {
  test('a card leans while it turns, and ends mirrored', async () => {
    const card = new Node();
    const seen: number[][] = [];
    const look = () => seen.push([card.scaleX, card.skewY, Math.sign(card.localMatrix().b)]);
    const flipped = GFM.VantorUtil.tween_Flip(card, 1, look, look);
    await resources.game.play(1.2);
    await flipped;
    // The first look comes at half time, edge-on and at full lean; the second comes at the end,
    // upright with the scale's sign reversed.
    expect(seen).toEqual([
      [0, -20, -1],
      [-1, 0, 0],
    ]);
  });

  test('a pulse goes on until it is switched off', async () => {
    const node = new Node();
    node.scale = 2;
    GFM.VantorUtil.tween_ScaleForever(node);
    await resources.game.play(2.5);
    GFM.VantorUtil.tween_ScaleForever(node, false);
    await resources.game.play(0.5);
    // The scale swings between 2 and 2.2 every half second, so 2.5 seconds end at a peak. Had the
    // pulse gone on, the last half second would have brought it back to 2.
    expect(node.scale).toBeCloseTo(2.2, 1);
  });
});

describe('pools', () => {
  const home = { key: 'home', prefabPath: 'scene/Home', initialSize: 1 };

  test('takers share one load, and no node is handed out twice or dead', async () => {
    const pools = GFM.PoolMgr;
    const load = vi.spyOn(GFM.ResMgr, 'loadAsset');
    const [a, b] = await Promise.all([pools.getAsync(home), pools.getAsync(home)]);
    expect([a?.name, a === b, load.mock.calls.length]).toEqual(['Home', false, 1]);
    // `a` goes back twice but must be kept once. `b` lies on top of the spare nodes when it dies,
    // so the next `get` has to skip it, and the one after that needs a new batch.
    for (const node of [a, a, b]) pools.put(node);
    b?.destroy();
    expect(a?.active).toBe(false);
    expect(pools.get('home')).toBe(a);
    expect(pools.get('home')).not.toBe(a);
  });

  test('releasing ends the spare nodes, and those in use when they come back', async () => {
    const resetHandler = vi.fn();
    const node = await GFM.PoolMgr.getAsync({ ...home, resetHandler });
    // The only node of the first batch is in use, so three more are made. Just these three reach
    // `resetHandler`.
    GFM.PoolMgr.preload('home', 3);
    GFM.PoolMgr.clearAll();
    expect([resetHandler.mock.calls.length, node?.isValid, GFM.PoolMgr.get('home')]).toEqual([3, true, null]);
    const stranger = new Node();
    for (const one of [node, stranger]) GFM.PoolMgr.put(one);
    expect([node?.isValid, stranger.isValid, stranger.active]).toEqual([false, true, true]);
    expect(resources.written()).toContain('Invalid node or node is not poolable');
  });

  test('a missing prefab fails the registration, and the key can be tried again', async () => {
    await expect(GFM.PoolMgr.getAsync({ ...home, prefabPath: 'gone' })).rejects.toThrow(
      'Prefab gone not found',
    );
    // Works because the failed attempt left neither a pool nor a pending entry under the key.
    expect(await GFM.PoolMgr.getAsync(home)).not.toBeNull();
  });
});
