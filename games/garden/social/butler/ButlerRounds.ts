import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { EMPTIED_PLOT, type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { GardenService } from '#games/garden/data/services/GardenService';
import { dataCenter } from '#games/garden/models';
import { GardenScene } from '#games/garden/scene/GardenScene';
import type { ButlerHostedLand, ButlerHostedRound, ButlerPlantedCrop } from './ButlerTypes';

const REMEMBERED_ROUNDS = 32;
/** For so long a push about a land may still be the echo of this client's own batch. */
const HANDLED_LAND_MS = 15_000;

/** The scene while it shows the owner's garden, else null. */
export function ownerScene(): GardenScene | null {
  const scene = GardenScene.instance;
  return scene?.node.activeInHierarchy && !scene.isVisitorMode() ? scene : null;
}

/** Plays the butler's rounds in the scene and puts them into the garden, each of them once. */
export class ButlerRounds {
  /** More than one when a batch was harvested during a pushed round. */
  private readonly _playing = new Set<readonly ButlerHostedLand[]>();
  private readonly _roundQueue: ButlerHostedLand[][] = [];
  /** Oldest first. */
  private _handledRoundIds: string[] = [];
  private readonly _handledLandExpireAt = new Map<number, number>();

  get isPlaying(): boolean {
    return this._playing.size > 0;
  }

  /** Whether a land belongs to a round that is playing or waits. */
  has(landId: number): boolean {
    return [...this._playing, ...this._roundQueue].flat().some((land) => land.landId === landId);
  }

  markLandsHandled(landIds: readonly number[]): void {
    for (const landId of landIds) this._handledLandExpireAt.set(landId, performance.now() + HANDLED_LAND_MS);
  }

  isLandRecentlyHandled(landId: number): boolean {
    return (this._handledLandExpireAt.get(landId) ?? 0) > performance.now();
  }

  /** Pushed rounds are played one at a time, in the order in which they came. */
  takePushed(round: ButlerHostedRound): void {
    const { roundId, pending, quotaRemain, hosting } = round;
    console.log('[ButlerService] hosted push, roundId:', roundId, 'lands:', round.lands.length);
    if (this._handledRoundIds.includes(roundId)) {
      console.log('[ButlerService] round skipped by dedupe:', roundId);
      return;
    }
    if (roundId) this._handledRoundIds = [...this._handledRoundIds, roundId].slice(-REMEMBERED_ROUNDS);
    const lands = round.lands.filter((land) => !this.isLandRecentlyHandled(land.landId) && !isOutdated(land));
    dataCenter().butler.updateFromPush(pending, quotaRemain, hosting);
    // There is nothing to pick, and soil that looks bare would offer the owner seeds.
    drawSown(lands);
    if (!ownerScene() || lands.length === 0) patchPlots(lands);
    else if (this.isPlaying) this._roundQueue.push(lands);
    else void this.play(lands);
  }

  /** Begins at once, whatever else is playing. Settles when the plots have changed. */
  async play(lands: readonly ButlerHostedLand[]): Promise<void> {
    this._playing.add(lands);
    try {
      await ownerScene()?.playButlerHostedRound(lands);
    } catch (error) {
      console.error('[ButlerService] play hosted round failed:', error);
    }
    patchPlots(lands);
    this._playing.delete(lands);
    const next = this.isPlaying ? undefined : this._roundQueue.shift();
    if (next) void this.play(next);
  }
}

/** Whether the plot's flower was planted when the one that a late push tells of was ripe already. */
function isOutdated({ landId, planted }: ButlerHostedLand): boolean {
  const { plantedAt = 0 } = dataCenter().garden.plotOf(landId) ?? {};
  return !!planted?.matureAt && planted.matureAt <= plantedAt;
}

function patchPlots(lands: readonly ButlerHostedLand[]): void {
  const { butler, garden } = dataCenter();
  const isGrowing = (landId: number) => garden.plotOf(landId)?.status === GardenPlotStatus.Planted;
  // A round tells neither the names and pictures of the butler's flowers nor what the owner has planted since.
  const isLoadDue = lands.some(({ landId, planted }) => planted || isGrowing(landId));
  GardenService.home.noteNews();
  for (const { landId, harvested, planted } of lands) {
    // The owner may have sped it up since.
    const isDrawn = !harvested && butler.sownLands.delete(landId);
    if ((planted || harvested) && !isDrawn)
      garden.updatePlot(landId, planted ? plantedPlot(planted) : EMPTIED_PLOT);
  }
  if (isLoadDue) void GardenInfoRefreshService.requestRefresh('butler:hostedPlanted');
}

/**
 * Draws what the butler has sown on bare soil, and only once, since the owner may speed it up. It isn't noted as news: that
 * would have the garden loaded, from which the flowers that he is still to be seen picking are gone.
 */
function drawSown(lands: readonly ButlerHostedLand[]): void {
  const { butler, garden } = dataCenter();
  for (const { landId, harvested, planted } of lands) {
    if (!planted || harvested || garden.plotOf(landId)?.status !== GardenPlotStatus.Purchased) continue;
    butler.sownLands.add(landId);
    garden.updatePlot(landId, plantedPlot(planted));
  }
}

function plantedPlot({ flowerId, matureAt }: ButlerPlantedCrop): Partial<GardenPlot> {
  const plantedAt = GardenTimeUtil.now();
  const remainingTime = matureAt > 0 ? GardenTimeUtil.formatRemainSec(matureAt - plantedAt) : undefined;
  return { ...EMPTIED_PLOT, status: GardenPlotStatus.Planted, flowerId, plantedAt, matureAt, remainingTime };
}
