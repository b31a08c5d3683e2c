import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole } from '#framework/bridge/hostFixture';
import { EventManager } from '#framework/core/EventManager';

let bus: EventManager;
let calls: string[];
let written: () => string;

beforeEach(() => {
  written = captureConsole();
  bus = new EventManager();
  calls = [];
});

afterEach(() => vi.restoreAllMocks());

test('calls each registration with the data and the name, on its target', () => {
  const target = { name: 'popup' };
  function listener(this: { name: string }, data: unknown, name: string) {
    calls.push(`${this.name} ${name} ${data}`);
  }
  bus.on('a', listener, target);
  bus.on('a', listener, target);
  bus.off('a', listener);
  bus.emit('a');
  expect(calls).toEqual(['popup a null', 'popup a null']);
  bus.off('a', listener, target);
  bus.emit('a', 1);
  expect(calls).toHaveLength(3);
});

test('what changes during an emit is heard at its turn', () => {
  const say = (word: string) => () => calls.push(word);
  const [late, removed] = [say('late'), say('removed')];
  const once = () => {
    calls.push('once');
    bus.off('a', once);
    bus.off('a', removed);
    bus.on('a', late);
  };
  for (const listener of [once, say('next'), removed, say('last')]) bus.on('a', listener);
  bus.emit('a');
  bus.emit('a');
  expect(calls).toEqual(['once', 'next', 'last', 'next', 'last', 'late']);
});

test('an exception ends the emit and reaches the caller', () => {
  bus.on('a', () => {
    throw new Error('boom');
  });
  bus.on('a', () => calls.push('after'));
  expect(() => bus.emit('a')).toThrow('boom');
  expect(calls).toEqual([]);
});

test('warns only about names that nobody ever listened to', () => {
  const [popup, other] = [{}, {}];
  const listener = () => calls.push('heard');
  for (const name of ['a', 'b']) bus.on(name, listener, popup);
  bus.on('b', listener, other);
  bus.targetOff(popup);
  bus.emit('a');
  bus.emit('b');
  expect([calls, written()]).toEqual([['heard'], '']);
  bus.clear();
  bus.emit('a');
  expect(written()).toContain('EventMgr emit key:a not found');
});
