import type { MiningOre } from './MiningMessages';

/** The ores of a round by their ids, as the server last told. An ore without an id doesn't count. */
export class MiningOreMap {
  readonly available = new Map<string, MiningOre>();
  /** Those on a hook. */
  readonly carried = new Map<string, MiningOre>();
  /** Every ore seen in this round. */
  readonly seen = new Map<string, MiningOre>();

  get size(): number {
    return this.available.size + this.carried.size;
  }

  replace(available: MiningOre[], carried: MiningOre[]): void {
    this.available.clear();
    this.carried.clear();
    this.add(available);
    for (const ore of carried) {
      if (!ore.oreId) continue;
      this.carried.set(ore.oreId, { ...ore, status: 'carried' });
      this.seen.set(ore.oreId, ore);
    }
  }

  add(ores: MiningOre[]): void {
    for (const ore of ores) {
      if (!ore.oreId) continue;
      this.available.set(ore.oreId, { ...ore, status: 'available' });
      this.seen.set(ore.oreId, ore);
    }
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

  /** Takes away the listed ores and all of older maps. Returns how many those were. */
  clearBefore(revision: number, oreIds: string[]): number {
    const before = this.available.size;
    for (const oreId of oreIds) this.available.delete(oreId);
    for (const [oreId, { sceneEpoch }] of this.available) {
      if (sceneEpoch > 0 && sceneEpoch < revision) this.available.delete(oreId);
    }
    return before - this.available.size;
  }

  /** What a hook that is on its way back has on it. */
  cargoOf(memberId: string, oreId: string): MiningOre | undefined {
    return (
      this.carried.get(oreId) ?? [...this.carried.values()].find((ore) => ore.ownerMemberId === memberId)
    );
  }
}
