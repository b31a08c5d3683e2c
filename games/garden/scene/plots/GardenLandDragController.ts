import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { toNumber } from '#framework/core/helpers/record';
import { UILayer } from '#framework/ui/UILayer';
import type { GardenPlot } from '#games/garden/data/records/GardenTypes';
import { dataCenter } from '#games/garden/models';
import { GuideManager } from '#games/garden/tasks/guides/GuideManager';
import { type LandDragPayloads, type LandStroke, landStrokes } from './landStrokes';

/** What a drag over the plots works on. */
export interface LandDragDeps {
  getMapCtrl(): { setPanEnabled(enabled: boolean): void } | null;
  getPlantArea(): { hitTestPlotAtWorldPos(point: Point): GardenPlot | null } | null;
  harvestPlot(plot: GardenPlot): Promise<void>;
}

interface Drag {
  touchId: number;
  stroke: LandStroke;
  /** Lands that were acted on. Each gets one chance, also when the server refuses. */
  visited: Set<number>;
  /** Where the finger rested in a popup, which hid the plots, until it has left the plot there. */
  restedAt?: Point;
  cursor: Node;
}

/** How far above the finger its picture hangs. */
const CURSOR_RISE = 40;
/** A quick finger can pass a whole plot between two frames, so its way is looked at in steps of this length. */
const STEP = 30;
/** A finger that only trembles stays this near to where it rested. */
const TREMBLE = 20;

/**
 * Plants, harvests or speeds up every plot that one finger passes over. It follows the finger wherever that goes,
 * also when the popup in which the drag began has closed.
 */
export class GardenLandDragController extends Component {
  static instance: GardenLandDragController | null = null;

  private _deps: LandDragDeps | null = null;
  private _drag: Drag | null = null;

  static canStartDrag(): boolean {
    return isAllowed() && !GardenLandDragController.instance?.isActive;
  }

  get isActive(): boolean {
    return this._drag !== null;
  }

  override onLoad(): void {
    GardenLandDragController.instance = this;
    const { input } = Game.running;
    this.listen(input, 'touch-move', this._onMove);
    this.listen(input, 'touch-end', this._onEnd);
    this.listen(input, 'touch-cancel', this._onEnd);
  }

  override onDestroy(): void {
    this.end();
    if (GardenLandDragController.instance === this) GardenLandDragController.instance = null;
  }

  setup(deps: LandDragDeps): void {
    this._deps = deps;
  }

  /** Begins with the plot under `start`, if one is there. In a popup, which hides it, the finger must leave it first. */
  begin<Mode extends keyof LandDragPayloads>(
    mode: Mode,
    payload: LandDragPayloads[Mode],
    touchId: number,
    start?: Point,
    { isInPopup = false } = {},
  ): void {
    this.end();
    if (!isAllowed()) return;
    const stroke = landStrokes[mode](payload, {
      harvestPlot: (plot) => this._deps?.harvestPlot(plot),
      // A late answer must not end the next drag.
      end: () => this._drag?.stroke === stroke && this.end(),
    });
    const cursor = build({ name: 'LandDragCursor', size: [96, 96] });
    App.instance.uiManager.getLayerRoot(UILayer.Toast).addChild(cursor);
    stroke.drawCursor(cursor);
    this._drag = { touchId, stroke, visited: new Set(), restedAt: isInPopup ? start : undefined, cursor };
    this._deps?.getMapCtrl()?.setPanEnabled(false);
    if (start) this._passOver(start);
  }

  end(): void {
    const drag = this._drag;
    if (!drag) return;
    this._drag = null;
    drag.cursor.destroy();
    this._deps?.getMapCtrl()?.setPanEnabled(true);
    drag.stroke.onEnd?.();
  }

  private _onMove({ id, x, y, dx, dy }: TouchEvent): void {
    if (id !== this._drag?.touchId) return;
    const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / STEP));
    for (let left = steps - 1; left >= 0; left--)
      this._passOver({ x: x - (dx * left) / steps, y: y - (dy * left) / steps });
  }

  private _onEnd({ id }: TouchEvent): void {
    // What was pressed may vanish and lose the finger, which then draws on.
    if (id === this._drag?.touchId && !Game.running.input.isDown(id)) this.end();
  }

  private _passOver(point: Point): void {
    const drag = this._drag;
    if (!drag) return;
    drag.cursor.setWorldPosition(point.x, point.y + CURSOR_RISE);
    const plot = this._plotAt(point);
    const { restedAt } = drag;
    if (restedAt) {
      const way = Math.hypot(point.x - restedAt.x, point.y - restedAt.y);
      if (way < TREMBLE || plot === this._plotAt(restedAt)) return;
      drag.restedAt = undefined;
    }
    const landId = toNumber(plot?.cropId);
    if (!plot || landId <= 0 || drag.visited.has(landId)) return;
    if (drag.stroke.act(plot, landId)) drag.visited.add(landId);
  }

  private _plotAt(point: Point): GardenPlot | null {
    return this._deps?.getPlantArea()?.hitTestPlotAtWorldPos(point) ?? null;
  }
}

function isAllowed(): boolean {
  return !GuideManager.isRunning() && !dataCenter().gardenSceneMode.isVisitorMode;
}
