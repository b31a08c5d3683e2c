import { MemoryStorage } from '#framework/core/pageStorage';

/** How a page's storage can fail the game. */
export const STORAGE_TROUBLES = ['blocked', 'full', 'damaged'] as const;

export type StorageTrouble = (typeof STORAGE_TROUBLES)[number];

/** What an older version of the game, or half a write, may have left behind. */
const JUNK = ['{"a":[nul', '7', 'null', '{"length":-1}', '"x"', '[]', ''];

/** Gives one run a storage of its own. `trouble` begins when it is called. */
export function offerStorage() {
  const before = Object.getOwnPropertyDescriptor(globalThis, 'localStorage');
  const storage = new MemoryStorage();
  let isBlocked = false;
  const get = () => {
    if (isBlocked) throw new DOMException('The operation is insecure.', 'SecurityError');
    return storage;
  };
  Object.defineProperty(globalThis, 'localStorage', { configurable: true, get });
  return {
    trouble(how: StorageTrouble): void {
      isBlocked = how === 'blocked';
      if (how === 'damaged') storage.getItem = (key) => JUNK[key.length % JUNK.length]!;
      if (how === 'full')
        storage.setItem = () => {
          throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
        };
    },
    end(): void {
      Reflect.deleteProperty(globalThis, 'localStorage');
      if (before) Object.defineProperty(globalThis, 'localStorage', before);
    },
  };
}
