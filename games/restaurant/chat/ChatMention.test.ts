/*
 * Checks that a click parameter can be built and read back, and that mentions are matched to their
 * places in a text. The expected mentions name just the fields that matter to a case, because
 * `toMatchObject` ignores the rest.
 */
import { expect, test } from 'vitest';
import {
  buildAtClickParam,
  normalizeAtMentions,
  parseAtClickParam,
} from '#games/restaurant/chat/ChatMention';

test('a click on a name leads back to the member', () => {
  // The name holds a space and a bar on purpose: both must be encoded, or the bar would look like
  // the separator.
  const param = buildAtClickParam(' 42 ', '小 鱼|1');
  expect(param).toMatch(/^id:42\|[\w%]+$/);
  expect(parseAtClickParam(param!)).toEqual({ memberId: '42', nickname: '小 鱼|1' });
  expect(buildAtClickParam(42)).toBe('id:42');
  // "0" stands for no member, so even a name doesn't help.
  expect(buildAtClickParam('0', 'Mia')).toBeNull();
  expect(buildAtClickParam(42, 'Mia\ud83d')).toBe('id:42|Mia');
});

// "100%" is no valid encoding and comes back as it is. The word for everyone is never a nickname.
test.each([
  ['', null],
  [undefined, null],
  ['所有人', null],
  [' Mia ', { nickname: 'Mia' }],
  ['id:0|Mia', { nickname: 'Mia' }],
  ['id: 7 |100%', { memberId: '7', nickname: '100%' }],
  ['id:7|所有人', { memberId: '7' }],
])('reads the click parameter %j as %j', (param, target) => {
  expect(parseAtClickParam(param)).toEqual(target);
});

const TEXT = 'hi @Mia and @所有人';
// Positions given as strings are passed over for a search by name. Of two overlapping mentions the
// one that starts first stays, though it is listed second.
test.each<[unknown, unknown[]]>([
  [undefined, []],
  [[null, 'x', {}], []],
  [
    [{ nickname: 'Mia', id: 7, member_id: 9 }],
    [{ start: 3, end: 7, id: '7', memberId: '9', nickname: 'Mia' }],
  ],
  [[{ nickname: 'Mia', memberId: '9', id: 0 }], [{ id: undefined, memberId: '9' }]],
  [[{ is_all: true, start: 5, end: 5 }], [{ start: 12, end: 16, nickname: '所有人', isAll: true }]],
  [[{ start: 12, end: 99 }], [{ start: 12, end: 16, nickname: '所有人', isAll: false }]],
  [[{ nickname: 'Mia', start: '12', end: '16' }], [{ start: 3, end: 7 }]],
  [[{ start: 4, end: 7 }], []],
  [[{ start: 99, end: 100 }], []],
  [[{ nickname: 'Bo' }], []],
  [
    [
      { start: 12, end: 16 },
      { start: 3, end: 14 },
    ],
    [{ start: 3, end: 14 }],
  ],
])('finds the mentions %j in the text', (mentions, found) => {
  const result = normalizeAtMentions(TEXT, mentions);
  expect(result).toHaveLength(found.length);
  expect(result).toMatchObject(found);
});

test('a line may begin with a mention', () => {
  expect(normalizeAtMentions('@Mia hi', [{ nickname: 'Mia' }])).toMatchObject([{ start: 0, end: 4 }]);
});
