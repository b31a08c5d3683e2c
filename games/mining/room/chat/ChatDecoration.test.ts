import { expect, test } from 'vitest';
import { fitChatDecoration, placeChatDecoration } from './ChatDecoration';

test('a wide decoration shrinks in proportion', () => {
  expect(fitChatDecoration(28, 3, 100)).toEqual({ width: 84, height: 28 });
  expect(fitChatDecoration(28, 3, 42)).toEqual({ width: 42, height: 14 });
});

test('a piece wraps unless it starts its line', () => {
  expect(placeChatDecoration(60, 0, 40, 100, 4)).toEqual({ x: 60, line: 0, nextX: 104 });
  expect(placeChatDecoration(61, 0, 40, 100, 4)).toEqual({ x: 0, line: 1, nextX: 44 });
  expect(placeChatDecoration(0, 2, 400, 100, 4)).toEqual({ x: 0, line: 2, nextX: 404 });
});
