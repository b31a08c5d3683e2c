/*
 * Supplies a complete sample garden made of fixed values and the shared list of building
 * categories. The home data is put together from the plots and the buildings, which can also be
 * had separately; `GardenDataMapper` takes just the plots, for an answer without lands. Apart from
 * the planting time, which follows the clock, each call gives the same values.
 */
import { BUILDING_CATEGORY_META, type BuildingNodeName } from '#games/garden/data/records/BuildingTypes';
import {
  type GardenBuildingRecord,
  GardenBuildingStatus,
  type GardenHomeData,
  type GardenPlot,
  GardenPlotStatus,
  GardenTaskTargetType,
} from '#games/garden/data/records/GardenTypes';

/** Gardens that need no server. Each call makes new records, which the caller may change. */

/** The plots after these are locked. */
const PLOTS = [
  GardenPlotStatus.Purchased,
  GardenPlotStatus.Purchased,
  GardenPlotStatus.Purchased,
  GardenPlotStatus.Purchased,
  GardenPlotStatus.Planted,
  GardenPlotStatus.Unlockable,
];

/** Also what an owner sees whose garden comes without any land. */
export function createMockGardenPlots(): GardenPlot[] {
  // Sixteen plots: indexes 0 to 3 are open, 4 is growing, 5 is for sale, and 6 to 15 run past the
  // end of `PLOTS` and fall back to locked.
  return Array.from({ length: 16 }, (_, index) => {
    const status = PLOTS[index] ?? GardenPlotStatus.Locked;
    // Spreading false adds nothing, so the crop fields exist on the growing plot alone. It was
    // planted a minute before the call, but its remaining time is a fixed text that doesn't follow
    // from that.
    return {
      index,
      unlocked: status !== GardenPlotStatus.Locked,
      status,
      level: 40,
      ...(status === GardenPlotStatus.Planted && {
        cropId: 'tulip',
        flowerId: 1001,
        cropName: '郁金香',
        plantedAt: Math.floor(Date.now() / 1000) - 60,
        remainingTime: '00:06:38',
      }),
    };
  });
}

/** In what the sample buildings differ from an empty spot of level 1. */
const BUILDINGS: Partial<Record<BuildingNodeName, Partial<GardenBuildingRecord>>> = {
  fountain: { status: GardenBuildingStatus.Built, isCoreBuilding: true },
  flower_workshop: {
    status: GardenBuildingStatus.Built,
    isCoreBuilding: false,
    categoryName: '花房',
    name: '花房',
  },
  mentor_hall: { level: 0 },
};

export function createMockGardenBuildings(): GardenBuildingRecord[] {
  // The sample leaves out the love tree, unlike `GardenDataMapper.toBuildings`, which has a record
  // for every category. The entry from `BUILDINGS` is spread last so that it wins: the mentor hall
  // drops from level 1 to 0, and the flower workshop gets its own name.
  return BUILDING_CATEGORY_META.filter(({ nodeName }) => nodeName !== 'love_tree').map(
    ({ categoryId, nodeName, displayName }) => ({
      id: nodeName,
      categoryId: nodeName,
      categoryName: displayName,
      name: displayName,
      status: GardenBuildingStatus.Empty,
      level: 1,
      sort: categoryId,
      ...BUILDINGS[nodeName],
    }),
  );
}

/**
 * Carries no `landConfig` or `serverNow`, so code that reads these must cope without them. The
 * level bar stands at 32 of 100.
 */
export function createMockGardenHomeData(): GardenHomeData {
  return {
    user: { userId: 'mock-user', avatar: '', nickname: '花园主人' },
    level: { level: 1, currentExp: 32, currentLevelExp: 0, nextLevelExp: 100 },
    resource: { flowerCoin: 1200, redPacketBalance: 0 },
    plots: createMockGardenPlots(),
    buildings: createMockGardenBuildings(),
    mainTask: {
      id: 'main-1',
      desc: '收获 3 朵鲜花',
      current: 1,
      target: 3,
      targetType: GardenTaskTargetType.Plant,
      reward: { icon: 'flowerCoin', count: 20 },
      dailyCompleted: false,
    },
    warehouse: [],
  };
}
