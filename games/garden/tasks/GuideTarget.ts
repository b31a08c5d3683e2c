import { Component } from '#engine/scene/Component';
import { GuideTargetRegistry } from '#games/garden/tasks/GuideTargetRegistry';

/** Makes its node the one that guides find under a key, for as long as it is active. */
export class GuideTarget extends Component {
  targetKey = '';

  /** The same key again makes this node the one that counts. */
  setTargetKey(key: string): void {
    if (key !== this.targetKey) this._withdraw();
    this.targetKey = key;
    if (this.enabled && this.node.activeInHierarchy) GuideTargetRegistry.register(key, this.node);
  }

  override onEnable(): void {
    GuideTargetRegistry.register(this.targetKey, this.node);
  }

  override onDisable(): void {
    this._withdraw();
  }

  private _withdraw(): void {
    GuideTargetRegistry.unregister(this.targetKey, this.node);
  }
}
