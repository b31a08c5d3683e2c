import { Tween } from '#engine/tween/Tween';
import { guarded, loop } from './loop';
import type { Node } from './Node';

export type ComponentClass<T extends Component = Component> = new () => T;

interface Timer {
  work: () => unknown;
  left: number;
  interval: number | undefined;
}

/** What `listen` can subscribe to: an `EventTarget`, or the like of one, such as the event bus. */
interface Emitter<Events> {
  readonly eventTypes?: Events;
  on(event: never, listener: never, target?: object): void;
  off(event: never, listener: never, target?: object): void;
}

/**
 * Behaviour or looks of a node. Whatever runs for a component (timers, tweens, listeners) is started
 * through it and ends with it. After an `await`, a component first asks whether it `isValid`.
 */
export class Component {
  node!: Node;

  #enabled = true;
  #loaded = false;
  #started = false;
  #awake = false;
  #ended = false;
  #timers: Timer[] = [];
  #endings = new Set<() => void>();

  /** Those with a lower number go first when several load, start or update together. */
  get executionOrder(): number {
    return 0;
  }

  /** At once when its node first becomes active in the hierarchy. */
  onLoad?(): unknown;
  onEnable?(): void;
  /** Once, before its first `update`. */
  start?(): unknown;
  update?(seconds: number): void;
  lateUpdate?(seconds: number): void;
  onDisable?(): void;
  onDestroy?(): void;

  get isValid(): boolean {
    return !this.#ended;
  }

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(enabled: boolean) {
    if (enabled === this.#enabled) return;
    this.#enabled = enabled;
    if (enabled && this.node.activeInHierarchy) this._wake();
    else this._sleep();
  }

  /** Sets several of its values at once. */
  set<T extends Component>(this: T, values: Partial<T>): T {
    return Object.assign(this, values);
  }

  // --- what runs for it

  /** Calls `work` again and again while the component is active. Returns what stops it. */
  every(seconds: number, work: () => unknown): () => void {
    return this.#time({ work, left: seconds, interval: seconds });
  }

  /** Calls `work` once, after so much time in which the component was active. Returns what stops it. */
  after(seconds: number, work: () => unknown): () => void {
    return this.#time({ work, left: seconds, interval: undefined });
  }

  nextFrame(work: () => unknown): () => void {
    return this.after(0, work);
  }

  /** Settles after so much active time, and also when the component ends. */
  wait(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      const done = () => {
        this.#endings.delete(done);
        resolve();
      };
      this.atEnd(done);
      this.after(seconds, done);
    });
  }

  tween<T extends object>(target: T): Tween<T> {
    const tween = new Tween(target, this);
    const stop = () => tween.stop();
    this.atEnd(stop);
    tween.onEnd(() => this.#endings.delete(stop));
    return tween;
  }

  /** Subscribes with this component as the listener's `this`. Returns what ends it earlier. */
  listen<E extends Record<string, unknown[]>, K extends keyof E & string>(
    emitter: Emitter<E>,
    event: K,
    listener: (...args: E[K]) => unknown,
  ): () => void {
    const stop = () => {
      this.#endings.delete(stop);
      emitter.off(event as never, listener as never, this);
    };
    emitter.on(event as never, listener as never, this);
    this.atEnd(stop);
    return stop;
  }

  /** Has something done when the component ends, whatever ends it; at once if it has ended already. */
  atEnd(work: () => void): void {
    if (this.#ended) work();
    else this.#endings.add(work);
  }

  // --- driven by its node

  _load(): void {
    if (this.#loaded || this.#ended || !this.node.activeInHierarchy) return;
    this.#loaded = true;
    if (this.onLoad) guarded(() => this.onLoad?.(), this.#where('onLoad'));
  }

  _wake(): void {
    this._load();
    if (this.#awake || this.#ended || !this.#enabled || !this.node.activeInHierarchy) return;
    this.#awake = true;
    if (this.start && !this.#started) loop.starting.add(this);
    if (this.update) loop.updating.add(this);
    if (this.lateUpdate) loop.lateUpdating.add(this);
    if (this.#timers.length > 0) loop.timed.add(this);
    if (this.onEnable) guarded(() => this.onEnable?.(), this.#where('onEnable'));
  }

  _sleep(): void {
    if (!this.#awake) return;
    this.#awake = false;
    for (const list of [loop.starting, loop.updating, loop.lateUpdating, loop.timed]) list.delete(this);
    if (this.onDisable) guarded(() => this.onDisable?.(), this.#where('onDisable'));
  }

  _end(): void {
    if (this.#ended) return;
    this._sleep();
    this.#ended = true;
    this.#timers = [];
    for (const work of [...this.#endings]) guarded(work, this.#where('clean-up'));
    this.#endings.clear();
    if (this.#loaded && this.onDestroy) guarded(() => this.onDestroy?.(), this.#where('onDestroy'));
  }

  _runStart(): void {
    loop.starting.delete(this);
    this.#started = true;
    guarded(() => this.start?.(), this.#where('start'));
  }

  _runUpdate(seconds: number): void {
    if (this.#begin()) guarded(() => this.update?.(seconds), this.#where('update'));
  }

  _runLateUpdate(seconds: number): void {
    if (this.#begin()) guarded(() => this.lateUpdate?.(seconds), this.#where('lateUpdate'));
  }

  _runTimers(seconds: number): void {
    for (const timer of [...this.#timers]) {
      if (!this.#awake || !this.#timers.includes(timer)) continue;
      timer.left -= seconds;
      // A tiny rest of rounding must not cost a whole frame.
      if (timer.left > 1e-6) continue;
      if (timer.interval === undefined) this.#drop(timer);
      else timer.left = Math.max(timer.left + timer.interval, 0);
      guarded(timer.work, this.#where('timer'));
    }
  }

  /** One that woke in the middle of a frame still starts before it updates. Says whether it may go on. */
  #begin(): boolean {
    if (this.start && !this.#started) this._runStart();
    return this.#awake;
  }

  #time(timer: Timer): () => void {
    if (!this.#ended) {
      this.#timers.push(timer);
      if (this.#awake) loop.timed.add(this);
    }
    return () => this.#drop(timer);
  }

  #drop(timer: Timer): void {
    this.#timers = this.#timers.filter((other) => other !== timer);
    if (this.#timers.length === 0) loop.timed.delete(this);
  }

  #where(hook: string): () => string {
    return () => `${this.constructor.name}.${hook} on "${this.node.name}"`;
  }
}
