/** The two things that one family can do to another. Each asks the server and toasts how it went. */
import { textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import type { Id, RestaurantApiResult } from '#games/restaurant/api/restaurantCall';
import { dataCenter } from '#games/restaurant/models';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

export interface DeedResult {
  ok: boolean;
  /** The server's words; for a failure, what the player was told. */
  tips?: string;
  /** The player lacks the bug or the coupon. The server has no code for this, only its words. */
  needStock?: boolean;
  /** The player has reviewed this family today. */
  alreadyRated?: boolean;
  /** What a bug has earned. */
  rewardAmount?: number;
}

export const bugPutText = (nick: string) => `已对 ${nick} 放虫`;
export const reviewGivenText = (clanName: string) => `已对 ${clanName} 塞差评`;

export function refuseDeed(tips: string): DeedResult {
  Toast.show(tips);
  return { ok: false, tips, needStock: /不足|缺少|库存/.test(tips), alreadyRated: tips.includes('已差评') };
}

/** For the developer's panel, which asks no server. */
export function pretendDeed(tips: string): DeedResult {
  Toast.show(tips);
  return { ok: true, tips };
}

function report(answer: RestaurantApiResult, success: string, failure: string): DeedResult {
  if (!answer.ok) return refuseDeed(answer.tips || answer.error || failure);
  Toast.show(answer.tips || success);
  return { ok: true, tips: answer.tips };
}

export async function putBug(
  target: { targetMemberId: Id; targetFamilyId?: Id; orderId?: Id },
  nick: string,
): Promise<DeedResult> {
  const answer = await RestaurantPvpApi.putBug({ ...target, memberId: resolveOrderSessionIds().memberId });
  return { ...report(answer, bugPutText(nick), '放虫失败'), rewardAmount: answer.rewardAmount };
}

export async function giveBadReview(targetFamilyId: Id | undefined, clanName: string): Promise<DeedResult> {
  if (!targetFamilyId) return refuseDeed('目标家族无效');
  const { memberId } = resolveOrderSessionIds();
  const answer = await RestaurantPvpApi.badReview({ targetFamilyId, memberId });
  return report(answer, reviewGivenText(clanName), '塞差评失败');
}

/** The family whose room the viewer is in. */
export function visitedFamily(): { targetFamilyId: string; clanName: string } {
  const room = dataCenter().restaurant.roomSnapshot;
  return {
    targetFamilyId: resolveOrderSessionIds().familyId,
    clanName: textOf(room, 'family_name', 'name', 'title_theme', 'title'),
  };
}
