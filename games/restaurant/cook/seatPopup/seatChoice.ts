/** The rules of the seat popup: what it offers, and which seat a choice means. */
import { toCount, toId } from '#framework/core/helpers/record';
import { RestaurantCenterApi } from '#games/restaurant/api/RestaurantCenterApi';
import type { CookSeatEntry } from '#games/restaurant/cook/seatCell/CookSeatCellView';
import { MIC_COOK_KIND_ORDER, type MicCookKind, micCookTypeToKind } from '#games/restaurant/mic/MicCookType';
import type { MicKindSummary } from '#games/restaurant/mic/MicSeatData';
import { dataCenter } from '#games/restaurant/models';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import type { CookSeatFooterMode, CookSeatPopupOptions } from './openCookSeatPopup';

/** Offered while the room's seats aren't known; the server then picks the seat. */
const USUAL_FREE_SEATS = { pan: 2, fry: 2, boil: 1, steam: 1, roast: 1, hang: 4 };

function stoveKindOf(cookType: unknown): MicCookKind | undefined {
  const kind = micCookTypeToKind(cookType);
  return kind && kind !== 'hang' ? kind : undefined;
}

/** The kind of stove that the viewer's order needs; undefined without an order. */
export async function resolveMatchedKind(options: CookSeatPopupOptions): Promise<MicCookKind | undefined> {
  if (options.matchedCookKind) return options.matchedCookKind;
  if (options.matchedCookType !== undefined) return stoveKindOf(options.matchedCookType);
  const order = (await RestaurantCenterApi.fetchCenter(resolveOrderSessionIds())).data?.my_order;
  if (toId(order?.order_id)) return stoveKindOf(order?.cook_type);
  return options.hasOrder ? options.selectedCookKind : undefined;
}

export function seatEntries(given: readonly MicKindSummary[] = [], matched?: MicCookKind): CookSeatEntry[] {
  const { mic, restaurant } = dataCenter();
  const usual = MIC_COOK_KIND_ORDER.map((kind, position) => ({
    id: `seat_${kind}_${position}`,
    kind,
    remain: USUAL_FREE_SEATS[kind],
    locked: false,
  }));
  const seats = [given, mic.aggregateByCookType()].find((list) => list.length > 0) ?? usual;
  const own = mic.findSelfSeat(restaurant.selfUid, restaurant.selfMemberId);
  const avatar = (own?.avatarUrl ?? restaurant.avatar).trim() || undefined;
  return seats.map((seat) => ({
    ...seat,
    hasMatchedOrder: seat.kind === 'hang' || seat.kind === matched,
    selfAvatarUrl: own?.kind === seat.kind ? avatar : undefined,
  }));
}

export function freeStoves(entries: readonly MicKindSummary[]): number {
  return entries.reduce((sum, { kind, remain }) => sum + (kind === 'hang' ? 0 : toCount(remain)), 0);
}

/** The best entry of a kind. It may be full or locked: the server has the last word. */
export function entryOfKind<T extends MicKindSummary>(
  entries: readonly T[],
  kind: MicCookKind,
): T | undefined {
  const ofKind = entries.filter((entry) => entry.kind === kind);
  const open = ofKind.filter((entry) => !entry.locked);
  return open.find((entry) => entry.remain > 0) ?? open[0] ?? ofKind[0];
}

export function footerModeOf(options: CookSeatPopupOptions, matched?: MicCookKind): CookSeatFooterMode {
  if (options.footerMode) return options.footerMode;
  if (options.inviteFrom) return 'invite';
  // Whoever holds an order on a stove of another kind needs to switch just as one on a chat seat does.
  if (options.hasOrder || matched) return options.onMic ? 'switchCookSeat' : 'hasOrderOffMic';
  return options.onMic ? 'noOrderOnMic' : 'noOrderOffMic';
}
