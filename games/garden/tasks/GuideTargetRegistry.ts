import type { Node } from '#engine/scene/Node';
import { onReset } from '#framework/core/program';

interface Waiting {
  key: string;
  resolve(node: Node | null): void;
}

/** The elements that guides can point at, by keys such as "daduzaru.land.top". The last one to register counts. */
class TargetRegistry {
  private readonly _nodes = new Map<string, Node>();
  private _waiting: Waiting[] = [];

  register(key: string, node: Node | null): void {
    if (!key || !node?.isValid) return;
    this._nodes.set(key, node);
    const served = this._waiting.filter((waiting) => waiting.key === key);
    this._waiting = this._waiting.filter((waiting) => waiting.key !== key);
    for (const { resolve } of served) resolve(node);
  }

  /** Given a node, only if that is the one which counts. */
  unregister(key: string, node?: Node): void {
    if (!node || this._nodes.get(key) === node) this._nodes.delete(key);
  }

  /** Null also while the element can't be seen. */
  get(key: string): Node | null {
    const node = this._nodes.get(key);
    if (node && !node.isValid) this._nodes.delete(key);
    return node?.activeInHierarchy ? node : null;
  }

  /** Gives the element as soon as there is one, or null when none comes in time. */
  waitFor(key: string, timeoutMs = 5000): Promise<Node | null> {
    const node = this.get(key);
    if (node) return Promise.resolve(node);
    return new Promise((resolve) => {
      const timer = setTimeout(() => {
        this._waiting = this._waiting.filter((other) => other !== waiting);
        resolve(null);
      }, timeoutMs);
      const waiting: Waiting = {
        key,
        resolve(found) {
          clearTimeout(timer);
          resolve(found);
        },
      };
      this._waiting.push(waiting);
    });
  }
}

export let GuideTargetRegistry = new TargetRegistry();

onReset(() => {
  GuideTargetRegistry = new TargetRegistry();
});
