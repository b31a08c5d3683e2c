import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import type { GardenPlot } from '#games/garden/data/records/GardenTypes';
import type { GardenTopHudCtrl } from '#games/garden/scene/hud/GardenTopHudCtrl';
import type { GardenMapViewCtrl } from '#games/garden/scene/map/GardenMapViewCtrl';
import type { ButlerHostedLand } from '#games/garden/social/butler/ButlerTypes';

/**
 * What services, guides and popups use of the garden on the screen. `DaDuzaruScene` is the one that there is;
 * whatever that needs itself can't import it and comes here.
 */
export abstract class GardenScene extends Component {
  static instance: GardenScene | null = null;

  /** Settles when the scene's start is over, with or without a garden on the screen. */
  opened: Promise<unknown> = Promise.resolve();
  /** The plots; null until a garden was drawn, as the buildings. */
  plantAreaRoot: Node | null = null;
  buildingAreaRoot: Node | null = null;
  /** Holds what stays in its place while the map moves. */
  fixedOverlayRoot: Node | null = null;

  abstract isVisitorMode(): boolean;
  abstract getMapViewCtrl(): GardenMapViewCtrl | null;
  abstract getTopHudCtrl(): GardenTopHudCtrl | null;
  /** Where red packets and experience fly to. */
  abstract getRedPacketInfoNode(): Node | null;
  abstract getLevelInfoNode(): Node | null;

  abstract harvestPlot(plot: GardenPlot, options?: { fromDrag?: boolean }): Promise<void>;
  /** Shows what the butler harvested, one land after the other. The garden itself changes only afterwards. */
  abstract playButlerHostedRound(lands: readonly ButlerHostedLand[]): Promise<void>;
}
