import { isRecord, numberOf, textOf, toNumber } from '#framework/core/helpers/record';
import type { FishSortOrder } from '#games/restaurant/orders/fish/FishBagQuery';

export type FishRarity = 'normal' | 'A' | 'S' | 'SS' | 'SSS';

/** A kind of fish in the viewer's bag. */
export interface FishItem {
  id: string;
  name: string;
  /** In fish coins. */
  price: number;
  stock: number;
  rarity: FishRarity;
  iconPath?: string;
  fishKind: number;
  badge?: string;
}

/** An entry of the fish bag endpoint. Any field may be missing, and numbers may come as text. */
export interface FishBagEntry {
  fish_id?: number | string;
  name?: string;
  /** A resource path or a web address. */
  icon?: string;
  /** The price under any of three names. */
  coin?: number | string;
  price?: number | string;
  fish_coin?: number | string;
  quantity?: number | string;
  qty?: number | string;
  rarity_level?: number | string;
  fish_kind?: number | string;
  badge?: number | string;
}

const RARITIES: readonly FishRarity[] = ['normal', 'A', 'S', 'SS', 'SSS'];

export function mapFishBagList(entries: FishBagEntry[] | null | undefined): FishItem[] {
  return Array.isArray(entries) ? entries.filter(isRecord).map(mapFishBagItem) : [];
}

export function mapFishBagItem(entry: FishBagEntry): FishItem {
  return {
    id: textOf(entry, 'fish_id'),
    name: textOf(entry, 'name'),
    price: numberOf(entry, ['coin', 'price', 'fish_coin']),
    stock: numberOf(entry, ['quantity', 'qty']),
    rarity: RARITIES[toNumber(entry.rarity_level)] ?? 'normal',
    iconPath: textOf(entry, 'icon') || undefined,
    fishKind: toNumber(entry.fish_kind),
    badge: textOf(entry, 'badge') || undefined,
  };
}

/** Sorts a copy as the server was asked to, so that the grid doesn't depend on how the server sorts. */
export function sortFishBagList(list: FishItem[], order: FishSortOrder | null): FishItem[] {
  if (!order) return list;
  if (order === 'countDesc') return [...list].sort((a, b) => b.stock - a.stock || b.price - a.price);
  const direction = order === 'asc' ? 1 : -1;
  return [...list].sort((a, b) => direction * (a.price - b.price) || a.id.localeCompare(b.id));
}
