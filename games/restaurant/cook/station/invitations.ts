import { App } from '#framework/core/App';
import { toId } from '#framework/core/helpers/record';
import { Toast } from '#framework/ui/Toast';
import type { StationOrder } from '#games/restaurant/cook/order/StationOrder';
import type { InviteFriend } from '#games/restaurant/mic/InviteFriend';
import { openInviteMicPopup } from '#games/restaurant/mic/invite/openInviteMicPopup';
import { type Invitation, inviterIds, sendInvitation } from '#games/restaurant/mic/invite/sendInvitation';

/** Opens the list of friends for the cook; others get nothing. */
export async function inviteFromStation(order: StationOrder, invitation: Invitation): Promise<void> {
  if (!order.isOwn) return;
  if (invitation.mode === 'rescue' && !toId(invitation.eventId)) return Toast.show('抢救事件已失效');
  const onInvite = (friend: InviteFriend) => {
    if (!inviterIds(invitation).memberId) return Toast.show('邀请参数不足');
    if (!order.id) return Toast.show('当前没有进行中的订单');
    return sendInvitation(friend, { ...invitation, orderId: order.id });
  };
  await openInviteMicPopup({ ...invitation, orderId: order.id, onInvite });
}

/** For when the order has gone. The list may still be on its way. */
export function closeInvitations(): void {
  const { uiManager } = App.instance;
  uiManager.cancelPendingOpens('InviteMicPopup');
  uiManager.getUI('InviteMicPopup')?.closeSelf();
}
