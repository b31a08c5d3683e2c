/*
 * Groups ores of the same sort and turns the groups into card rows or grid cells. Both exported
 * functions rely on groupsOf, which keeps the first item of each group as its model and adds up
 * counts and coins. They differ in order and in naming: rows are sorted by value and can name an
 * ore by its kind, cells keep the order of the catches.
 */
import { isRecord, toCount, toNumber } from '#framework/core/helpers/record';
import type { MiningDropEntry, MiningOreItem, MiningSettleRow } from './MiningSettleTypes';
import { ORE_DISPLAY_NAME, UNKNOWN_ORE_NAME } from './miningSettleTexts';

/** The rows of a player's card, the most valuable kind first. */
export function buildSettleRows(items: readonly MiningOreItem[], limit?: number): MiningSettleRow[] {
  // Sorting in place is fine because groupsOf returns a new array. Equal values keep the order of
  // the catches, and without a limit slice keeps all rows.
  return groupsOf(items)
    .sort((a, b) => b.coins - a.coins)
    .slice(0, limit)
    .map(({ first, count, coins }, index) => ({
      name: `${first.name || ORE_DISPLAY_NAME[first.kind ?? ''] || UNKNOWN_ORE_NAME} x${count}`,
      coin: coins,
      icon: first.icon,
      mint: index === 0,
    }));
}

/** The cells of the ore grid, in the order of the catches. Grouping groups again changes nothing. */
export function aggregateMiningDrops(items: readonly MiningOreItem[]): MiningDropEntry[] {
  // The count and totalCoin written here are what groupsOf reads first, so a second pass gives the
  // same sums.
  return groupsOf(items).map(({ first, count, coins }) => ({
    ...first,
    name: first.name || UNKNOWN_ORE_NAME,
    count,
    totalCoin: coins,
  }));
}

function groupsOf(items: readonly MiningOreItem[]) {
  const groups = new Map<string, { first: MiningOreItem; count: number; coins: number }>();
  for (const item of items) {
    if (!isRecord(item)) continue;
    // The mineral id comes first, so two items of one kind but with different ids stay apart;
    // items with none of the three fall into one group.
    const key = item.mineralId || item.kind || item.name || '';
    const group = groups.get(key) ?? { first: item, count: 0, coins: 0 };
    // A missing or zero count stands for a single ore.
    const count = toCount(item.count) || 1;
    group.count += count;
    // A given totalCoin wins even when it is 0; otherwise coin is multiplied by count, so 100 with
    // a count of 2 adds 200. A negative amount adds nothing.
    group.coins += Math.max(0, toNumber(item.totalCoin ?? toNumber(item.coin) * count));
    groups.set(key, group);
  }
  // A Map keeps a key at its first place even when it is set again, which gives the order of the
  // first catches.
  return [...groups.values()];
}
