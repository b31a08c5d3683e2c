import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import type { GardenPlot } from '#games/garden/data/GardenTypes';

/** What a drag over the plots works on. */
export interface LandDragDeps {
  getMapCtrl(): { setPanEnabled(enabled: boolean): void } | null;
  getPlantArea(): { hitTestPlotAtWorldPos(point: Point): GardenPlot | null } | null;
  harvestPlot(plot: GardenPlot): Promise<void>;
}

export interface LandDragBeginOptions {
  /** The node on which the press began. */
  originNode?: Node;
  cancelGraceMs?: number;
}

/** Plants, harvests or speeds up every plot that a finger passes over. No drag ever starts yet. */
export class GardenLandDragController extends Component {
  static instance: GardenLandDragController | null = null;

  static canStartDrag(): boolean {
    return false;
  }

  setup(_deps: LandDragDeps): void {}

  begin(
    _mode: 'plant' | 'harvest' | 'speed',
    _payload: object,
    _touchId: number,
    _start?: Point,
    _options?: LandDragBeginOptions,
  ): void {}

  end(): void {}
}
