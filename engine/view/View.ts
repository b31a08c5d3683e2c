import { Component } from '#engine/scene/Component';
import { Change } from '#engine/scene/Node';

/** Something a node shows. A node shows one thing; children show more. */
export class View extends Component {
  /** What has changed so far while several values are set together. */
  #changes: string[] | null = null;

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

  /** Called once after values have changed, however many were set together. */
  protected arrange(): void {}

  /** Sets several values; only when all are there does it look at them. */
  override set<T extends Component>(this: T, values: Partial<T>): T {
    const view = this as unknown as View;
    const changes: string[] = [];
    view.#changes = changes;
    Object.assign(view, values);
    view.#changes = null;
    for (const name of changes) view.changed(name);
    if (changes.length > 0) view.arrange();
    return this;
  }

  protected noteChange(name: string): void {
    if (this.#changes) this.#changes.push(name);
    else {
      this.changed(name);
      this.arrange();
    }
  }
}

/**
 * The base of a view with these values: each can be read and set like a field, and setting one to
 * something new calls `changed`.
 */
export function viewWith<V extends object>(
  defaults: V,
): new () => View & V & { readonly values: Readonly<V> } {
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
        this.noteChange(name);
      },
    });
  }
  return WithValues as unknown as new () => View & V & { readonly values: Readonly<V> };
}
