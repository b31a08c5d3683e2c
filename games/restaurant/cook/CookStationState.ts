import { minutesClock } from '#framework/core/helpers/format';
import { toNumber, withoutGaps } from '#framework/core/helpers/record';
import { formatRevenueAbbrev } from '#games/restaurant/core/RevenueFormat';

export const MAX_FRIEND_AVATARS = 6;

/** Who speeds an order up by being on the mic, and by how many seconds. */
export interface CookBoostSummary {
  friendOnMic: number;
  friendBoostSec: number;
  friendAvatarUrls: string[];
  cpOnMic: boolean;
  cpBoostSec: number;
  cpAvatarUrl?: string;
}

export const noBoost = (): CookBoostSummary => ({
  friendOnMic: 0,
  friendBoostSec: 0,
  friendAvatarUrls: [],
  cpOnMic: false,
  cpBoostSec: 0,
});

/** Whose station it is. */
export interface CookStationOwnerFields {
  nick: string;
  role: string;
  roleImportant: boolean;
  avatarUrl?: string;
  revenueTitle?: string;
  familyRevenue?: number;
  familyRank?: number;
}

/** What the station's console shows: the order, who speeds it up, and whose station it is. */
export interface CookStationOrderState extends CookBoostSummary, CookStationOwnerFields {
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
}

/** The state of a station that has only its owner to show. */
export function withoutOrder(owner: CookStationOwnerFields | null): CookStationOrderState {
  const {
    nick = '',
    role = '',
    roleImportant = false,
    avatarUrl,
    revenueTitle,
    familyRevenue,
    familyRank,
  } = owner ?? {};
  const kept = withoutGaps({ nick, role, roleImportant, avatarUrl, revenueTitle, familyRevenue, familyRank });
  return { dishName: '', qty: 0, remainSec: 0, earnAmount: 0, ...noBoost(), ...kept };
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
    ...noBoost(),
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
