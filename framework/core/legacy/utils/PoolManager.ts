/*
 * Loads prefabs by key and lends out copies of them. A registration waits in
 * `pendingRegistrations` while its prefab loads, and only a finished load enters the key in
 * `prefabs` and `pools`. From then on nodes leave through `get` and come back through `put`, which
 * finds the pool by the key stamped on the node. Releasing a key leaves nodes in use alone; such a
 * node is destroyed when it is put back, unless its key has a pool again by then.
 */
import { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { LegacyResManager } from '#framework/core/legacy/LegacyResManager';
import { program } from '#framework/core/program';
import { NodePool } from './NodePool';

export interface PoolRegistration {
  key: string;
  prefabPath: string;
  bundleName?: string;
  /** How many nodes are made at a time. */
  initialSize?: number;
  /** Called for each spare node when its pool is destroyed. */
  resetHandler?: (node: Node) => void;
}

type PooledNode = Node & { __poolKey?: string };

/** Pools of prefab copies by key, `GFM.PoolMgr`. A node that was put back stays inactive until its taker shows it. */
export class PoolManager {
  readonly managerNode = new Node('PoolManager');
  readonly pools = new Map<string, NodePool>();
  readonly prefabs = new Map<string, NodeSpec>();
  readonly pendingRegistrations = new Map<string, Promise<void>>();

  setup(): void {}

  /** Returns at once for a key that is known, even if its prefab is still loading. */
  async registerPrefabAsync(registration: PoolRegistration): Promise<void> {
    const { key } = registration;
    // Nothing is awaited between this check and the entry in `pendingRegistrations`, so two calls
    // in a row can't both load the key.
    if (this.pools.has(key) || this.pendingRegistrations.has(key)) return;
    const pending = this._register(registration);
    this.pendingRegistrations.set(key, pending);
    try {
      await pending;
    } catch (error) {
      console.error(`Failed to register prefab ${key}:`, error);
      throw error;
    } finally {
      // After `clearAll` the same key may already have a newer registration here, which an older
      // one must not remove.
      if (this.pendingRegistrations.get(key) === pending) this.pendingRegistrations.delete(key);
    }
  }

  async getAsync(registration: PoolRegistration): Promise<Node | null> {
    const { key } = registration;
    // A key that is still loading needs its own promise awaited: `registerPrefabAsync` would
    // return at once, and `get` would find no pool. A failed load rejects for everyone who waits
    // on it.
    if (!this.pools.has(key))
      await (this.pendingRegistrations.get(key) ?? this.registerPrefabAsync(registration));
    return this.get(key);
  }

  get(key: string): Node | null {
    const pool = this._poolFor(key);
    if (!pool) return null;
    const node = pool.take();
    if (!node) console.warn(`Pool ${key} is exhausted!`);
    return node;
  }

  put(node: PooledNode | null): void {
    if (!node?.isValid || node.__poolKey === undefined) {
      console.warn('Invalid node or node is not poolable');
      return;
    }
    const pool = this.pools.get(node.__poolKey);
    if (!pool) {
      console.warn(`Pool for ${node.__poolKey} not found, destroying node`);
      node.destroy();
      return;
    }
    node.active = false;
    pool.put(node);
  }

  /** Makes sure that the pool holds at least so many nodes. */
  preload(key: string, count: number): void {
    const pool = this._poolFor(key);
    if (!pool) return;
    // All nodes are taken before the first goes back, which forces new batches: with 4 spare and
    // batches of 10, a count of 12 makes one batch and leaves 14 spare.
    for (const node of Array.from({ length: count }, () => pool.take())) if (node) pool.put(node);
  }

  /**
   * With `destroyPool` off the spare nodes are dropped without being destroyed, and no
   * `resetHandler` runs.
   */
  release(key: string, destroyPool = true): void {
    if (destroyPool) this.pools.get(key)?.destroy();
    this.pools.delete(key);
    this.prefabs.delete(key);
  }

  clearAll(destroyPools = true): void {
    for (const key of this.pools.keys()) this.release(key, destroyPools);
    this.pendingRegistrations.clear();
    this.managerNode.destroy();
  }

  private _poolFor(key: string): NodePool | undefined {
    const pool = this.pools.get(key);
    if (!pool) console.error(`Pool for ${key} not found!`);
    return pool;
  }

  private async _register(registration: PoolRegistration): Promise<void> {
    const { key, prefabPath, bundleName, initialSize = 10, resetHandler } = registration;
    const prefab = await program.getInstance(LegacyResManager).loadAsset(prefabPath, 'prefab', bundleName);
    if (!prefab) throw new Error(`Prefab ${prefabPath} not found`);
    const make = () => Object.assign(build(prefab), { __poolKey: key });
    const dispose = (node: Node) => {
      node.active = false;
      resetHandler?.(node);
    };
    this.prefabs.set(key, prefab);
    this.pools.set(key, new NodePool(make, initialSize, dispose));
  }
}
