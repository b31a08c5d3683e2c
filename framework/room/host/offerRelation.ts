import { hostPresent } from '#framework/bridge/hostPresent';
import { BusinessEvent, EWebGameEvent } from '#framework/bridge/messages';
import { GFM } from '#framework/core/GFM';
import { Toast } from '#framework/ui/Toast';

export interface RelationOffer {
  /** The partner's encrypted id. */
  doublePeerMemberId?: string;
  /** Replaces the route that is built from that id. */
  doubleJumpRoute?: string;
}

/** A settlement's offer to double the coins: opens the host's page that binds a relation with the partner. */
export function offerRelation({ doubleJumpRoute, doublePeerMemberId }: RelationOffer, logName: string): void {
  const route = doubleJumpRoute || buildRelationBindRoute(doublePeerMemberId);
  if (!route) {
    Toast.show('暂时无法绑定关系');
    console.warn(`[${logName}] 翻倍入口缺少对侧加密 id，未跳转`);
  } else if (!hostPresent()) {
    Toast.show('成为密友（当前环境没有原生桥）');
    console.warn(`[${logName}] 无原生桥，翻倍入口未跳转`, route);
  } else {
    GFM.NativeWebBridge.sendGameEvent(EWebGameEvent.DaDuzaru_Business_Event, {
      event: BusinessEvent.qz_garden_jump_route,
      jump_route: route,
    });
  }
}

function buildRelationBindRoute(memberId = ''): string {
  return memberId && `/keepsake/relation/bind?member_id=${encodeURIComponent(memberId)}&bind_type=2`;
}
