import { type Fields, listOf, numberOf, recordsOf } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenSilentGet } from '#games/garden/data/calls/GardenApiWrap';
import type { GardenBuildingListItem } from '#games/garden/data/records/GardenBuildingListItem';
import { readBuildingListItem } from '#games/garden/data/records/readBuildingListItem';

/** A listed building with its gaps filled. */
export type GardenBuildingConfigEntry = GardenBuildingListItem &
  Required<Pick<GardenBuildingListItem, 'material_cost_items' | 'enabled'>>;

/**
 * The building catalogue: all buildings of all levels with the owner's progress, as last heard, and the growth
 * direction that the owner chose. Whoever needs it fresh calls `refreshBuildingConfig` first.
 */
class BuildingCatalogue {
  /** The permanent buildings by category and level, as "4_2". */
  buildingConfig = new Map<string, GardenBuildingConfigEntry>();
  buildingListItems: GardenBuildingListItem[] = [];
  /** Limited and relation buildings. */
  buildingLimitedListItems: GardenBuildingListItem[] = [];
  levelConfig: unknown[] = [];
  /** The garden level as the catalogue knows it; 0 before the first answer. */
  lastBuildingListUserLevel = 0;
  /** See `GrowthDirection`; 0 for none. */
  growthDirection = 0;
  private readonly _listeners = new Set<() => void>();

  /** Gives the garden level. When the server doesn't answer, everything stays as it was. */
  async refreshBuildingConfig(): Promise<number> {
    const label = '[GardenContext] building/list';
    const { growthDirection } = this;
    const data = await gardenSilentGet(DaDuzaruAPI.QZ_GARDEN_BUILDING_LIST, label);
    if (!data) return this.lastBuildingListUserLevel;
    this._replace(data);
    // The owner may have chosen another since this was asked for.
    if (typeof data.growth_direction === 'number' && this.growthDirection === growthDirection)
      this.growthDirection = data.growth_direction;
    console.log(
      `${label} loaded, items =`,
      this.buildingConfig.size,
      this.buildingLimitedListItems.length,
      this.lastBuildingListUserLevel,
      this.growthDirection,
    );
    this._tellListeners();
    return this.lastBuildingListUserLevel;
  }

  syncFromProfile(profile?: unknown): void {
    if (profile) this.growthDirection = numberOf(profile, 'growth_direction');
  }

  findByCategoryLevel(categoryId: number, level: number): GardenBuildingConfigEntry | null {
    return this.buildingConfig.get(`${categoryId}_${level}`) ?? null;
  }

  /** Is called after each successful refresh. */
  addBuildingListListener(listener: () => void): void {
    this._listeners.add(listener);
  }

  removeBuildingListListener(listener: () => void): void {
    this._listeners.delete(listener);
  }

  private _replace(data: Fields): void {
    this.buildingListItems = recordsOf(data, 'items').map(readBuildingListItem);
    this.buildingLimitedListItems = recordsOf(data, 'limited_items').map(readBuildingListItem);
    this.levelConfig = listOf(data, 'level_config');
    this.buildingConfig = new Map(
      this.buildingListItems
        .filter(({ category_id, level }) => typeof category_id === 'number' && typeof level === 'number')
        .map((item) => [`${item.category_id}_${item.level}`, toConfigEntry(item)]),
    );
    this.lastBuildingListUserLevel = numberOf(data, 'user_level');
  }

  private _tellListeners(): void {
    for (const listener of [...this._listeners]) {
      try {
        listener();
      } catch (error) {
        console.error('[GardenContext] building list listener error:', error);
      }
    }
  }
}

function toConfigEntry(item: GardenBuildingListItem): GardenBuildingConfigEntry {
  const desc = item.desc ?? item.description;
  return {
    ...item,
    desc,
    description: desc,
    material_cost_items: item.material_cost_items ?? [],
    enabled: item.enabled ?? true,
  };
}

export let GardenContext: BuildingCatalogue;
eachProgram(() => {
  GardenContext = new BuildingCatalogue();
});
