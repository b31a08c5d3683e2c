import { ApiConfig } from '#framework/bridge/ApiConfig';
import { dataCenter } from '#games/restaurant/core/dataCenter';

export interface OrderSessionIds {
  /** The family that owns the room, which for a guest isn't their own; "" outside a room. */
  familyId: string;
  /** The viewer; "" if unknown. */
  memberId: string;
}

/** The ids that requests about orders and cooking carry. They change with the room, so don't keep them. */
export function resolveOrderSessionIds(): OrderSessionIds {
  const { roomId, selfMemberId } = dataCenter().restaurant;
  return { familyId: roomId > 0 ? String(roomId) : '', memberId: selfMemberId.trim() || ApiConfig.memberId };
}
