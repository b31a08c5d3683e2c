import type { Node } from '#engine/scene/Node';
import { dataCenter } from '#games/garden/models';
import { GardenMapViewCtrl } from '#games/garden/scene/GardenMapViewCtrl';
import { GardenScene } from '#games/garden/scene/GardenScene';
import { GardenTopHudCtrl } from '#games/garden/scene/GardenTopHudCtrl';

/** The garden's only play scene. */
export class DaDuzaruScene extends GardenScene {
  override onLoad(): void {
    GardenScene.instance = this;
    this.fixedOverlayRoot = this.node.child('FixedOverlayRoot');
  }

  override onDestroy(): void {
    if (GardenScene.instance === this) GardenScene.instance = null;
  }

  override isVisitorMode(): boolean {
    return dataCenter().gardenSceneMode.isVisitorMode;
  }

  override getMapViewCtrl(): GardenMapViewCtrl | null {
    return this.node.child('MapView')?.getComponent(GardenMapViewCtrl) ?? null;
  }

  override getTopHudCtrl(): GardenTopHudCtrl | null {
    return this.fixedOverlayRoot?.child('GardenTopHud')?.getComponent(GardenTopHudCtrl) ?? null;
  }

  override getRedPacketInfoNode(): Node | null {
    return this.fixedOverlayRoot?.child('GardenTopHud/RedPacketInfo') ?? null;
  }

  override getLevelInfoNode(): Node | null {
    return this.fixedOverlayRoot?.child('GardenTopHud/LevelInfo') ?? null;
  }

  override async playButlerHostedRound(): Promise<void> {}
}
