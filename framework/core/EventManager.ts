import type { Listener } from '#engine/scene/EventTarget';
import { frequent } from '#framework/bridge/payloadForLog';
import { LoggerManager } from '#framework/core/LoggerManager';
import { program } from '#framework/core/program';

/**
 * The payloads of the games' own events on the bus; `null` for none. The file that names an event adds it with
 * `declare module '#framework/core/EventManager'`. Any other name is a message of the host, whose payload is unknown
 * until it was read.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the games' files
export interface BusEvents {}

type Payload<Name> = Name extends keyof BusEvents ? BusEvents[Name] : unknown;
type BusListener<Name> = (data: Payload<Name>, name: string) => unknown;
type EmitArgs<Name> = null extends Payload<Name> ? [data?: Payload<Name>] : [data: Payload<Name>];

interface Entry {
  func: Listener;
  target: object | undefined;
}

/**
 * The program's event bus. Unlike a model's listeners, the same pair may be registered more than once, and a
 * name that was ever listened to stays known. A listener gets the data and the event's name; what it throws
 * ends the emit and reaches the caller.
 */
export class EventManager {
  /** Exists only as a type: from it a component's `listen` knows the payloads. */
  declare readonly eventTypes?: { [Name in keyof BusEvents]: [data: BusEvents[Name], name: string] } & Record<
    string,
    [data: unknown, name: string]
  >;
  private readonly _observerMap = new Map<string, Set<Entry>>();

  async setup(): Promise<void> {
    program.getInstance(LoggerManager).log('EventMgr setup');
  }

  on<Name extends string>(name: Name, func: BusListener<Name>, target?: object): void {
    const entries = this._observerMap.get(name) ?? new Set();
    this._observerMap.set(name, entries.add({ func, target }));
  }

  /** Removes the first registration of the pair. */
  off(name: string, func: Listener, target?: object): void {
    const entries = this._observerMap.get(name);
    for (const entry of entries ?? []) {
      if (entry.func === func && entry.target === target) {
        entries?.delete(entry);
        return;
      }
    }
  }

  targetOff(target: object | undefined): void {
    // An absent target would match all listeners that have none.
    if (!target) return;
    for (const entries of this._observerMap.values()) {
      for (const entry of entries) if (entry.target === target) entries.delete(entry);
    }
  }

  emit<Name extends string>(name: Name, ...args: EmitArgs<Name>): void {
    const [data = null] = args;
    const entries = this._observerMap.get(name);
    if (!entries) {
      if (!frequent.has(name)) program.getInstance(LoggerManager).warn(`EventMgr emit key:${name} not found`);
      return;
    }
    // Those added meanwhile wait for the next emit, those removed meanwhile are left out.
    for (const entry of [...entries]) {
      if (entries.has(entry)) entry.func.call(entry.target as never, data as never, name as never);
    }
  }

  clear(): void {
    for (const entries of this._observerMap.values()) entries.clear();
    this._observerMap.clear();
  }
}
