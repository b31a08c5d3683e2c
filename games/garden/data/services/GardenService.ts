import { ApiUtil } from '#framework/bridge/ApiUtil';
import { App } from '#framework/core/App';
import { FetchedState } from '#framework/core/helpers/FetchedState';
import { asRecord, type Fields, isRecord, toNumber } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { showWaitingSign } from '#framework/ui/showWaitingSign';
import { resolveBuildEntryFocus } from '#games/garden/buildings/list/buildEntry';
import { freshCardsOf } from '#games/garden/buildings/list/buildingCards';
import type { GardenBuildingExchangeItem } from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenGet } from '#games/garden/data/calls/GardenApiWrap';
import { refreshSession } from '#games/garden/data/calls/refreshSession';
import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { getCategoryIdByNodeName, LOVE_TREE_CATEGORY_ID } from '#games/garden/data/records/BuildingTypes';
import type { GardenRelatedMember } from '#games/garden/data/records/GardenBuildingListItem';
import { GardenDataMapper } from '#games/garden/data/records/GardenDataMapper';
import { type GardenHomeData, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from '#games/garden/data/samples/GardenMockData';
import * as samples from '#games/garden/development/sampleScreenData';
import { BusinessEvent } from '#games/garden/messages';
import { dataCenter } from '#games/garden/models';
import { GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';

/** A category's number, also as text, or the name of its map node. */
type BuildingCategory = number | string;

export interface BuildingDetailOptions {
  /** Opened from the building on the map, to raise it to the next level. */
  mapUpgradeMode?: boolean;
  upgradeRewardCents?: number;
  upgradeNextBuilding?: GardenBuildingExchangeItem;
}

/** Loads the owner's garden, and leads to its buildings. */
export class GardenService {
  /** The owner's garden. The answers to the player's actions, and what the butler does, are noted as its news. */
  static home: FetchedState<Fields>;

  /** Only `GardenInfoRefreshService` calls this; everybody else asks there. */
  static async fetchHome(): Promise<boolean> {
    // The host may have a new token by now. Without an answer the load goes on with the settings there are.
    await refreshSession();
    // Joins no load that is under way: that may have begun before this request.
    return GardenService.home.refreshAnew();
  }

  // Samples, which no screen asks for; the real records come from the model and the services.

  static async getHomeData(): Promise<GardenHomeData> {
    return createMockGardenHomeData();
  }

  static getFlowerCollectionData = async () => samples.createMockGardenFlowerCollectionData();
  static getFlowerCoinShopData = async () => samples.createMockGardenFlowerCoinShopData();
  static getWarehouseData = async () => samples.createMockGardenWarehouseData();
  static getBuildingExchangeData = async () => samples.createMockGardenBuildingExchangeData();

  /**
   * For a tap whose screen opens once the catalogue is loaded. Afterwards it gives true once, however often the same
   * thing was tapped, and only if no other was tapped since, no screen is open and the player is at home. For as long as
   * that holds, the waiting sign shows that the tap was heard.
   */
  static async expectScreen(tapped: string, loading: Promise<unknown>): Promise<boolean> {
    expected = tapped;
    const isAwaited = () =>
      expected === tapped &&
      dataCenter().gardenSceneMode.can('canBuild') &&
      !App.instance.uiManager.isSceneCovered;
    showWaitingSign(loading, isAwaited);
    await loading;
    const isStillWanted = isAwaited();
    if (expected === tapped) expected = null;
    return isStillWanted;
  }

  /** Opens the list at a category, or else at what is best built next. False if the player has gone elsewhere. */
  static async openBuildingList(category?: BuildingCategory): Promise<boolean> {
    if (!(await GardenService.expectScreen('list', GardenContext.refreshBuildingConfig()))) return false;
    const { buildingLimitedListItems: limited, buildingListItems: permanent } = GardenContext;
    const focusCategoryId = toCategoryId(category);
    const isLimited = limited.some((item) => item.category_id === focusCategoryId);
    const focus =
      focusCategoryId > 0
        ? { focusCategoryId, focusTab: isLimited ? 'limited' : 'permanent' }
        : resolveBuildEntryFocus(limited, permanent);
    await App.instance.uiManager.open('GardenBuildingExchangePopup', focus ?? undefined);
    return true;
  }

  /** False when there is nothing to show. */
  static async openBuildingDetail(
    category?: BuildingCategory,
    building?: GardenBuildingExchangeItem | null,
    { mapUpgradeMode = false, upgradeRewardCents, upgradeNextBuilding }: BuildingDetailOptions = {},
  ): Promise<boolean> {
    const categoryId = toCategoryId(category);
    if (!building && categoryId <= 0) return false;
    await App.instance.uiManager.open('GardenBuildingDetailPopup', {
      building,
      categoryId: categoryId || undefined,
      preferCanBuild: !mapUpgradeMode,
      mapUpgradeMode,
      upgradeRewardCents,
      upgradeNextBuilding,
    });
    return true;
  }

  static async findBuildingAtLevel(
    category: BuildingCategory,
    level: number,
  ): Promise<GardenBuildingExchangeItem | null> {
    if (level <= 0) return null;
    const cards = await freshCardsOf(toCategoryId(category));
    return cards.find((card) => card.level === level) ?? null;
  }

  static async findNextHigherLevelBuilding(
    category: BuildingCategory,
    level: number,
  ): Promise<GardenBuildingExchangeItem | null> {
    const higher = (await freshCardsOf(toCategoryId(category))).filter((card) => card.level > level);
    return higher.sort((a, b) => a.level - b.level)[0] ?? null;
  }

  /** The two members who planted the love tree, as the catalogue has them; null while there is no couple. */
  static getLoveTreeCouple(): GardenRelatedMember[] | null {
    const trees = GardenContext.buildingLimitedListItems.filter(
      (item) => item.category_id === LOVE_TREE_CATEGORY_ID,
    );
    const tree = trees.find((item) => (item.building_id ?? 0) > 0) ?? trees[0];
    const couple = (tree?.related_members ?? []).slice(0, 2).filter(({ id }) => id);
    return couple.length === 2 ? couple : null;
  }

  /** Asks the host for the house of that couple; false while there is none. */
  static openLoveTreeCpHouse(): boolean {
    const couple = GardenService.getLoveTreeCouple();
    if (couple)
      sendBusinessEvent(BusinessEvent.qz_garden_open_cp_house, { user_ids: couple.map(({ id }) => id) });
    return couple !== null;
  }

  static enterFishingRoom(): void {
    sendBusinessEvent(BusinessEvent.qz_garden_jump_route, {
      jump_route: GardenJumpRoute.FISHING_RECOMMEND_ROOM,
    });
  }
}

/** What was tapped last of all whose screens wait for the catalogue. */
let expected: string | null;

eachProgram(
  () => {
    expected = null;
    GardenService.home = new FetchedState(fetchProfile, takeProfile, {
      isMissing: () => !dataCenter().garden.homeData,
    });
  },
  () => GardenService.home.forget(),
);

/** The category's number; 0 if it has none. */
function toCategoryId(category?: BuildingCategory): number {
  const id = toNumber(category);
  return typeof category === 'string' && id <= 0 ? (getCategoryIdByNodeName(category) ?? 0) : id;
}

async function fetchProfile(): Promise<Fields | null> {
  const request = gardenGet(DaDuzaruAPI.QZ_GARDEN_PROFILE_INFO);
  const info = asRecord(await ApiUtil.wrap(request, '获取花园信息失败'));
  // Without a profile there is no garden, and the one on the screen is better than an empty one.
  return isRecord(info.profile) ? info : null;
}

function takeProfile(info: Fields): void {
  const { butler, garden } = dataCenter();
  const homeData = GardenDataMapper.toHomeData(info);
  homeData.plots = homeData.plots.map((plot) => {
    const landId = Number(plot.cropId);
    const isTooOld = plot.status === GardenPlotStatus.Purchased && butler.sownLands.has(landId);
    return (isTooOld && garden.plotOf(landId)) || plot;
  });
  GardenContext.syncFromProfile(info.profile);
  garden.updateFromServer(homeData);
  garden.updateNewbieGiftbox(info.newbie_giftbox);
}
