import { Component } from '#engine/scene/Component';
import type { GuideTargetKey } from './GuideTargetKey';
import { GuideTargetRegistry } from './GuideTargetRegistry';

/** Makes its node a target of guides while it can be seen: `node.ensure(GuideTarget).setTargetKey(…)`. */
export class GuideTarget extends Component {
  targetKey: GuideTargetKey | '' = '';

  override onEnable(): void {
    GuideTargetRegistry.register(this.targetKey, this.node);
  }

  override onDisable(): void {
    GuideTargetRegistry.unregister(this.targetKey, this.node);
  }

  /** With the key that it already has, the node becomes the current one for it. */
  setTargetKey(key: GuideTargetKey | ''): void {
    if (key !== this.targetKey) GuideTargetRegistry.unregister(this.targetKey, this.node);
    this.targetKey = key;
    if (this.enabled && this.node.activeInHierarchy) GuideTargetRegistry.register(key, this.node);
  }
}
