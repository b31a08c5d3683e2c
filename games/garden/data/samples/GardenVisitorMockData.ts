import {
  GardenBuildingStatus,
  type GardenHomeData,
  type GardenPlot,
  GardenPlotStatus,
} from '#games/garden/data/records/GardenTypes';
import { createMockGardenHomeData } from './GardenMockData';

/** What a visitor of the sample garden sees on its plots, by index. */
function visitedPlot(index: number): Partial<GardenPlot> {
  if (index < 2) return { status: GardenPlotStatus.CanHarvest, cropName: '玫瑰', remainingHarvest: 3 };
  if (index < 6) {
    return {
      status: GardenPlotStatus.Planted,
      cropName: '玫瑰',
      remainingTime: '00:12:30',
      remainingHarvest: 0,
    };
  }
  return {
    status: GardenPlotStatus.Purchased,
    cropName: undefined,
    remainingTime: undefined,
    remainingHarvest: 0,
  };
}

export class GardenVisitorMockData {
  /** Someone else's garden, to look at visitor mode without a server. */
  static createMockVisitorHomeData(): GardenHomeData {
    const garden = createMockGardenHomeData();
    return {
      ...garden,
      user: { userId: '10001', avatar: '', nickname: '小满的花园' },
      level: { level: 8, currentExp: 80, currentLevelExp: 0, nextLevelExp: 100 },
      resource: { flowerCoin: 0, redPacketBalance: 0 },
      plots: garden.plots.map((plot) => ({ ...plot, ...visitedPlot(plot.index) })),
      buildings: garden.buildings.map((building, at) => ({
        ...building,
        ...(at < 3
          ? { status: GardenBuildingStatus.Built, level: 2 }
          : { status: GardenBuildingStatus.Empty, level: 0 }),
      })),
      mainTask: null,
    };
  }
}
