import { unlessCancelled } from '#engine/scene/CancelledWork';
import { toCount, toId } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { RoomStay } from '#framework/room/RoomStay';
import { RestaurantPropsApi } from '#games/restaurant/api/RestaurantPropsApi';
import { type DeedResult, putBug, refuseDeed } from '#games/restaurant/rivals/deeds';
import { stockAfterBuyPreview } from '#games/restaurant/rivals/stock/openRevengeStockPopup';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

export interface PutBugOnTargetOptions {
  targetMemberId: string | number;
  /** By default the room's family. */
  targetFamilyId?: string | number;
  orderId?: string | number;
  nick?: string;
  /** Without it, the bag is asked. */
  bugStock?: number;
  onStockChange?: (stock: number) => void;
}

/** Its `tips` may also be the markers "busy" and "need_buy". */
export type PutBugOnTargetResult = DeedResult;

/** The popup and the host's profile page share one request at a time. */
let isUnderWay: boolean;
eachProgram(() => {
  isUnderWay = false;
});

const log = (...what: unknown[]) => console.warn('[profile-putbug]', ...what);

/** Puts a bug into a cook's pot. A player without one is offered a pack, and the bug is put after the purchase. */
export async function putBugOnTarget(given: PutBugOnTargetOptions): Promise<PutBugOnTargetResult> {
  const stay = RoomStay.current;
  // The player may be home again before the bag has answered.
  const targetFamilyId = given.targetFamilyId || resolveOrderSessionIds().familyId;
  const options = { ...given, targetFamilyId };
  const { orderId, nick, bugStock, onStockChange } = options;
  const targetMemberId = toId(options.targetMemberId);
  log('start', { targetMemberId, orderId, bugStock });
  if (!targetMemberId || isUnderWay) {
    log('abort', targetMemberId ? 'busy' : 'no target');
    return targetMemberId ? { ok: false, tips: 'busy' } : refuseDeed('目标成员无效');
  }

  const stock = toCount(bugStock ?? (await RestaurantPropsApi.getBugQty()));
  log('stock', stock, bugStock === undefined ? 'from the bag' : 'from the caller');
  onStockChange?.(stock);
  if (stock === 0) {
    offerBugs(options, stay);
    return { ok: false, tips: 'need_buy' };
  }

  const target = { targetMemberId, targetFamilyId, orderId };
  log('request', target);
  isUnderWay = true;
  const result = await putBug(target, nick || '对方');
  isUnderWay = false;
  log(result.ok ? 'success' : 'failure', result);
  if (result.ok) onStockChange?.(stock - 1);
  if (result.needStock) {
    onStockChange?.(0);
    offerBugs(options, stay);
  }
  return result;
}

function offerBugs(options: PutBugOnTargetOptions, stay: RoomStay): void {
  const shop = stay.open('RevengeStockPopup', {
    kind: 'bug',
    onBuy: (preview) => void putBugOnTarget({ ...options, bugStock: stockAfterBuyPreview(preview) }),
  });
  shop.catch(unlessCancelled((error) => log('the shop did not open', error)));
}
