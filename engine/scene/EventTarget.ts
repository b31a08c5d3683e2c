export type Listener = (...args: never[]) => unknown;

interface Entry {
  listener: Listener;
  target: object | undefined;
  once: boolean;
}

/**
 * Named events with an optional target, which is both the `this` of the listener and what it can be
 * removed by. Listeners run at once, in the order in which they were added. The same pair is kept once.
 * `Events` names the events with their arguments.
 */
export class EventTarget<Events extends Record<string, unknown[]> = Record<string, never[]>> {
  /** Never set: lets the compiler find the event types of a derived class. */
  declare readonly eventTypes?: Events;
  // Most nodes never get a listener, so the map comes with the first.
  #entries?: Map<string, Entry[]>;

  on<K extends keyof Events & string>(event: K, listener: (...args: Events[K]) => unknown, target?: object) {
    this.#add(event, { listener, target, once: false });
  }

  once<K extends keyof Events & string>(
    event: K,
    listener: (...args: Events[K]) => unknown,
    target?: object,
  ) {
    this.#add(event, { listener, target, once: true });
  }

  /** Without a listener, all listeners of the event go. */
  off<K extends keyof Events & string>(
    event: K,
    listener?: (...args: Events[K]) => unknown,
    target?: object,
  ) {
    const entries = this.#entries?.get(event);
    if (!entries) return;
    this.#keep(event, listener ? entries.filter((e) => e.listener !== listener || e.target !== target) : []);
  }

  targetOff(target: object): void {
    for (const [event, entries] of this.#entries ?? []) {
      this.#keep(
        event,
        entries.filter((e) => e.target !== target),
      );
    }
  }

  hasListener(event: keyof Events & string): boolean {
    return this.#entries?.has(event) ?? false;
  }

  emit<K extends keyof Events & string>(event: K, ...args: Events[K]): void {
    const entries = this.#entries?.get(event);
    if (!entries) return;
    for (const entry of entries) {
      // The lists are replaced, never changed, so this walk is safe; what was removed meanwhile is skipped.
      const current = this.#entries?.get(event);
      if (current !== entries && !current?.includes(entry)) continue;
      if (entry.once)
        this.#keep(
          event,
          (current ?? []).filter((e) => e !== entry),
        );
      entry.listener.apply(entry.target as never, args as unknown[] as never[]);
    }
  }

  #add(event: string, entry: Entry): void {
    this.#entries ??= new Map();
    const entries = this.#entries.get(event) ?? [];
    if (entries.some((e) => e.listener === entry.listener && e.target === entry.target)) return;
    this.#entries.set(event, [...entries, entry]);
  }

  #keep(event: string, entries: Entry[]): void {
    if (entries.length > 0) this.#entries?.set(event, entries);
    else this.#entries?.delete(event);
  }
}
