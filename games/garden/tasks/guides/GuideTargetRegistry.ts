import type { Node } from '#engine/scene/Node';
import { eachProgram } from '#framework/core/program';
import type { GuideTargetKey } from './GuideTargetKey';

/** Knows which node each target of a guide is at the moment. Nodes that come and go use a `GuideTarget`. */
class TargetRegistry {
  private readonly _targets = new Map<GuideTargetKey, Node>();
  private readonly _waits = new Map<GuideTargetKey, Set<(target: Node) => void>>();

  /** The node takes the place of any other under this key, and all who wait for the key get it. */
  register(key: GuideTargetKey | '', node: Node | null): void {
    if (!key || !node?.isValid) return;
    this._targets.set(key, node);
    const waits = this._waits.get(key) ?? [];
    this._waits.delete(key);
    for (const found of waits) found(node);
  }

  /** With a node, only when the key is still that node's. */
  unregister(key: GuideTargetKey | '', node?: Node): void {
    if (key && (!node || this._targets.get(key) === node)) this._targets.delete(key);
  }

  /** Null also while the target can't be seen. */
  get(key: GuideTargetKey): Node | null {
    const target = this._targets.get(key);
    if (target && !target.isValid) this._targets.delete(key);
    return target?.activeInHierarchy ? target : null;
  }

  /** The target, as soon as it can be seen or is registered; null when that takes too long. */
  waitFor(key: GuideTargetKey, timeoutMs = 5000): Promise<Node | null> {
    const target = this.get(key);
    if (target) return Promise.resolve(target);
    const waits = this._waits.get(key) ?? new Set();
    this._waits.set(key, waits);
    return new Promise((resolve) => {
      const found = (node: Node) => {
        clearTimeout(timer);
        resolve(node);
      };
      const timer = setTimeout(() => {
        waits.delete(found);
        resolve(null);
      }, timeoutMs);
      waits.add(found);
    });
  }
}

export let GuideTargetRegistry: TargetRegistry;
eachProgram(() => {
  GuideTargetRegistry = new TargetRegistry();
});
