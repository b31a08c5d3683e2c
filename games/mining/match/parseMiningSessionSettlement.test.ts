/*
 * Hands raw results to the parser and compares the whole settlement, then checks what gives null.
 * The one payload mixes both spellings of the field names, numbers sent as text, repeats and junk;
 * the null cases after the first change a single field of it.
 */
import { expect, test } from 'vitest';
import { parseMiningSessionSettlement } from './parseMiningSessionSettlement';

/**
 * Player 7 comes twice: the first entry gives the coins, '12.9' cut to 12, and the last one the
 * double coins, 6. The second harvest repeats capture c1 and isn't counted, so player 8 ends with
 * two ores, and his coins stay at the 300 of his entry although the ores alone are worth 7200.
 */
const result = {
  session_id: ' s1 ',
  terminal_reason: 'NORMAL',
  revision: '3',
  players: [
    { member_id: 7, base_coin: '12.9', silver: -4, double_coin: 5 },
    { member_id: ' ', base_coin: 999 },
    { memberId: '8', baseCoin: 300 },
    { member_id: 7, base_coin: 1, double_coin: 6 },
    null,
  ],
  harvests: [
    {
      capture_id: 'c1',
      ore_id: 'o1',
      member_id: 8,
      mineral_id: 30,
      coin: 200,
      category: 3,
      spec: 4,
      name: 'Argent',
    },
    { capture_id: 'c1', member_id: 8, coin: 200 },
    { ore_id: 'o2', member_id: 8, kind: 3, coin: 7000, chest_reward: { chest_id: 5, name: '鎏金宝箱' } },
    { member_id: 9, coin: 1 },
    'junk',
  ],
};

test('a finished match', () => {
  expect(parseMiningSessionSettlement(result)).toEqual({
    sessionId: 's1',
    decisionId: '',
    revision: 3,
    doubleCoins: { 7: 6, 8: 0 },
    players: [
      { memberId: '7', coin: 12, silver: 0, count: 0, ores: [] },
      {
        memberId: '8',
        coin: 300,
        silver: 0,
        count: 2,
        ores: [
          {
            order: 1,
            kind: 'silver_large',
            mineralId: '30',
            name: 'Argent',
            icon: '',
            coin: 200,
            silver: 0,
            rare: false,
          },
          {
            order: 2,
            kind: 'chest_gold',
            mineralId: 'chest:5',
            name: '鎏金宝箱',
            icon: '',
            coin: 7000,
            silver: 0,
            rare: true,
          },
        ],
      },
    ],
  });
});

// The reason has to match to the letter, so lower case or a leading space fails, although a
// session id may have spaces around it.
test.each([
  [null],
  [{ ...result, session_id: ' ' }],
  [{ ...result, terminal_reason: 'normal' }],
  [{ ...result, terminal_reason: ' NORMAL' }],
  [{ ...result, terminal_reason: 'PLAYER_EXIT' }],
  [{ ...result, players: {} }],
  [{ ...result, players: [{ base_coin: 5 }] }],
])('no settlement: case %#', (payload) => {
  expect(parseMiningSessionSettlement(payload)).toBeNull();
});
