import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { OreItem, oreSpec } from './OreItem';
import type { OrePlacement } from './orePlacements';

/** Owns the ores of the field, also while a hook carries one. */
export class OreSpawner {
  private readonly _items = new Map<string, OreItem>();

  constructor(private readonly _layer: Node) {}

  get count(): number {
    return this._items.size;
  }

  /** Those that a hook can catch, in the order in which they were placed. */
  get aliveItems(): OreItem[] {
    return [...this._items.values()].filter((item) => !item.caught);
  }

  get(key: string): OreItem | null {
    return this._items.get(key) ?? null;
  }

  /** Brings the field in line with the placements. The ores of `keep` stay although they have none. */
  sync(placements: readonly OrePlacement[], keep: Iterable<string> = []): void {
    const wanted = new Set([...keep, ...placements.map(({ key }) => key)]);
    for (const key of this._items.keys()) if (!wanted.has(key)) this.removeByKey(key);
    for (const placement of placements) {
      const item = this.get(placement.key) ?? this._add(placement.key);
      if (!item.caught) item.setup(placement);
    }
  }

  removeByKey(key: string): boolean {
    this.get(key)?.node.destroy();
    return this._items.delete(key);
  }

  clear(): void {
    this.sync([]);
  }

  private _add(key: string): OreItem {
    const item = this._layer.addChild(build(oreSpec(key))).ensure(OreItem);
    this._items.set(key, item);
    return item;
  }
}
