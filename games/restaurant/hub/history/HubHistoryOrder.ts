import { numberOf, textOf } from '#framework/core/helpers/record';

/** How the seasoning turned out, in the order of the server's numbers from 1. */
const HISTORY_BADGES = ['burst', 'dark', 'premium'] as const;
export type HistoryBadge = (typeof HISTORY_BADGES)[number];

export const MOST_SEASONINGS = 3;

/** A finished order of the viewer. */
export interface HubHistoryOrder {
  /** In seconds or milliseconds. */
  finishedAt: number;
  fishName: string;
  fishCount: number;
  /** A resource path, a web address or "". */
  fishIcon: string;
  rareFishCount: number;
  seasonings: string[];
  badge?: HistoryBadge;
  cookType: number;
  amount: number;
}

export function readHistoryOrder(row: unknown): HubHistoryOrder {
  const named = textOf(row, 'result_badge').toLowerCase();
  const numbered = numberOf(row, 'seasoning_result');
  return {
    finishedAt: numberOf(row, 'finished_at'),
    fishName: textOf(row, 'fish_name'),
    fishCount: numberOf(row, 'fish_count'),
    fishIcon: textOf(row, 'fish_icon'),
    rareFishCount: numberOf(row, 'supreme_count') + numberOf(row, 'rainbow_count'),
    seasonings: textOf(row, 'seasoning_name')
      .split(/[、,，]/)
      .map((name) => name.trim())
      .filter(Boolean)
      .slice(0, MOST_SEASONINGS),
    badge: HISTORY_BADGES.find((badge, i) => badge === named || i + 1 === numbered),
    cookType: numberOf(row, 'cook_type'),
    amount: numberOf(row, 'final_amount'),
  };
}
