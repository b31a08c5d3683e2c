import { textOf } from '#framework/core/helpers/record';
import type { CookStationPopup } from '#games/restaurant/cook/CookStationPopup';
import type { ConsoleActions } from '#games/restaurant/cook/console/CookStationConsoleView';
import { ownerProfile } from '#games/restaurant/cook/order/ownerProfile';
import { type CookSpeedMember, roomRecordOf } from '#games/restaurant/cook/order/speed';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { HubH5Urls } from '#games/restaurant/hub/HubH5Urls';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { inviteFromStation } from './invitations';

export function consoleActions(station: CookStationPopup): ConsoleActions {
  const { order } = station;
  return {
    onInvite: () => inviteFromStation(order, { mode: 'mic' }),
    onTake: () => openOrderPopup({ isLeader: resolveSelfCanDeleteOrder(), tab: 'all' }),
    onAvatar() {
      const { uid, memberId, nick } = ownerProfile(order.options);
      RestaurantBridge.openMemberProfile({ memberId: uid || memberId, nickname: nick });
    },
    onFriendAvatar: (index) => openProfile(order.speed.members.filter(({ isCp }) => !isCp)[index]),
    onCpAvatar: () => openProfile(order.speed.members.find(({ isCp }) => isCp)),
    onRank: () => RestaurantBridge.openWebView(HubH5Urls.dayRank(1), false),
    onRemainZero: () => station.bench.emptyPot(),
  };
}

function openProfile(member: CookSpeedMember | undefined): void {
  const record = member && roomRecordOf(member);
  const memberId = textOf(record, 'id', 'uid');
  const nickname = member?.nickname || textOf(record, 'nickname', 'game_nickname');
  if (memberId) RestaurantBridge.openMemberProfile({ memberId, nickname });
}
