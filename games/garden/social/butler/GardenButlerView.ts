import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { guarded } from '#engine/scene/loop';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { latest } from '#framework/core/helpers/latest';
import { dataCenter } from '#games/garden/models';
import { GardenSceneModeEvents } from '#games/garden/scene/GardenSceneModeModel';
import { GardenFunctionBarCtrl } from '#games/garden/scene/hud/GardenFunctionBarCtrl';
import { GardenPlantAreaCtrl } from '#games/garden/scene/plots/GardenPlantAreaCtrl';
import { isSceneFree, until } from '#games/garden/ui/whenSceneIsFree';
import { ButlerEvents } from './ButlerModel';
import { ButlerRealtimeHarvester } from './ButlerRealtimeHarvester';
import { ButlerService } from './ButlerService';
import { ButlerEntryStatus } from './ButlerTypes';
import { butlerPicture } from './butlerArt';

const isAtHome = () => dataCenter().gardenSceneMode.can('canShowOwnerAssets');
const isHostingHere = () => isAtHome() && dataCenter().butler.hosting;

/** Shows in the garden what the butler is doing, and lets it harvest while the owner looks on. */
export class GardenButlerView extends Component {
  private readonly _offers = latest();

  override onLoad(): void {
    const { butler, gardenSceneMode } = dataCenter();
    this.listen(butler, ButlerEvents.Updated, this._refresh);
    // He doesn't come along to a friend's garden.
    this.listen(gardenSceneMode, GardenSceneModeEvents.ModeChanged, this._refresh);
    // The plots may reach the map later than the news of him.
    const map = this.node.child('MapView/Content');
    if (map) this.listen(map, 'children-changed', this._showBadges);
  }

  override onDestroy(): void {
    ButlerRealtimeHarvester.stop();
  }

  /** Offers what the butler harvested while the owner was away, if that is anything. */
  async offerPendingHarvest(): Promise<void> {
    const { uiManager } = App.instance;
    const isLatest = this._offers();
    const isSeen = () => uiManager.isOpen('GardenButlerPendingPopup');
    const isWanted = () => this.isValid && isLatest() && !isSeen();
    const pending = await ButlerService.loadPending();
    if (!pending || !isWanted()) return;
    guarded(
      async () => {
        if (isAtHome() && isSceneFree()) return uiManager.open('GardenButlerPendingPopup', { pending });
        // The player has turned to something else, where they may claim it, or gone to a friend.
        await until(() => isSeen() || (isAtHome() && isSceneFree()));
        return isWanted() && this.offerPendingHarvest();
      },
      () => 'Opening the pending harvest',
    );
  }

  private _refresh(): void {
    const { butler } = dataCenter();
    if (isHostingHere() && butler.quotaRemain > 0) ButlerRealtimeHarvester.start();
    else ButlerRealtimeHarvester.stop();
    this.node
      .child('FixedOverlayRoot/GardenFunctionBar')
      ?.getComponent(GardenFunctionBarCtrl)
      ?.setButlerEntry(isAtHome() ? butler.entryStatus : ButlerEntryStatus.Hidden, butler.quotaRemain);
    this._showBadges();
    this._showCat(isHostingHere(), butler.info?.level);
  }

  private _showBadges(): void {
    this.node
      .child('MapView/Content/GardenPlantArea')
      ?.getComponent(GardenPlantAreaCtrl)
      ?.setButlerHosting(isHostingHere());
  }

  private _showCat(isShown: boolean, level?: number): void {
    const place = this.node.child('MapView/Content/OtherArea/garden_butler');
    if (!place) return;
    place.active = isShown;
    const frame = isShown && Game.running.assets.frame(butlerPicture(level));
    if (frame) (place.child('Cat') ?? place).ensure(Sprite).set({ frame, ownSize: true });
  }
}
