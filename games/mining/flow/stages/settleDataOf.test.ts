import { beforeEach, expect, test } from 'vitest';
import type { MiningRoundResult } from '#games/mining/board/MiningRoundResult';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { settleDataOf } from './settleDataOf';

let s: Screens;
beforeEach(async () => {
  s = await startScreens();
  s.seat([2, 3], 3);
});

const player = (memberId: string, coin: number) => ({ memberId, ores: [], coin, silver: 5, count: 1 });

function resultOf([left, right]: string[], spectator = false): MiningRoundResult {
  const players = [player(left!, 100), player(right!, 30)];
  return { players, ores: [], coin: spectator ? 130 : 30, silver: 5, spectator };
}

test.each([
  ['none', false, { roundCoin: 130, relationBonus: 0, doubleBaseCoin: 30, showDoubleBtn: true }],
  ['none', true, { roundCoin: 130, relationBonus: 0, doubleBaseCoin: 130, showDoubleBtn: false }],
  ['friend', false, { roundCoin: 260, relationBonus: 130, doubleBaseCoin: 60, showDoubleBtn: false }],
])('the coins with the relation "%s" (a spectator: %s)', (type, spectator, expected) => {
  s.mic.setRelation({ type });
  expect(settleDataOf('s1', resultOf(['m2', 'm3'], spectator))).toMatchObject({
    ...expected,
    baseCoin: 130,
    roundSilver: 10,
  });
});

test.each([
  ['goes by member, wherever they sit now', ['m3', 'm2'], ['丙同学', '乙同学']],
  ["never takes the name of who has taken a player's seat", ['m2', 'gone'], ['乙同学', '3号麦']],
  ['goes by seat in a local round', ['', ''], ['乙同学', '丙同学']],
])('a card %s', (_, members, nicks) => {
  const { caster, reeler } = settleDataOf('s1', resultOf(members));
  expect([caster.nick, reeler.nick]).toEqual(nicks);
});

test("the double offer is about the other player's seat", () => {
  s.mic.applySeats(s.mic.seats.map((seat) => ({ ...seat, encId: `u${seat.micNum}` })));
  expect(settleDataOf('s1', resultOf(['m2', 'm3'])).doublePeerMemberId).toBe('u2');
});
