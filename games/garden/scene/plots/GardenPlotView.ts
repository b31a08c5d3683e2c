import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { Tween } from '#engine/tween/Tween';
import { Label } from '#engine/view/Label';
import { setShown } from '#framework/ui/setShown';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { GardenPlantEffectSpineRenderer } from './GardenPlantEffectSpineRenderer';
import { MATURE_EFFECT_SPINE_RESOURCE, PLANTING_EFFECT_SPINE_RESOURCE } from './GardenPlantSpineConfig';
import { GardenPlantSpineRenderer } from './GardenPlantSpineRenderer';
import { growthStage, secondsToSecondStage } from './growthStage';
import { PlantCountdownComponent } from './PlantCountdownComponent';

/** How far above the middle of the plot they stand. */
const PLANT_Y = -20;
const HARVEST_Y = 88;
/** How large a growing plant is beside a ripe one. */
const YOUNG_SIZE = 0.6;

const { Locked, Unlockable, Planted, CanHarvest } = GardenPlotStatus;

/** All other land is plain soil. */
const STATES: Partial<Record<GardenPlotStatus, string>> = {
  [Locked]: 'LockedState',
  [Unlockable]: 'UnlockableState',
};

const isSameCrop = (plot: GardenPlot, { cropId, flowerId, matureAt }: Partial<GardenPlot>) =>
  plot.cropId === cropId && plot.flowerId === flowerId && plot.matureAt === matureAt;

/** Draws one plot: the land on its own node, and its flower and harvest button in the layers above all land. */
export class GardenPlotView extends Component {
  /** What is drawn now. */
  plot: GardenPlot | null = null;
  plant: Node | null = null;
  harvestButton: Node | null = null;

  /** Whether the crop drawn last was picked. The model may hold it until the butler's round is over. */
  private _isPicked = false;
  private _isButlerHosting = false;
  private _float: Tween<Node> | null = null;
  private _cancelStageChange = () => {};
  /** The growths whose ripening was celebrated. */
  private readonly _celebrated = new Set<string>();

  /** Takes the nodes that belong to this plot, and puts them where it lies. */
  setup(plant: Node | null, harvestButton: Node | null): void {
    this.plant = plant;
    this.harvestButton = harvestButton;
    const { x, y } = this.node;
    plant?.setPosition(x, y + PLANT_Y);
    harvestButton?.setPosition(x, y + HARVEST_Y);
    // An oval that stands on the plant's foot: beside and above it the player sees other plots.
    if (plant)
      plant.touchShape = (x, y) => {
        const size = this.plot?.status === CanHarvest ? 1 : YOUNG_SIZE;
        return Math.hypot(x / plant.width, y / plant.height - size / 2) <= size / 2;
      };
  }

  /** `canPick`: whether the player may take its flowers now. */
  draw(plot: GardenPlot, canPick: boolean): void {
    this._isPicked &&= isSameCrop(plot, this.plot ?? {});
    this.plot = plot;
    if (this._isPicked) return;
    this._drawLand(plot);
    if (plot.status === Planted || plot.status === CanHarvest) this._drawPlant(plot, canPick);
    else this._hidePlant();
    this._showHarvest(canPick);
    this._countDown(plot);
  }

  /** For a garden that has no such plot: nothing stays of the garden before it. */
  clear(): void {
    this.plot = null;
    this._isPicked = false;
    this._showState('');
    this._showButlerBadge();
    this._hidePlant();
    this._showHarvest(false);
    this.node.ensure(PlantCountdownComponent).clear();
  }

  /** For a flower that is being picked. The plot is drawn again once it holds another crop, or none. */
  hideHarvest(): void {
    this._isPicked = true;
    this._showHarvest(false);
  }

  setButlerHosting(isHosting: boolean): void {
    this._isButlerHosting = isHosting;
    this._showButlerBadge();
  }

  private _drawLand({ status, unlockLevel = '' }: GardenPlot): void {
    this._showState(STATES[status] ?? 'EmptyState');
    this._write('LockedState/LockBadge/StatusLabel', `花园${unlockLevel}`);
    this._write('UnlockableState/UnlockBadge/StatusLabel', '可解锁');
    this._showButlerBadge();
  }

  private _showState(shown: string): void {
    for (const state of ['LockedState', 'UnlockableState', 'EmptyState'])
      setShown(this.node, state, state === shown);
  }

  private _write(path: string, text: string): void {
    this.node.child(path)?.getComponent(Label)?.set({ text });
  }

  private _showButlerBadge(): void {
    const isOwned = this.plot !== null && !STATES[this.plot.status];
    setShown(this.node, 'ButlerHostingBadge', this._isButlerHosting && isOwned);
  }

  private _hidePlant(): void {
    this._cancelStageChange();
    if (!this.plant) return;
    this.plant.active = false;
    this.plant.ensure(GardenPlantSpineRenderer).clear();
    this._effect('PlantingEffect')?.stop();
    this._effect('MatureEffect')?.stop();
  }

  private _drawPlant(plot: GardenPlot, canPick: boolean): void {
    const { plant } = this;
    if (!plant) return;
    this._cancelStageChange();
    const flower = plant.ensure(GardenPlantSpineRenderer);
    plant.active = true;
    plant.ensure(GuideTarget).setTargetKey(canPick ? 'daduzaru.land.harvestable' : 'daduzaru.land.planted');
    const now = GardenTimeUtil.now();
    void flower.setFlower(plot.flowerId);
    flower.playStage(growthStage(plot, now));
    this._playEffects(plot);
    // A plot that changes before then is drawn again, which starts this anew.
    const seconds = secondsToSecondStage(plot, now);
    if (seconds > 0) this._cancelStageChange = this.after(seconds, () => flower.playStage(2));
  }

  private _playEffects(plot: GardenPlot): void {
    const growth = plot.cropId ?? `${plot.index}_${plot.plantedAt ?? 0}`;
    if (plot.status === Planted) {
      this._celebrated.delete(growth);
      this._effect('PlantingEffect')?.playLoop(PLANTING_EFFECT_SPINE_RESOURCE);
      this._effect('MatureEffect')?.stop();
      return;
    }
    this._effect('PlantingEffect')?.stop();
    if (this._celebrated.has(growth)) return;
    this._celebrated.add(growth);
    this._effect('MatureEffect')?.playOnce(MATURE_EFFECT_SPINE_RESOURCE);
  }

  private _effect(name: string): GardenPlantEffectSpineRenderer | undefined {
    return this.plant?.child(name)?.ensure(GardenPlantEffectSpineRenderer);
  }

  private _showHarvest(isShown: boolean): void {
    const { harvestButton } = this;
    if (!harvestButton) return;
    harvestButton.active = isShown;
    if (isShown === (this._float !== null)) return;
    this._float?.stop();
    this._float = null;
    if (!isShown) return;
    const y = this.node.y + HARVEST_Y;
    this._float = this.tween(harvestButton)
      .to(0.55, { y: y + 8 }, 'sineInOut')
      .to(0.55, { y }, 'sineInOut')
      .forever();
    this._float.run();
  }

  private _countDown({ status, cropId, matureAt }: GardenPlot): void {
    const countdown = this.node.ensure(PlantCountdownComponent);
    if (status === Planted && cropId && matureAt) countdown.setLand(Number(cropId), matureAt);
    else countdown.clear();
  }
}
