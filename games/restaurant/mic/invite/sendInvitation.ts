import { textOf } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import { RestaurantCookApi } from '#games/restaurant/api/RestaurantCookApi';
import type { Id } from '#games/restaurant/api/restaurantCall';
import type { InviteFriend } from '#games/restaurant/mic/InviteFriend';
import { dataCenter } from '#games/restaurant/models';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';

/** What a cook invites to: a seat on the mic, which speeds the order up, or the rescue with `eventId`. */
export interface Invitation {
  mode?: 'mic' | 'rescue';
  orderId?: Id;
  eventId?: Id;
  /** By default the room's. */
  familyId?: Id;
}

export function inviterIds({ familyId }: Invitation): { memberId: string; familyId: Id } {
  const session = resolveOrderSessionIds();
  const roomsFamily =
    textOf(dataCenter().restaurant.roomSnapshot, 'family_id', 'familyId') || session.familyId;
  return { memberId: session.memberId, familyId: familyId || roomsFamily };
}

/** Toasts how it went. */
export async function sendInvitation(friend: InviteFriend, invitation: Invitation): Promise<void> {
  const { mode, orderId = 0, eventId = 0 } = invitation;
  const { memberId, familyId } = inviterIds(invitation);
  const ids = { memberId: memberId || '0', familyId: familyId || 0, targetId: friend.id, orderId };
  const isRescue = mode === 'rescue';
  const answer = await (isRescue
    ? RestaurantCookApi.rescueInvite({ ...ids, eventId })
    : RestaurantCookApi.invite(ids));
  if (!answer.ok) Toast.show(answer.error || '邀请失败');
  else Toast.show(`已向 ${friend.nick} ${isRescue ? '发送协作邀请' : '发送上麦邀请'}`);
}
