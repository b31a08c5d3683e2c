export type Listener = (...args: never[]) => unknown;

interface Entry {
  listener: Listener;
  target: object | undefined;
  once: boolean;
}

/**
 * Named events with an optional target, which is both the `this` of the listener and what it can be
 * removed by. Listeners run at once, in the order in which they were added. The same pair is kept once.
 */
export class EventTarget {
  readonly #entries = new Map<string, Entry[]>();

  on(event: string, listener: Listener, target?: object): void {
    this.#add(event, { listener, target, once: false });
  }

  once(event: string, listener: Listener, target?: object): void {
    this.#add(event, { listener, target, once: true });
  }

  off(event: string, listener?: Listener, target?: object): void {
    const entries = this.#entries.get(event);
    if (!entries) return;
    this.#keep(event, listener ? entries.filter((e) => e.listener !== listener || e.target !== target) : []);
  }

  targetOff(target: object): void {
    for (const [event, entries] of this.#entries) {
      this.#keep(
        event,
        entries.filter((e) => e.target !== target),
      );
    }
  }

  hasListener(event: string): boolean {
    return this.#entries.has(event);
  }

  emit(event: string, ...args: unknown[]): void {
    const entries = this.#entries.get(event);
    if (!entries) return;
    for (const entry of entries) {
      // The lists are replaced, never changed, so this walk is safe; what was removed meanwhile is skipped.
      if (!this.#entries.get(event)?.includes(entry)) continue;
      if (entry.once) this.off(event, entry.listener, entry.target);
      entry.listener.apply(entry.target as never, args as never[]);
    }
  }

  #add(event: string, entry: Entry): void {
    const entries = this.#entries.get(event) ?? [];
    if (entries.some((e) => e.listener === entry.listener && e.target === entry.target)) return;
    this.#entries.set(event, [...entries, entry]);
  }

  #keep(event: string, entries: Entry[]): void {
    if (entries.length > 0) this.#entries.set(event, entries);
    else this.#entries.delete(event);
  }
}
