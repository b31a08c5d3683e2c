export type FishFilterKey = 'all' | 'SSS' | 'SS' | 'S' | 'A' | 'normal';

/** By price, up or down, or by stock. */
export type FishSortOrder = 'asc' | 'desc' | 'countDesc';

/** What the fish bag endpoint is asked for. */
export interface FishBagQuery {
  tab: string;
  keyword: string;
  /** Absent: the server's own order. */
  sort?: string;
}

const TABS: Record<FishFilterKey, string> = {
  all: 'all',
  SSS: 'sss',
  SS: 'ss',
  S: 's',
  A: 'a',
  normal: 'normal',
};
const SORTS: Record<FishSortOrder, string> = { asc: 'coin_asc', desc: 'coin_desc', countDesc: 'qty_desc' };

export function buildFishBagQuery(
  filter: FishFilterKey,
  order: FishSortOrder | null,
  keyword = '',
): FishBagQuery {
  const query = { tab: TABS[filter] ?? 'all', keyword: keyword.trim() };
  return order ? { ...query, sort: SORTS[order] } : query;
}
