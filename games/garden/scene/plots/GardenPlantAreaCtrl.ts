import { InputBlocker } from '#engine/input/InputBlocker';
import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { twoDigits } from '#framework/core/helpers/format';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { shouldShowVisitorStealGesture } from '#games/garden/social/visiting/GardenStealPlotUtil';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import type { GuideTargetKey } from '#games/garden/tasks/guides/GuideTargetKey';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { bindNodeLongPress } from './bindNodeLongPress';
import { GardenLandDragController } from './GardenLandDragController';
import { GardenPlotView } from './GardenPlotView';

const PLOT_COUNT = 16;
/** A tap that follows another this soon and this near is its second half. */
const DOUBLE_TAP = { ms: 350, distance: 30 };

/** The node of a plot, or of something that belongs to it: "Plot_01" for the first. */
export const plotNodeName = (index: number, kind = 'Plot') => `${kind}_${twoDigits(index + 1)}`;

/** Plots lie like rhombs on the tilted ground. */
const isOnRhomb =
  ({ width, height }: Node) =>
  (x: number, y: number) =>
    Math.abs(x) / width + Math.abs(y) / height <= 0.5;

/** The garden's plots. Only an owner's taps on them are reported. */
export class GardenPlantAreaCtrl extends Component {
  /** With the `GardenPlot`. */
  static readonly EVENT_PLOT_CLICKED = 'garden-plot-clicked';

  /** By index. */
  private readonly _plots = new Map<number, GardenPlotView>();
  /** Where the plots' aliases for guides point now. */
  private readonly _aliases = new Map<GuideTargetKey, Node | null>();
  private _lastTouch: Point = { x: 0, y: 0 };
  /** Set by a press that has become a drag, until the next click, whichever finger makes it. */
  private _isNextClickIgnored = false;
  private _lastHarvestTap: (Point & { time: number }) | null = null;

  override onLoad(): void {
    for (let index = 0; index < PLOT_COUNT; index++) this._setUpPlot(index);
    const fromTop = [...this._plots.values()].sort((a, b) => b.node.y - a.node.y);
    // What stands further down stands in front.
    for (const { plant, harvestButton } of fromTop) {
      plant?.toFront();
      harvestButton?.toFront();
    }
    this._setAlias('daduzaru.land.top', fromTop[0]?.node);
    this.listen(this.node, 'capture-start', this._noteTouch);
    this.listen(this.node, 'capture-move', this._noteTouch);
    // A guide clicks a plot without a touch here, and the last one may have been on any other plot.
    this.listen(Game.running.input, 'touch-end', (touch) => {
      if (!this.node.contains(touch.target) && Game.running.input.touchCount === 0) this._noteTouch(touch);
    });
  }

  refresh(plots: readonly GardenPlot[]): void {
    for (const [index, view] of this._plots) {
      const plot = plots.find((candidate) => candidate.index === index);
      if (plot) this._draw(plot);
      else view.clear();
    }
    this.syncGuideAliases();
  }

  refreshPlot(plot: GardenPlot): void {
    this._draw(plot);
    this.syncGuideAliases();
  }

  syncGuideAliases(): void {
    const first = (...wanted: GardenPlotStatus[]) =>
      [...this._plots.values()].find(({ plot }) => plot && wanted.includes(plot.status))?.node;
    this._setAlias('daduzaru.land.first_available', first(GardenPlotStatus.Purchased));
    this._setAlias('daduzaru.land.first_locked', first(GardenPlotStatus.Locked, GardenPlotStatus.Unlockable));
  }

  getFirstLockedOrUnlockablePlotNode(): Node | null {
    return this._aliases.get('daduzaru.land.first_locked') ?? null;
  }

  /** The middle of all plots, in world space. */
  getCenter(): Point {
    const lands = [...this._plots.values()].map(({ node }) => node);
    const mean = (of: (land: Node) => number) =>
      lands.reduce((sum, land) => sum + of(land), 0) / Math.max(1, lands.length);
    return this.node.toWorld(
      mean((land) => land.x),
      mean((land) => land.y),
    );
  }

  getPlantNode(index: number): Node | null {
    return this._plots.get(index)?.plant ?? null;
  }

  hideHarvestNode(index: number): void {
    this._plots.get(index)?.hideHarvest();
  }

  setButlerHosting(isHosting: boolean): void {
    for (const view of this._plots.values()) view.setButlerHosting(isHosting);
  }

  /** The plot under a point, with its flower and its button: the frontmost, and of a row the nearest. */
  hitTestPlotAtWorldPos({ x, y }: Point): GardenPlot | null {
    const hits = [...this._plots.values()].flatMap((view) => {
      const parts = [view.node, view.plant, view.harvestButton];
      if (!view.plot || !parts.some((part) => part?.active && part.hits(x, y))) return [];
      const at = view.node.toWorld();
      return { plot: view.plot, y: at.y, distance: Math.hypot(at.x - x, at.y - y) };
    });
    hits.sort((a, b) => (Math.abs(a.y - b.y) > 0.5 ? a.y - b.y : a.distance - b.distance));
    return hits[0]?.plot ?? null;
  }

  private _setUpPlot(index: number): void {
    const node = this.node.child(plotNodeName(index));
    if (!node) return;
    const view = node.ensure(GardenPlotView);
    const plant = this.node.child(`PlantOverlayRoot/${plotNodeName(index, 'Plant')}`);
    const harvestButton = this.node.child(`HarvestOverlayRoot/${plotNodeName(index, 'Harvest')}`);
    view.setup(plant, harvestButton);
    this._plots.set(index, view);
    node.touchShape = isOnRhomb(node);
    node.ensure(GuideTarget).setTargetKey(`daduzaru.land.${index}`);
    this._bindClick(node, index, 0.9);
    for (const [part, zoom] of [
      [plant, 0.96],
      [harvestButton, 0.94],
    ] as const) {
      if (!part) continue;
      part.ensure(InputBlocker);
      this._bindClick(part, index, zoom);
      this._bindHarvestDrag(part, index);
    }
  }

  private _bindClick(node: Node, index: number, zoom: number): void {
    node.ensure(Button).zoom = zoom;
    this.listen(node, 'click', () => this._onClick(index));
  }

  private _bindHarvestDrag(node: Node, index: number): void {
    const unbind = bindNodeLongPress(node, {
      shouldAllow: () =>
        GardenLandDragController.canStartDrag() &&
        this._plotAtLastTouch(index)?.status === GardenPlotStatus.CanHarvest,
      onSuppressClick: () => {
        this._isNextClickIgnored = true;
      },
      onLongPress: (touchId, start) =>
        GardenLandDragController.instance?.begin('harvest', {}, touchId, start),
    });
    this.atEnd(unbind);
  }

  private _onClick(index: number): void {
    const isIgnored = this._isNextClickIgnored || this._repeatsHarvestTap();
    this._isNextClickIgnored = false;
    const plot = this._plotAtLastTouch(index);
    if (isIgnored || !plot || dataCenter().gardenSceneMode.isVisitorMode) return;
    if (plot.status === GardenPlotStatus.CanHarvest)
      this._lastHarvestTap = { ...this._lastTouch, time: performance.now() };
    console.log('[GardenPlantArea] click plot', plot.index);
    this.node.emit(GardenPlantAreaCtrl.EVENT_PLOT_CLICKED, plot);
  }

  /** A quick answer takes the flower away between the two taps, and the second would ask for seeds for the soil. */
  private _repeatsHarvestTap(): boolean {
    const last = this._lastHarvestTap;
    if (!last || Math.abs(performance.now() - last.time) > DOUBLE_TAP.ms) return false;
    return Math.hypot(this._lastTouch.x - last.x, this._lastTouch.y - last.y) < DOUBLE_TAP.distance;
  }

  /** What a finger hits may belong to a neighbour of the plot that the player sees under it. */
  private _plotAtLastTouch(index: number): GardenPlot | null {
    return this.hitTestPlotAtWorldPos(this._lastTouch) ?? this._plots.get(index)?.plot ?? null;
  }

  private _noteTouch({ x, y }: TouchEvent): void {
    this._lastTouch = { x, y };
  }

  private _draw(plot: GardenPlot): void {
    this._plots.get(plot.index)?.draw(plot, this._canPick(plot));
  }

  private _canPick(plot: GardenPlot): boolean {
    const { isOwnerMode, visitorDailyQuotaLeft, visitorHostCanSteal } = dataCenter().gardenSceneMode;
    return isOwnerMode
      ? plot.status === GardenPlotStatus.CanHarvest
      : shouldShowVisitorStealGesture(plot, visitorDailyQuotaLeft, visitorHostCanSteal);
  }

  private _setAlias(key: GuideTargetKey, node: Node | null = null): void {
    GuideTargetRegistry.unregister(key);
    this._aliases.set(key, node);
    if (node) GuideTargetRegistry.register(key, node);
  }
}
