import { unlessCancelled } from './CancelledWork';
import type { Component } from './Component';
import type { Node } from './Node';

/** Components by execution order, then by the order in which they came. Safe to change while it is walked. */
class ComponentList {
  #members = new Set<Component>();
  #sorted: Component[] | undefined;

  add(component: Component): void {
    this.#members.add(component);
    this.#sorted = undefined;
  }

  delete(component: Component): void {
    if (this.#members.delete(component)) this.#sorted = undefined;
  }

  get size(): number {
    return this.#members.size;
  }

  each(work: (component: Component) => void): void {
    this.#sorted ??= [...this.#members].sort((a, b) => a.executionOrder - b.executionOrder);
    for (const component of this.#sorted) if (this.#members.has(component)) work(component);
  }
}

/** What the running game works through in each frame. One game runs at a time. */
export const loop = {
  /** Nodes that look different since the last drawing, each once. */
  changed: [] as Node[],
  starting: new ComponentList(),
  timed: new ComponentList(),
  updating: new ComponentList(),
  lateUpdating: new ComponentList(),
};

/** Runs one step of somebody's code: a failure is told and the frame goes on. Work that was called off is none. */
export function guarded(what: () => unknown, where: () => string): void {
  const report = unlessCancelled((error) => console.error(`[Engine] ${where()} failed:`, error));
  try {
    const result = what();
    if (result instanceof Promise) result.catch(report);
  } catch (error) {
    report(error);
  }
}
