import { Component } from '#engine/scene/Component';
import { Change } from '#engine/scene/Node';

/** Something a node shows. A node shows one thing; children show more. */
export class View extends Component {
  override get enabled(): boolean {
    return super.enabled;
  }

  override set enabled(enabled: boolean) {
    if (enabled === super.enabled) return;
    super.enabled = enabled;
    this.changed('enabled');
  }

  /** Called after one of its values has changed. */
  protected changed(_name: string): void {
    this.node?.markChanged(Change.View);
  }
}

/**
 * The base of a view with these values: each can be read and set like a field, and setting one to
 * something new calls `changed`.
 */
export function viewWith<V extends object>(defaults: V): new () => View & V {
  class WithValues extends View {
    readonly values: V = { ...defaults };
  }
  for (const name of Object.keys(defaults) as (keyof V & string)[]) {
    Object.defineProperty(WithValues.prototype, name, {
      get(this: WithValues) {
        return this.values[name];
      },
      set(this: WithValues, value: V[typeof name]) {
        if (Object.is(value, this.values[name])) return;
        this.values[name] = value;
        this.changed(name);
      },
    });
  }
  return WithValues as unknown as new () => View & V;
}
