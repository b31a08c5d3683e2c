import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { LocalStorage } from '#framework/core/LocalStorage';
import { pageStorage } from '#framework/core/pageStorage';

let written: () => string;

beforeEach(() => {
  written = captureConsole();
  pageStorage().clear();
  GFM.reset({ storagePrefix: 'mining_' });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('keeps JSON values under the prefix of the game', () => {
  LocalStorage.set('hasLaunched', true);
  LocalStorage.setUser(7, 'k', 1);
  expect(pageStorage().getItem('mining_hasLaunched')).toBe('true');
  expect(pageStorage().getItem('mining_user_7_k')).toBe('1');
  GFM.reset({ storagePrefix: 'restaurant_' });
  expect(LocalStorage.get('hasLaunched')).toBeUndefined();
});

test('only what was never stored or cannot be read gives the default', () => {
  LocalStorage.set('off', false);
  LocalStorage.set('none', null);
  // This text is cut off, so `JSON.parse` throws and `get` answers with 5 after logging. The key
  // "new" also gives 5, but because `getItem` finds null there, which logs nothing.
  pageStorage().setItem('mining_odd', '{"a"');
  expect(['off', 'none', 'odd', 'new'].map((key) => LocalStorage.get<unknown>(key, 5))).toEqual([
    false,
    null,
    5,
    5,
  ]);
  expect(written()).toContain('[LocalStorage] Get error:');
});

test('clears this game alone', () => {
  for (const key of ['a', 'b', 'c']) LocalStorage.set(key, 1);
  pageStorage().setItem('other', '1');
  LocalStorage.clear();
  expect([pageStorage().length, pageStorage().getItem('other')]).toEqual([1, '1']);
});

test('where the page refuses its storage, the game remembers until it ends', () => {
  // Kept so that the real storage can be put back; it is undefined when the global object has no
  // such property of its own.
  const before = Object.getOwnPropertyDescriptor(globalThis, 'localStorage');
  const refuse = () => {
    throw new DOMException('The operation is insecure.', 'SecurityError');
  };
  Object.defineProperty(globalThis, 'localStorage', { configurable: true, get: refuse });
  // Runs even when an expectation below fails, so the refusing getter can't leak into later tests.
  // Deleting it works because it was defined as configurable.
  onTestFinished(() => {
    Reflect.deleteProperty(globalThis, 'localStorage');
    if (before) Object.defineProperty(globalThis, 'localStorage', before);
  });
  LocalStorage.set('a', 1);
  expect(LocalStorage.get('a', 2)).toBe(1);
  LocalStorage.remove('a');
  expect(LocalStorage.get('a', 2)).toBe(2);
});

test('a full storage fails nobody', () => {
  const refuse = () => {
    throw new Error('full');
  };
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse });
  LocalStorage.set('a', 1);
  expect(LocalStorage.get('a', 2)).toBe(2);
  expect(written()).toContain('[LocalStorage] Set error:');
});

test('knows the current member until the program ends', () => {
  LocalStorage.setForCurrentUser('k', 1);
  expect(written()).toContain('[LocalStorage] No current user set');
  LocalStorage.setCurrentUser('7');
  LocalStorage.setForCurrentUser('k', 2);
  expect([LocalStorage.getForCurrentUser('k', 0), LocalStorage.getUser(7, 'k', 0)]).toEqual([2, 2]);
  // A reset empties the remembered member id, so the default 0 comes back without the storage
  // being read.
  GFM.reset({ storagePrefix: 'mining_' });
  expect(LocalStorage.getForCurrentUser('k', 0)).toBe(0);
});
