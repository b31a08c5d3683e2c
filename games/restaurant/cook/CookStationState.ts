import { minutesClock } from '#framework/core/helpers/format';
import { toNumber, withoutGaps } from '#framework/core/helpers/record';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';

/** What the station's console shows: the order, who speeds it up, and whose station it is. */
export interface CookStationOrderState {
  orderId?: string | number;
  dishName: string;
  qty: number;
  /** Cooking time left at `remainAtMs` (server time; now when absent). */
  remainSec: number;
  remainAtMs?: number;
  paused?: boolean;
  stockEmpty?: boolean;
  earnAmount: number;
  cookType?: number;
  fishIcon?: string;

  friendOnMic: number;
  friendBoostSec: number;
  friendAvatarUrls: string[];
  cpOnMic: boolean;
  cpBoostSec: number;
  cpAvatarUrl?: string;

  nick: string;
  role: string;
  roleImportant: boolean;
  avatarUrl?: string;
  revenueTitle?: string;
  familyRevenue?: number;
  familyRank?: number;
}

/** Stands in for an order that the server hasn't described yet, and serves the developer's demos. */
export function createDemoCookStationOrder(
  fields: Partial<CookStationOrderState> = {},
): CookStationOrderState {
  return {
    dishName: '煎三文鱼',
    qty: 90,
    remainSec: 192,
    earnAmount: 9999,
    friendOnMic: 0,
    friendBoostSec: 0,
    friendAvatarUrls: [],
    cpOnMic: false,
    cpBoostSec: 0,
    nick: '',
    role: '',
    roleImportant: false,
    ...withoutGaps(fields),
  };
}

/** "mm:ss"; the minutes may run past 99. */
export function formatCookRemain(seconds: number): string {
  return minutesClock(seconds);
}

export function formatMoney(amount: unknown): string {
  return formatRevenueAbbrev(amount, { withYuan: true });
}

/** The server stamps its replies in seconds or in milliseconds; undefined when there is no stamp. */
export function serverTimestampMs(value: unknown): number | undefined {
  const stamp = toNumber(value);
  if (stamp <= 0) return undefined;
  return stamp < 1e12 ? stamp * 1000 : stamp;
}
