/*
 * Checks how a settlement from the server is laid over the board's data, how a record with missing
 * or malformed fields is filled in, and how numbers are written. The two players 'a' and 'b' are
 * shared by the settlement cases, which vary only who is looking and how the two are related.
 */
import { expect, test } from 'vitest';
import { buildDemoSettleData } from './demoSettleData';
import { applyMiningSessionSettlement, normalizeMiningSettleData } from './MiningSettleData';
import type { MiningPlayerResult, MiningSessionSettlement, MiningSettleData } from './MiningSettleTypes';
import { formatSettleNum, formatSettlePlain } from './miningSettleTexts';

/**
 * The count of 9 differs from the single listed ore on purpose, so a test can tell whether the
 * server's count or the list was used.
 */
const player = (memberId: string, coin: number): MiningPlayerResult => ({
  memberId,
  coin,
  silver: 3,
  count: 9,
  ores: [{ order: 1, kind: 'diamond_mini', name: '钻石', icon: '', coin, rare: true }],
});

/**
 * Only 'b' has bonus coins, which makes 'a' the one player who can still be offered doubling.
 */
const settlement: MiningSessionSettlement = {
  sessionId: 's1',
  decisionId: '',
  revision: 1,
  players: [player('a', 100), player('b', 40)],
  doubleCoins: { a: 0, b: 40 },
};

const settle = (fields: Partial<MiningSettleData>) =>
  applyMiningSessionSettlement(
    buildDemoSettleData({ sessionId: 's1', selfMemberId: 'a', ...fields }),
    settlement,
  );

test("the server's numbers replace the board's", () => {
  const data = settle({});
  // The base is 100 + 40, and the bonus of 40 brings the round to 180. The doubling base covers
  // only the viewer 'a', hence 100.
  expect(data).toMatchObject({
    spectator: false,
    baseCoin: 140,
    relationBonus: 40,
    roundCoin: 180,
    roundSilver: 6,
    doubleBaseCoin: 100,
    showDoubleBtn: true,
    caster: { nick: expect.stringMatching(/./), memberId: 'a', coin: 100, oreCount: 9, rareCount: 1 },
    reeler: { memberId: 'b', rows: [{ name: '钻石 x1', coin: 40, mint: true }] },
  });
  expect(data.ores).toHaveLength(2);
});

test('cards go by member, else by seat', () => {
  const data = buildDemoSettleData({
    sessionId: 's1',
    caster: { memberId: 'b' },
    reeler: { memberId: 'gone' },
  });
  const settled = applyMiningSessionSettlement(data, settlement);
  expect(settled.caster.coin).toBe(40);
  // A member id that matches no player leaves the card as the same object; the seat is used only
  // when a card has no id.
  expect(settled.reeler).toBe(data.reeler);
});

// Either relation withdraws the offer, and so does a bonus already received: 'b' has 40 + 40 = 80
// coins. 'c' is not among the players, so it watches and sees the 180 of both.
test.each<[Partial<MiningSettleData>, object]>([
  [{ relation: 'cp' }, { showDoubleBtn: false }],
  [{ relation: 'friend' }, { showDoubleBtn: false }],
  [{ selfMemberId: 'b' }, { showDoubleBtn: false, doubleBaseCoin: 80 }],
  [{ selfMemberId: 'c' }, { showDoubleBtn: false, doubleBaseCoin: 180, spectator: true }],
])('with %o the offer is %o', (fields, expected) => {
  expect(settle(fields)).toMatchObject(expected);
});

test('the settlement of another session changes nothing', () => {
  const data = buildDemoSettleData({ sessionId: 's2' });
  // The very same object comes back, not an equal copy.
  expect(applyMiningSessionSettlement(data, settlement)).toBe(data);
});

test('a record with holes becomes one that can be shown', () => {
  // The reeler is missing altogether, and of the three rows only the one with a string as its name
  // can be shown.
  const holes = { sessionId: 's1', caster: { rows: [null, { name: 5 }, { name: 'x' }] }, roundCoin: 'x' };
  const data = normalizeMiningSettleData(holes as never);
  expect(data).toMatchObject({
    caster: { nick: '', coin: 0, rows: [{ name: 'x' }] },
    reeler: { nick: '', rows: [] },
    ores: [],
    roundCoin: 0,
  });
  // An absent doubling base stays absent and doesn't turn into 0.
  expect(data).not.toHaveProperty('doubleBaseCoin');
  // Normalizing twice must change nothing, or ores that are already grouped would be counted
  // wrongly.
  expect(normalizeMiningSettleData(data)).toEqual(data);
});

test('numbers as the settlement writes them', () => {
  // Negative and missing numbers become 0, and fractions are cut off, not rounded.
  expect([-5, 1234567.9, undefined].map(formatSettleNum)).toEqual(['0', '1,234,567', '0']);
  expect(formatSettlePlain(1234567.9)).toBe('1234567');
});
