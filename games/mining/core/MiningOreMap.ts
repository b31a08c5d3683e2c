import type { MapRefreshed, MiningOre, MiningState } from './MiningMessages';

export interface MiningOreCounts {
  refreshCount: number;
  basicAvailableCount: number;
  generatedChestCount: number;
  capturedChestCount: number;
}

/** The ores of a round by their ids, as the server last told. An ore without an id doesn't count. */
export class MiningOreMap {
  readonly available = new Map<string, MiningOre>();
  /** Those on a hook. */
  readonly carried = new Map<string, MiningOre>();
  /** Every ore seen in this round. */
  readonly seen = new Map<string, MiningOre>();

  /** Grows with each new map that the server lays out; 0 before the first. */
  revision = 0;
  counts: MiningOreCounts = {
    refreshCount: 0,
    basicAvailableCount: 0,
    generatedChestCount: 0,
    capturedChestCount: 0,
  };

  get size(): number {
    return this.available.size + this.carried.size;
  }

  takeCounts(counts: MiningOreCounts): void {
    const { refreshCount, basicAvailableCount, generatedChestCount, capturedChestCount } = counts;
    this.counts = { refreshCount, basicAvailableCount, generatedChestCount, capturedChestCount };
  }

  replace({ availableOres, carriedOres }: MiningState): void {
    this.available.clear();
    this.carried.clear();
    this._add(availableOres, 'available');
    this._add(carriedOres, 'carried');
  }

  /** Lays out the map of that revision in place of the older ones. Returns how many ores went. */
  refresh(revision: number, refreshed: MapRefreshed): number {
    const before = this.available.size;
    for (const oreId of refreshed.removedOreIds) this.available.delete(oreId);
    for (const [oreId, { sceneEpoch }] of this.available) {
      if (sceneEpoch > 0 && sceneEpoch < revision) this.available.delete(oreId);
    }
    const removed = before - this.available.size;
    this._add(refreshed.addedOres, 'available');
    this.revision = revision;
    this.takeCounts(refreshed);
    return removed;
  }

  carry(oreId: string, ownerMemberId: string): void {
    const ore = this.available.get(oreId) ?? this.carried.get(oreId) ?? this.seen.get(oreId);
    if (!ore) return;
    this.available.delete(oreId);
    this.carried.set(oreId, { ...ore, status: 'carried', ownerMemberId });
  }

  collect(oreId: string): void {
    this.available.delete(oreId);
    this.carried.delete(oreId);
  }

  /** What a hook that is on its way back has on it. */
  cargoOf(memberId: string, oreId: string): MiningOre | undefined {
    return (
      this.carried.get(oreId) ?? [...this.carried.values()].find((ore) => ore.ownerMemberId === memberId)
    );
  }

  private _add(ores: MiningOre[], status: 'available' | 'carried'): void {
    for (const ore of ores) {
      if (!ore.oreId) continue;
      this[status].set(ore.oreId, { ...ore, status });
      this.seen.set(ore.oreId, ore);
    }
  }
}
