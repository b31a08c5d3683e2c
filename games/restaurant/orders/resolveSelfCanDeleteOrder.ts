import { canDeleteFamilyOrder, resolveMemberFamilyManageRole } from '#games/restaurant/core/FamilyRole';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';

/** Whether the viewer leads the room's family or is its deputy. */
export function resolveSelfCanDeleteOrder(): boolean {
  const { roomSnapshot, selfUid, selfMemberId } = dataCenter().restaurant;
  const viewer = MicModel.findMember(roomSnapshot, selfUid, selfMemberId);
  return canDeleteFamilyOrder(resolveMemberFamilyManageRole(viewer));
}
