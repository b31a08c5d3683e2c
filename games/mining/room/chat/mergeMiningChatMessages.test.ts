import { expect, test } from 'vitest';
import type { MiningChatMessage } from './MiningChatMessage';
import { equalMiningChatValues, mergeMiningChatMessages } from './mergeMiningChatMessages';

test('a message known by several ids becomes one, in the earliest place', () => {
  const stored: MiningChatMessage[] = [
    { id: 'a', localId: 'a', text: 'hi', sendStatus: 1 },
    { id: 'b', text: 'other' },
    { id: 'wire:x', wireId: 'wire:x', text: 'hi', name: 'Mia' },
  ];
  const incoming = { id: '9', localId: 'a', wireId: 'wire:x', sendStatus: 2, name: '' };
  expect(mergeMiningChatMessages(stored, [incoming, { id: '' }])).toEqual([
    { id: '9', localId: 'a', wireId: 'wire:x', text: 'hi', sendStatus: 2, name: '' },
    { id: 'b', text: 'other' },
  ]);
  expect(stored).toHaveLength(3);
});

test('a message that says nothing new keeps its record', () => {
  const stored = { id: 'a', text: 'hi', links: [{ start: 0, end: 2, uid: '1', name: 'hi' }] };
  const [same] = mergeMiningChatMessages([stored], [structuredClone(stored)]);
  expect(same).toBe(stored);
});

test('the oldest messages beyond the limit go', () => {
  const messages = Array.from({ length: 101 }, (_, index) => ({ id: `m${index}` }));
  expect(mergeMiningChatMessages([], messages)).toEqual(messages.slice(1));
});

test.each([
  [{ a: 1, b: [1, { c: 2 }] }, { b: [1, { c: 2 }], a: 1 }, true],
  [{ a: undefined }, {}, false],
  [{ a: undefined }, { b: undefined }, false],
  [[1, 2], [2, 1], false],
  [[], {}, false],
  [null, {}, false],
])('%o and %o: %s', (a, b, equal) => {
  expect(equalMiningChatValues(a, b)).toBe(equal);
});
