/*
 * Keeps a list of listeners for each event name and calls them in the order in which they were
 * added. A name whose last listener goes is deleted from the map, so `has` needs to look only for
 * the key.
 */
import { maskCredentials } from '#framework/core/helpers/maskCredentials';

interface Entry {
  callback: (...args: never[]) => unknown;
  /**
   * Serves as `this` in the callback and, together with it, identifies the listener for `off`.
   */
  target: object | undefined;
  once: boolean;
}

/** An emitter for single objects. A listener that throws is logged and the others still run. */
export class EventEmitter {
  private readonly _events = new Map<string, Entry[]>();

  on(name: string, callback: Entry['callback'], target?: object): void {
    this._add(name, { callback, target, once: false });
  }

  once(name: string, callback: Entry['callback'], target?: object): void {
    this._add(name, { callback, target, once: true });
  }

  /**
   * Without a callback the whole name is cleared, even if a target is given. With one, the target
   * must be the same as when the listener was added.
   */
  off(name: string, callback?: Entry['callback'], target?: object): void {
    if (callback) this._remove(name, (e) => e.callback === callback && e.target === target);
    else this._events.delete(name);
  }

  emit(name: string, ...args: unknown[]): void {
    // Goes through a copy, so a listener added meanwhile waits for the next emit, and one removed
    // meanwhile is still called in this one.
    for (const entry of [...(this._events.get(name) ?? [])]) {
      try {
        entry.callback.apply(entry.target as never, args as never[]);
      } catch (error) {
        console.error(`[EventEmitter] Error in event ${name}:`, maskCredentials(error));
      }
      // Reached after a throw too, so a failing listener also runs just once. Comparing the entry
      // itself spares a second registration of the same callback.
      if (entry.once) this._remove(name, (e) => e === entry);
    }
  }

  has(name: string): boolean {
    return this._events.has(name);
  }

  listenerCount(name: string): number {
    return this._events.get(name)?.length ?? 0;
  }

  removeAll(): void {
    this._events.clear();
  }

  offTarget(target: object): void {
    for (const name of [...this._events.keys()]) this._remove(name, (e) => e.target === target);
  }

  /**
   * Duplicates are kept: a callback added twice is called twice.
   */
  private _add(name: string, entry: Entry): void {
    const entries = this._events.get(name);
    if (entries) entries.push(entry);
    else this._events.set(name, [entry]);
  }

  private _remove(name: string, matches: (entry: Entry) => boolean): void {
    const left = (this._events.get(name) ?? []).filter((e) => !matches(e));
    if (left.length > 0) this._events.set(name, left);
    else this._events.delete(name);
  }
}
