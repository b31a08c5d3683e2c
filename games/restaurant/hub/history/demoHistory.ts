/*
 * Builds a fixed set of orders in the form that the history list shows, dated back from the moment
 * of the call.
 */
import type { HistoryBadge, HubHistoryOrder } from './HubHistoryOrder';

const DAY_MS = 86_400_000;

/**
 * The days are whole spans of 24 hours, so 0 means right now and 7 the same time a week ago.
 */
type Row = [daysAgo: number, cookType: number, fish: string, count: number, rare: number, HistoryBadge];
const ROWS: Row[] = [
  [0, 2, 'xxx金枪鱼', 90, 10, 'burst'],
  [1, 1, '彩虹鲈', 2, 2, 'dark'],
  [2, 3, '普通鲫鱼', 5, 0, 'premium'],
  [3, 4, '至尊金枪', 1, 2, 'premium'],
  [5, 5, '小黄鱼', 8, 0, 'premium'],
  [7, 1, '龙纹斑', 2, 2, 'premium'],
];

/** Made-up orders for the developer's panel. The first is as full as a row gets. */
export const demoHistory = (): HubHistoryOrder[] =>
  ROWS.map(([daysAgo, cookType, fishName, fishCount, rareFishCount, badge], i) => ({
    finishedAt: Date.now() - daysAgo * DAY_MS,
    fishName,
    fishCount,
    fishIcon: '',
    rareFishCount,
    seasonings: i === 0 ? ['黄油', '迷迭香', '芥末'] : ['黄油'],
    badge,
    cookType,
    amount: i === 0 ? 99_900 : 2,
  }));
