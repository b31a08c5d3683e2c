import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Sprite } from '#engine/view/Sprite';
import { dataCenter } from '#games/garden/models';
import { GardenFunctionBarCtrl } from '#games/garden/scene/hud/GardenFunctionBarCtrl';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { ButlerRealtimeHarvester } from './ButlerRealtimeHarvester';
import { ButlerEntryStatus } from './ButlerTypes';

/** Shows in the garden what the butler is doing, and lets it harvest while the owner looks on. */
export class GardenButlerView extends Component {
  override onLoad(): void {
    this.listen(dataCenter().butler, 'butler:updated', this._refresh);
  }

  override onDestroy(): void {
    ButlerRealtimeHarvester.stop();
  }

  private _refresh(): void {
    const { butler, gardenSceneMode } = dataCenter();
    const isOwner = gardenSceneMode.can('canShowOwnerAssets');
    const isHosting = isOwner && butler.hosting;
    if (isHosting && butler.quotaRemain > 0) ButlerRealtimeHarvester.start();
    else ButlerRealtimeHarvester.stop();
    this.node
      .child('FixedOverlayRoot/GardenFunctionBar')
      ?.getComponent(GardenFunctionBarCtrl)
      ?.setButlerEntry(isOwner ? butler.entryStatus : ButlerEntryStatus.Hidden, butler.quotaRemain);
    this.node
      .child('MapView/Content/GardenPlantArea')
      ?.getComponent(GardenPlantAreaCtrl)
      ?.setButlerHosting(isHosting);
    this._showCat(isHosting, butler.info?.level ?? 1);
  }

  private _showCat(isShown: boolean, level: number): void {
    const place = this.node.child('MapView/Content/OtherArea/garden_butler');
    if (!place) return;
    place.active = isShown;
    const shownLevel = Math.min(3, Math.max(1, level));
    const frame = isShown && Game.running.assets.frame(`daduzaru/butler/garden_butler_catlv${shownLevel}`);
    if (frame) (place.child('Cat') ?? place).ensure(Sprite).set({ frame, ownSize: true });
  }
}
