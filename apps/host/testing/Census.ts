/*
 * Counts what a running game holds on to, so that counts from two moments can be compared.
 * Subscriptions, repeating timers and list lengths are noted by wrapping methods on the engine's
 * prototypes; nodes, tweens and the event bus are read directly when asked. What was subscribed or
 * started before the census was made is missing from the notes, so make it before the play that it
 * should watch.
 */
import { vi } from 'vitest';
import { Component } from '#engine/scene/Component';
import { EventTarget } from '#engine/scene/EventTarget';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { pathOf } from '#engine/testing/shown';
import { tweens } from '#engine/tween/tweens';
import { ListView } from '#engine/view/ListView';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { AndroidBackManager } from '#framework/ui/AndroidBackManager';
import { UILayer } from '#framework/ui/UILayer';

/** How many there are of each thing, as "timers on /Scene/Map". */
export type Counts = Record<string, number>;

interface Subscription {
  emitter: object;
  event: string;
  listener: unknown;
  target: unknown;
}

const isDead = (thing: unknown) => (thing instanceof Node || thing instanceof Component) && !thing.isValid;
/** The list whose content this node is. */
const listOver = (node: Node | null) => node?.parent?.getComponent(ListView);

/** Siblings of one name count together, but for the cells of a list, which makes them as it needs them. */
function nameOf(thing: object): string {
  // The root's name is empty, so its child `Scene` is named "/Scene". Anything that is no node
  // goes by its class, and all of one class count together.
  if (!(thing instanceof Node)) return thing.constructor.name;
  if (!thing.parent) return '';
  return listOver(thing.parent) ? pathOf(thing) : `${nameOf(thing.parent)}/${thing.name}`;
}

/**
 * Finds leaks in any running game. Subscriptions and repeating timers are private to their owners, so they are
 * counted from outside, from the making of the census until its `end`.
 */
export class Census {
  /**
   * Puts back the methods that were found at the making. Censuses that overlap must therefore end
   * in reverse order, or the later one would restore the wrappers of the earlier.
   */
  readonly end: () => void;
  private readonly _subscriptions = new Map<object, Subscription[]>();
  private readonly _timers = new WeakMap<Component, Set<object>>();
  /** The most entries that a list has had. It keeps its cells when it gets shorter. */
  private readonly _mostEntries = new WeakMap<ListView, number>();

  constructor() {
    const ends = [this._watchSubscriptions(), this._watchTimers(), this._watchLists()];
    this.end = () => {
      for (const end of ends) end();
    };
  }

  /** Counts by place, since totals also rise while a game makes its parts at their first use. */
  count(): Counts {
    const counts: Counts = {};
    const add = (name: string, by = 1) => {
      counts[name] = (counts[name] ?? 0) + by;
    };
    for (const node of Game.running.root.walk()) {
      const path = pathOf(node);
      const list = listOver(node);
      // A list's cells are not growth. After 8 entries and then 3 it still has 8 cells, and 8 less
      // 8 gives 0, where the present count would show 5 nodes too many.
      const cells = list ? (this._mostEntries.get(list) ?? list.count) : 0;
      add(`nodes below ${nameOf(node)}`, Math.max(0, node.children.length - cells));
      add(`components on ${path}`, node.components.length);
      for (const component of node.components)
        add(`timers on ${path}`, this._timers.get(component)?.size ?? 0);
    }
    for (const { emitter, event } of this._standing()) add(`listeners to "${event}" of ${nameOf(emitter)}`);
    for (const { target } of tweens) add(`tweens of ${nameOf(target)}`);
    // The handlers and the timers are private fields, read by name. If one is renamed, this throws
    // instead of counting nothing.
    add('back key handlers', Reflect.get(AndroidBackManager, '_handlers').length);
    add('clock timers', vi.getTimerCount() + Reflect.get(App.instance.timerManager, '_timers').size);
    return counts;
  }

  /** What must not be there in a game at rest. */
  strays(): string[] {
    // A dead target on a living emitter is the leak: the emitter still holds it and would still
    // call it.
    const listening = this._standing().filter(({ target }) => isDead(target));
    const moved = [...tweens].filter(({ target }) => isDead(target));
    const above = App.instance.uiManager.getLayerRoot(UILayer.Toast).children;
    return [
      ...listening.map(
        ({ target, event }) => `a dead ${Object(target).constructor.name} listens to "${event}"`,
      ),
      ...moved.map(({ target }) => `a tween moves the dead ${Reflect.get(target, 'name')}`),
      ...above.map(({ name }) => `${name} stays above everything`),
      ...(Game.running.input.touchCount > 0 ? ['a finger is still down'] : []),
    ];
  }

  private _standing(): Subscription[] {
    // A destroyed node's subscriptions go with it, so they are dropped before they are counted.
    // Deleting the current key while walking a Map is allowed.
    for (const emitter of this._subscriptions.keys())
      if (emitter instanceof Node && !emitter.isValid) this._subscriptions.delete(emitter);
    // The bus has a map of its own and is not seen by the wrappers below, so its observers are
    // turned into the same shape here.
    const bus: Map<string, Set<{ func: unknown; target: unknown }>> = Reflect.get(
      GFM.EventMgr,
      '_observerMap',
    );
    const onBus = [...bus].flatMap(([event, observers]) =>
      [...observers].map(({ func, target }) => ({ emitter: GFM.EventMgr, event, listener: func, target })),
    );
    return [...[...this._subscriptions.values()].flat(), ...onBus];
  }

  private _watchSubscriptions(): () => void {
    const all = this._subscriptions;
    // Besides dropping what matches, this leaves an array for the emitter even if it had none;
    // `on` relies on that when it pushes.
    const forget = (emitter: object, isMeant: (one: Subscription) => boolean) =>
      all.set(emitter, all.get(emitter)?.filter((one) => !isMeant(one)) ?? []);
    const { on, off, targetOff } = EventTarget.prototype;
    Object.assign(EventTarget.prototype, {
      on(this: EventTarget, event: string, listener: () => void, target?: object) {
        // The same event, listener and target count once, however often they are subscribed.
        forget(this, (one) => one.event === event && one.listener === listener && one.target === target);
        all.get(this)!.push({ emitter: this, event, listener, target });
        on.call(this, event, listener, target);
      },
      off(this: EventTarget, event: string, listener?: () => void, target?: object) {
        // Without a listener, all subscriptions to the event go, whatever their target.
        forget(
          this,
          (one) => one.event === event && (!listener || (one.listener === listener && one.target === target)),
        );
        off.call(this, event, listener, target);
      },
      targetOff(this: EventTarget, target: object) {
        forget(this, (one) => one.target === target);
        targetOff.call(this, target);
      },
    });
    return () => Object.assign(EventTarget.prototype, { on, off, targetOff });
  }

  private _watchTimers(): () => void {
    const timers = this._timers;
    const { every } = Component.prototype;
    Component.prototype.every = function (seconds, work) {
      const stop = every.call(this, seconds, work);
      const running = timers.get(this) ?? new Set();
      // The engine's stop function stands for the timer: it is in the set until the wrapper around
      // it is called. The map is weak, so that the census itself keeps no component alive.
      timers.set(this, running.add(stop));
      return () => {
        running.delete(stop);
        stop();
      };
    };
    return () => Object.assign(Component.prototype, { every });
  }

  private _watchLists(): () => void {
    const most = this._mostEntries;
    const { fill } = ListView.prototype;
    ListView.prototype.fill = function (count) {
      // Noted before the list is filled, while `this.count` is still the earlier number. So
      // entries from before the census count too.
      most.set(this, Math.max(count, most.get(this) ?? this.count));
      fill.call(this, count);
    };
    return () => Object.assign(ListView.prototype, { fill });
  }
}
