import { Component } from '#engine/scene/Component';
import { Change } from '#engine/scene/Node';

/** Something a node shows. A node shows one thing; children show more. */
export class View extends Component {
  /** While several values are set: whether one of them was new. */
  #news: boolean | null = null;

  /** Called after a value has changed, and once without a name for all that are set together. */
  protected changed(_name?: string): void {
    this.node?.markChanged(Change.View);
  }

  override set(values: Partial<this>): this {
    this.#news = false;
    super.set(values);
    const news = this.#news;
    this.#news = null;
    if (news) this.changed();
    return this;
  }

  protected noteChange(name: string): void {
    if (this.#news === null) this.changed(name);
    else this.#news = true;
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
