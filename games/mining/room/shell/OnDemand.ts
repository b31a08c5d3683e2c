import type { Component, ComponentClass } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';

/** A view that is built, hidden and on top, when it is first needed, so that its pictures don't hold up the launch. */
export class OnDemand<T extends Component> {
  /** Null until then. */
  view: T | null = null;
  onBuilt: ((view: T) => void) | null = null;

  constructor(
    private readonly _parent: Node,
    private readonly _type: ComponentClass<T>,
    private readonly _prefab: NodeSpec,
  ) {}

  ensure(): T {
    if (this.view) return this.view;
    const view = this._parent.addChild(build({ ...this._prefab, active: false })).ensure(this._type);
    this.view = view;
    this.onBuilt?.(view);
    return view;
  }
}
