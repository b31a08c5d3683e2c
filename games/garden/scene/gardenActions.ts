import { App } from '#framework/core/App';
import { Toast } from '#framework/ui/Toast';
import type { UIManager } from '#framework/ui/UIManager';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import {
  type GardenBuildingRecord,
  GardenBuildingStatus,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { BUTLER_TRACK_KEY, ButlerEntryStatus } from '#games/garden/social/butler/ButlerTypes';
import { GardenTaskService } from '#games/garden/tasks/GardenTaskService';
import type { GardenCurrentTask } from '#games/garden/tasks/GardenTaskTypes';
import type { GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import type { GardenSceneCapabilities } from './GardenSceneModeTypes';

/** Where taps in the garden lead, as far as the garden on the screen allows it. */

const open: UIManager['open'] = (popup, ...data) => App.instance.uiManager.open(popup, ...data);
const can = (capability: keyof GardenSceneCapabilities) => dataCenter().gardenSceneMode.can(capability);

/** All but a ripe plot, which is harvested. */
export function openPlot(plot: GardenPlot): unknown {
  switch (plot.status) {
    case GardenPlotStatus.Locked: {
      const level = dataCenter().garden.homeData?.level.level ?? 0;
      // Where the level is reached, an earlier plot must be bought first.
      const isLevelMissing = Number(plot.unlockLevel) > level;
      return Toast.showOnce(
        isLevelMissing ? `花园等级达到${plot.unlockLevel}级可购买土地` : '这块土地暂时不能购买',
      );
    }
    case GardenPlotStatus.Unlockable: {
      const land = dataCenter().garden.homeData?.landConfig?.find(({ id }) => id === plot.index + 1);
      return open('GardenPlantUnlockConfirmPopup', { plot, cost: land?.unlock_cost_coins ?? 0 });
    }
    case GardenPlotStatus.Planted:
      return open('GardenPlantDetailPopup', { plot });
    default:
      return open('GardenPlantRecommendPopup', { plot });
  }
}

export function openBuilding(building: GardenBuildingRecord, isDusty: boolean): unknown {
  if (building.status === GardenBuildingStatus.Empty) return GardenService.openBuildingDetail(building.id);
  if (isDusty) return open('GardenBuildReminderPopup', { building, mode: 'dusty' });
  if (building.status === GardenBuildingStatus.Built && building.id === 'love_tree') return openCoupleHouse();
  return openBuilt(building);
}

async function openCoupleHouse(): Promise<void> {
  // Whoever has the tree has a partner. If the catalogue names none, it wasn't loaded yet, or not completely.
  const loading = GardenService.getLoveTreeCouple()
    ? Promise.resolve()
    : GardenContext.refreshBuildingConfig();
  if (await GardenService.expectScreen('love_tree', loading)) GardenService.openLoveTreeCpHouse();
}

async function openBuilt(building: GardenBuildingRecord): Promise<void> {
  const { id, isCoreBuilding, coreBonusPercent: bonusPercent = 0 } = building;
  const direction = GardenContext.growthDirection;
  if (isCoreBuilding && direction === 0) {
    await open('GardenBuildingGrowthDirectionV2Popup', { trigger: 'core_building_click' });
    return;
  }
  const level = Math.max(0, building.level);
  const upgrade = findUpgrade(id, level);
  if (!(await GardenService.expectScreen(id, upgrade))) return;
  const { next, current } = await upgrade;
  if (next && current) {
    await GardenService.openBuildingDetail(id, current, {
      mapUpgradeMode: true,
      upgradeRewardCents: next.redpacketAmount ?? 0,
      upgradeNextBuilding: next,
    });
  } else if (isCoreBuilding) await open('GardenGrowthDirectionInfoPopup', { direction, bonusPercent });
  else await open('GardenBuildingDescPopup', { building });
}

/** The cards of a building's next level and of its own; null where there is none. */
async function findUpgrade(id: string, level: number) {
  const next = await GardenService.findNextHigherLevelBuilding(id, level);
  return { next, current: next && (await GardenService.findBuildingAtLevel(id, level)) };
}

/** The entries of the function bar by name, with what the player must be allowed to do. */
const entries = new Map<string, [needs: keyof GardenSceneCapabilities, open: () => unknown]>([
  ['FlowerEntry', ['canOpenFlowerCollection', () => open('GardenFlowerCollectionPopup')]],
  ['ShopEntry', ['canOpenShop', () => open('GardenFlowerCoinShopPopup')]],
  ['WarehouseEntry', ['canOpenWarehouse', () => open('GardenWarehousePopup')]],
  ['BuildEntry', ['canBuild', () => GardenService.openBuildingList()]],
  ['FriendEntry', ['canOpenFriendPopup', () => open('GardenFriendPlayingPopup')]],
  ['ButlerEntry', ['canShowOwnerAssets', openButler]],
]);

export function openEntry(name: string): unknown {
  const entry = entries.get(name);
  return entry && can(entry[0]) && entry[1]();
}

export function openButler(): unknown {
  if (!can('canShowOwnerAssets')) return undefined;
  const { info, quotaRemain, entryStatus } = dataCenter().butler;
  GardenDataStatics.track(BUTLER_TRACK_KEY.ENTRY_SHOW, {
    unlocked: info?.unlocked === true,
    quota_remain: quotaRemain,
  });
  return entryStatus === ButlerEntryStatus.Locked
    ? open('GardenButlerUnlockGuidePopup', { exposeSource: 'click' })
    : open('GardenButlerPopup');
}

export function openFlowerCoins(): unknown {
  if (!can('canShowOwnerAssets')) return undefined;
  return open('ResourceTaskDialog', {
    resourceType: 'flower_coin',
    resourceName: '花朵币',
    ownedCount: dataCenter().garden.homeData?.resource.flowerCoin ?? 0,
    iconResource: 'garden_flower_coin',
    description: '花朵币可通过完成资源任务获取。',
  });
}

/** To a page of the host that is about the owner. */
export function openOwnerPage(route: typeof GardenJumpRoute.MY_PACKAGE | typeof GardenJumpRoute.TAB_MINE) {
  return can('canShowOwnerAssets') && GardenTaskRouteUtil.jump(route);
}

export function openLevelIntro(): unknown {
  return open('GardenLevelIntroPopup');
}

export function openMailbox(): unknown {
  return can('canOpenInbox') && open('GardenVisitorRecordPopup');
}

export function openTasks(): unknown {
  return can('canShowTaskEntry') && open('GardenTaskPopup');
}

export function claimTask({ status, taskId }: GardenCurrentTask): unknown {
  return status === 'finished' && GardenTaskService.claimReward(taskId);
}

export function goToTask({ status, taskId, jumpRoute }: GardenCurrentTask): unknown {
  return status === 'pending' && jumpRoute && GardenTaskRouteUtil.jump(jumpRoute, { taskId });
}

/** To the page of the member whose garden is visited. */
export function openHostPage(): unknown {
  const { visitorProfile } = dataCenter().gardenSceneMode;
  if (visitorProfile?.memberInfoId)
    return GardenTaskRouteUtil.jump(GardenTaskRouteUtil.buildMemberInfoRoute(visitorProfile.memberInfoId));
  console.warn('[DaDuzaruScene] visitor memberInfoId missing, skip member info jump', visitorProfile?.userId);
  return undefined;
}
