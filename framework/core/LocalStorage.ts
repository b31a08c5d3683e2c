import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { pageStorage } from '#framework/core/pageStorage';
import { eachProgram, program } from '#framework/core/program';

let currentUserId: string;
eachProgram(() => {
  currentUserId = '';
});

const stored = (key: string) => program.profile.storagePrefix + key;
const ofUser = (memberId: string | number, key: string) => `user_${memberId}_${key}`;

/** The game's own settings and one-time flags on the device, as JSON values. `set` and `get` never throw. */
export class LocalStorage {
  static set(key: string, value: unknown): void {
    try {
      pageStorage().setItem(stored(key), JSON.stringify(value));
    } catch (error) {
      console.error('[LocalStorage] Set error:', error);
    }
  }

  /** The stored value, be it false or null; the default only when there is none that can be read. */
  static get<T>(key: string, defaultValue: T): T;
  static get(key: string): unknown;
  static get(key: string, defaultValue?: unknown): unknown {
    try {
      const text = pageStorage().getItem(stored(key));
      return text === null ? defaultValue : JSON.parse(text);
    } catch (error) {
      console.error('[LocalStorage] Get error:', maskCredentials(error));
      return defaultValue;
    }
  }

  static remove(key: string): void {
    pageStorage().removeItem(stored(key));
  }

  /** Removes what this game stored and nothing else. */
  static clear(): void {
    const storage = pageStorage();
    const keys = Array.from({ length: storage.length }, (_, index) => storage.key(index) ?? '');
    for (const key of keys) if (key.startsWith(stored(''))) storage.removeItem(key);
  }

  static setUser(memberId: string | number, key: string, value: unknown): void {
    LocalStorage.set(ofUser(memberId, key), value);
  }

  static getUser<T>(memberId: string | number, key: string, defaultValue: T): T {
    return LocalStorage.get(ofUser(memberId, key), defaultValue);
  }

  /** Remembers the member for the two operations below; "" is none. */
  static setCurrentUser(memberId: string): void {
    currentUserId = memberId;
  }

  static setForCurrentUser(key: string, value: unknown): void {
    if (currentUserId) LocalStorage.setUser(currentUserId, key, value);
    else console.warn('[LocalStorage] No current user set');
  }

  static getForCurrentUser<T>(key: string, defaultValue: T): T {
    return currentUserId ? LocalStorage.getUser(currentUserId, key, defaultValue) : defaultValue;
  }
}
