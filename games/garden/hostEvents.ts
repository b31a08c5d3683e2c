import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import type { Handlers } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { toText } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { refreshSession } from '#games/garden/data/calls/refreshSession';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenVisitorControls } from '#games/garden/social/visiting/GardenVisitorControls';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { until } from '#games/garden/ui/whenSceneIsFree';
import { EWebSocketMessageType, HostEvent } from './messages';
import { dataCenter } from './models';

/** What the event bus then tells the garden's screens. */
export const DADUZARU_GARDEN_VISIBLE_INTERNAL = 'daduzaru:gardenVisible';
export const DADUZARU_GARDEN_INVISIBLE_INTERNAL = 'daduzaru:gardenInvisible';
export const DADUZARU_GARDEN_TAB_VISIBLE_INTERNAL = 'daduzaru:gardenTabVisible';
/** Ask `consumePendingOpenButler` whether there is still something to open. */
export const DADUZARU_OPEN_BUTLER_INTERNAL = 'daduzaru:openButler';
/** With the `id` of the member who was asked to be a playmate. */
export const DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL = 'daduzaru:addPlaymateResult';

declare module '#framework/core/EventManager' {
  interface BusEvents {
    [DADUZARU_GARDEN_VISIBLE_INTERNAL]: null;
    [DADUZARU_GARDEN_INVISIBLE_INTERNAL]: null;
    [DADUZARU_GARDEN_TAB_VISIBLE_INTERNAL]: null;
    [DADUZARU_OPEN_BUTLER_INTERNAL]: null;
    [DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL]: { id: string };
  }
}

let pendingOpenButler: boolean;
eachProgram(() => {
  pendingOpenButler = false;
});

/** Whether the host wants the butler opened and nobody has done so. The request may come before the garden shows. */
export function consumePendingOpenButler(): boolean {
  const isPending = pendingOpenButler;
  pendingOpenButler = false;
  return isPending;
}

/**
 * Leads to the player's own garden, for what the host wants opened there. Settles once that is on the screen without a
 * guide: a newcomer's is waited for, a hint gives way. False if the player has gone on to another friend instead. A
 * visitor sets out only after what is to be known `first`.
 */
export async function comeHome(first?: Promise<unknown>): Promise<boolean> {
  const { gardenSceneMode } = dataCenter();
  // Until then the start may still lead to a friend. Soon after it the game makes offers of its own.
  await until(() => gardenSceneMode.activeHomeData !== null, 100);
  const { visitorProfile } = gardenSceneMode;
  const isHome = () => gardenSceneMode.isOwnerMode;
  const isStillThere = () => gardenSceneMode.visitorProfile === visitorProfile;
  const goHome = async () => {
    await first;
    if (isStillThere()) await GardenScene.instance?.node.getComponent(GardenVisitorControls)?.returnHome();
  };
  // A tap may lead home sooner.
  if (!isHome()) await Promise.race([goHome(), until(isHome)]);
  await until(() => isHome() || !isStillThere());
  if (!isHome()) return false;
  // In the frame after the arrival a newcomer's guide may begin.
  await GardenScene.instance?.wait(0);
  await until(() => !NewbieGuide.instance?.holdsGarden());
  await GuideManager.finish();
  return true;
}

export const hostEvents: Handlers = {
  [HostEvent.DaDuzaru_Native2Vantor_LoginSuccess]: async () => {
    console.log('[App] DaDuzaru_Native2Vantor_LoginSuccess received, refreshing token...');
    await refreshSession();
    console.log('[App] Token refreshed, notify farm to reload');
    GFM.EventMgr.emit('DaDuzaru_LoginReady');
  },
  [HostEvent.DaDuzaru_Native2Vantor_CashSuccess]: () =>
    GardenInfoRefreshService.refreshNow('android:cashSuccess'),
  [HostEvent.DaDuzaru_Native2Vantor_ProfileUpdated]: async () => {
    await refreshSession();
    dataCenter().garden.updateUserProfile(ApiConfig.getOwnerAvatarUrl(), ApiConfig.nickname);
  },
  [HostEvent.DaDuzaru_Native2Vantor_GardenVisible]: () => GFM.EventMgr.emit(DADUZARU_GARDEN_VISIBLE_INTERNAL),
  [HostEvent.DaDuzaru_Native2Vantor_GardenInvisible]: () =>
    GFM.EventMgr.emit(DADUZARU_GARDEN_INVISIBLE_INTERNAL),
  [HostEvent.DaDuzaru_Native2Vantor_GardenTabVisible]: () =>
    GFM.EventMgr.emit(DADUZARU_GARDEN_TAB_VISIBLE_INTERNAL),
  [HostEvent.DaDuzaru_Native2Vantor_OpenBuilding]: async () => {
    // Before that there are no texts, and the server refuses a stranger.
    await App.instance.whenPlayerNamed();
    if (!(await comeHome())) return;
    const { uiManager } = App.instance;
    const list = 'GardenBuildingExchangePopup';
    await Promise.all([uiManager.uncoverScene(list), uiManager.open(list)]);
  },
  [HostEvent.DaDuzaru_Native2Vantor_OpenButler]: () => {
    pendingOpenButler = true;
    GFM.EventMgr.emit(DADUZARU_OPEN_BUTLER_INTERNAL);
  },
  [HostEvent.DaDuzaru_Native2Vantor_AddPlaymateResult]: ({ id }) =>
    GFM.EventMgr.emit(DADUZARU_ADD_PLAYMATE_RESULT_INTERNAL, { id: toText(id) }),
};

export const pushes: Handlers = {
  [EWebSocketMessageType.GARDEN_GET_RED_PACKET]: () =>
    GardenInfoRefreshService.refreshNow('android:redPacketReward'),
};
