import type { MiningHarvest, PersonalTotal } from './MiningMessages';
import { NO_SLOT, slotOf } from './slotOf';

/**
 * What the players have brought home. The server may tell of one harvest three times (when the hook is back, in
 * snapshots and in the result), or leave out any of them; it counts once and is announced once.
 */
export class MiningHarvestBook {
  harvests: MiningHarvest[] = [];
  /** By slot. */
  readonly totals: PersonalTotal[];
  /** Whether a snapshot has said which harvests are old news. Until then, no listed harvest is announced. */
  hasBaseline = false;
  private readonly _announced = new Set<string>();

  constructor(private readonly _players: readonly string[]) {
    this.totals = _players.map((memberId) => ({ memberId, coin: 0, silver: 0, count: 0 }));
  }

  /** Adds a harvest to the list and to the total of that slot, unless it is known. */
  add(harvest: MiningHarvest, slot: number): void {
    if (this.harvests.some((known) => keyOf(known) === keyOf(harvest))) return;
    this.harvests.push(harvest);
    const total = this.totals[slot];
    if (!total) return;
    this.totals[slot] = {
      memberId: total.memberId,
      coin: total.coin + harvest.coin,
      silver: total.silver + harvest.silver,
      count: total.count + 1,
    };
  }

  takeTotal(total: PersonalTotal): void {
    const slot = slotOf(this._players, total.memberId);
    if (slot !== NO_SLOT) this.totals[slot] = total;
  }

  /** Takes over the server's lists. Returns the harvests whose return was missed. */
  takeLists(lists: { harvests: MiningHarvest[]; personalTotals: PersonalTotal[] }): MiningHarvest[] {
    for (const total of lists.personalTotals) this.takeTotal(total);
    if (lists.harvests.length > 0) this.harvests = [...lists.harvests];
    const unannounced = lists.harvests.filter((harvest) => this.markAnnounced(harvest));
    return this.hasBaseline ? unannounced : [];
  }

  /** False when it was announced before, or can't be told from others. */
  markAnnounced(harvest: MiningHarvest): boolean {
    const key = keyOf(harvest);
    if (!key || this._announced.has(key)) return false;
    this._announced.add(key);
    return true;
  }
}

function keyOf(harvest: MiningHarvest): string {
  return harvest.captureId || harvest.oreId;
}
