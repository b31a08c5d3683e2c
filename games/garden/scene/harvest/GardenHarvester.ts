import { toNumber } from '#framework/core/helpers/record';
import { EMPTIED_PLOT, type GardenPlot } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import { dataCenter } from '#games/garden/models';
import type { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenPlantAreaCtrl, plotNodeName } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import type { ButlerHostedLand } from '#games/garden/social/butler/ButlerTypes';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { GardenHarvestRewardEffect, type HarvestRewardFlyOptions } from './GardenHarvestRewardEffect';
import { PlantHarvestEffect } from './PlantHarvestEffect';

/** Seconds between the rewards of lands where there is nothing to pick any more. */
const BETWEEN_REWARDS = 0.25;

type Gained = Pick<HarvestRewardFlyOptions, 'rewards' | 'expGained' | 'levelUp' | 'sentAt'>;

/** Harvests the owner's plots, and shows in the scene what that brings. */
export class GardenHarvester {
  private readonly _scene: GardenScene;
  /** The lands whose harvest is on its way. */
  private readonly _harvesting = new Set<number>();

  constructor(scene: GardenScene) {
    this._scene = scene;
  }

  /** A second tap while the first is on its way does nothing, nor does one on a flower that the butler has taken. */
  async harvestPlot(plot: GardenPlot, fromDrag = false): Promise<void> {
    const landId = toNumber(plot.cropId);
    if (landId <= 0 || this._harvesting.has(landId) || ButlerService.isLandInRound(landId)) return;
    this._harvesting.add(landId);
    const sentAt = performance.now();
    const harvest = await PlantService.harvest(landId, false);
    this._harvesting.delete(landId);
    if (!harvest) return;
    const { rewards, exp_gained: expGained = 0, level_up: levelUp } = harvest;
    // The player may have planted again by the time of a late answer.
    const isStillThere = dataCenter().garden.plotOf(landId)?.matureAt === plot.matureAt;
    // The player may have gone to a friend's garden meanwhile.
    if (this._scene.isValid && !this._scene.isVisitorMode()) {
      if (isStillThere) void this._pick(plot.index);
      this._flyRewards(plot.index, { rewards: rewards ?? [], expGained, levelUp, sentAt });
    }
    if (isStillThere) dataCenter().garden.updatePlot(landId, EMPTIED_PLOT);
    // A drag over several plots needs the new data only once, at its end.
    const debounceMs = fromDrag ? 1000 : 600;
    void GardenInfoRefreshService.requestRefresh('plant:harvestSuccess', { debounceMs });
    NewbieGuide.instance?.notifyHarvestSuccess();
  }

  /** Shows what the butler harvested, one land after the other. */
  async playButlerHostedRound(lands: readonly ButlerHostedLand[]): Promise<void> {
    for (const land of lands) {
      const { harvested } = land;
      const plot = dataCenter().garden.plotOf(land.landId);
      if (!harvested || !plot) continue;
      // A load may have brought the next flower already, and that one is not to be picked.
      await (isStillUnharvested(land) ? this._pick(plot.index) : this._scene.wait(BETWEEN_REWARDS));
      if (!this._scene.isValid || this._scene.isVisitorMode()) return;
      const { flowerId, count, expBase, expBonus } = harvested;
      this._flyRewards(plot.index, {
        rewards: [{ type: 'flower', flower_id: flowerId, count }],
        expGained: expBase + expBonus,
        // Nobody knows when the server did it, but home data that shows the harvest holds its experience too.
        sentAt: isStillUnharvested(land) ? performance.now() : 0,
      });
    }
  }

  private async _pick(index: number): Promise<void> {
    this._plantArea?.hideHarvestNode(index);
    await PlantHarvestEffect.play(this._plantArea?.getPlantNode(index) ?? null);
  }

  private _flyRewards(index: number, gained: Gained): void {
    const { plantAreaRoot, fixedOverlayRoot } = this._scene;
    const warehouse = fixedOverlayRoot?.child('GardenFunctionBar/WarehouseEntry') ?? null;
    GardenHarvestRewardEffect.play({
      ...gained,
      sourceNode: plantAreaRoot?.child(plotNodeName(index)) ?? plantAreaRoot,
      // In the map they would pass behind the bars to which they fly.
      flyParent: fixedOverlayRoot,
      plantNode: this._plantArea?.getPlantNode(index) ?? null,
      warehouseTarget: warehouse?.child('WarehouseEntryImage') ?? warehouse,
      levelTarget: this._scene.getLevelInfoNode(),
      topHud: this._scene.getTopHudCtrl(),
    });
  }

  private get _plantArea(): GardenPlantAreaCtrl | null {
    return this._scene.plantAreaRoot?.getComponent(GardenPlantAreaCtrl) ?? null;
  }
}

/** Whether the garden still has the crop that the butler took from a land, and not its successor or bare soil. */
function isStillUnharvested(land: ButlerHostedLand): boolean {
  const { flowerId, matureAt = 0 } = dataCenter().garden.plotOf(land.landId) ?? {};
  const successorRipensAt = land.planted?.matureAt || Number.POSITIVE_INFINITY;
  return flowerId === land.harvested?.flowerId && matureAt < successorRipensAt;
}
