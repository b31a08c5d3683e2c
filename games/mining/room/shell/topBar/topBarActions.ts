import { MiningBridge } from '#games/mining/host/MiningBridge';
import { dataCenter } from '#games/mining/models';

const HOST_PAGES = {
  familyInfo: () => MiningBridge.openFamilyInfo(),
  online: () => MiningBridge.openMemberList(),
  share: () => MiningBridge.openShare(),
  more: () => MiningBridge.openTopMenu(),
  changeRoom: () => MiningBridge.changeRoomType(),
};

export type TopBarAction = keyof typeof HOST_PAGES;

/** Opens the host's page for a button of the top bar, unless `intercept` has dealt with it. */
export function runTopBarAction(
  action: TopBarAction,
  intercept: ((action: TopBarAction) => boolean) | null,
): void {
  if (action === 'changeRoom' && !dataCenter().mining.canChangeRoomType) return;
  if (!intercept?.(action)) HOST_PAGES[action]();
}
