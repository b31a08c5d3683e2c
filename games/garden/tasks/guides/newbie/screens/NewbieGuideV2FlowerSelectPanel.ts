/*
 * Lets a newcomer plant one seed in the plot given on opening. The seed's data and the card's look
 * arrive separately: the base class loads the seed, while the card is taken from the overlay's
 * skin, and whichever comes second triggers the drawing. A tap then runs through the base's submit
 * sequence, which sends the plant request and leaves the panel open for another try if it fails.
 */
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { toNumber } from '#framework/core/helpers/record';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { type GardenPlot, GardenPlotStatus } from '#games/garden/data/records/GardenTypes';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { PlantService } from '#games/garden/data/services/PlantService';
import {
  fetchUnlockedSeeds,
  type GardenSeedListItem,
} from '#games/garden/flowers/planting/GardenSeedListItem';
import { seedName } from '#games/garden/flowers/planting/GardenSeedPopupBase';
import { ownPlots } from '#games/garden/tasks/guides/GuidePlotState';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { HAND_SWING } from '#games/garden/tasks/guides/guideStyles';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { GUIDE_V2_PLANT_SEED_FLOWER_TARGET } from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';
import { GuideOverlayUI } from '#games/garden/tasks/guides/overlay/GuideOverlayUI';
import { swingHand } from '#games/garden/tasks/guides/overlay/swingHand';
import { ANY_FLOWER } from '#games/garden/ui/itemPictures';
import { GuidePanelBase } from './GuidePanelBase';

/** Offers a newcomer one seed for the first empty plot. Its look comes from the step's skin, and outlasts it. */
export class NewbieGuideV2FlowerSelectPanel extends GuidePanelBase<GardenSeedListItem> {
  private _plot!: GardenPlot;
  /**
   * Null until a card has been taken from the skin. From then on it hangs below this panel, which
   * is why it survives the overlay.
   */
  private _previewRoot: Node | null = null;

  override onOpen(data: { plot: GardenPlot }): Promise<void> {
    // Has to come before super.onOpen, which calls _loadOffer, and that reads the land id from
    // this plot.
    this._plot = data.plot;
    // The overlay draws its skin anew in the next frame, with the plot at its new place.
    this.listen(Game.running.screen, 'resize', () => this.after(0.1, () => this.adoptFromGuideSkin()));
    return super.onOpen(data);
  }

  /** Takes the seed's card out of the overlay's skin. Says whether the panel has one now. */
  adoptFromGuideSkin(): boolean {
    // Once the card has moved out, the skin has none at this path, so a repeated call changes
    // nothing and still answers true.
    const preview = App.instance.uiManager.getUI(GuideOverlayUI)?.node.child('GuideSkin/FlowerSelectPreview');
    if (!preview) return this._previewRoot !== null;
    // A redrawn skin brings a fresh card, for instance after a resize. The old one goes, or two
    // would lie on top of each other.
    this._previewRoot?.destroy();
    this._previewRoot = preview;
    preview.setParent(this.node, true);
    const item = preview.find('FlowerItem');
    item?.ensure(GuideTarget).setTargetKey(GUIDE_V2_PLANT_SEED_FLOWER_TARGET);
    this.onTap(item, () => this._act());
    swingHand(this, preview.child('Gesture/Hand'), HAND_SWING);
    // The seed may have been loaded before there was a card; _show did nothing then, so it is
    // called again.
    if (this._offer) this._show(this._offer);
    return true;
  }

  /**
   * Takes the same path as a tap, so it does nothing while the seed is loading or a request is
   * under way.
   */
  triggerPlantFromGuide(): Promise<void> {
    return this._act();
  }

  protected override async _loadOffer(): Promise<GardenSeedListItem | null> {
    const [seed] = await fetchUnlockedSeeds(1);
    if (!seed) console.warn('[NewbieGuideV2FlowerSelectPanel] 无可用花种');
    // Null makes the base close the panel and move the guide on. That happens without a seed and
    // also where the plot's land id isn't above zero.
    return seed && this._landId > 0 ? seed : null;
  }

  protected override _show(seed: GardenSeedListItem): void {
    const preview = this._previewRoot;
    if (!preview) return;
    write(preview, 'NameLabel', seedName(seed));
    write(preview, 'CountLabel', `x${seed.owned_count}`);
    void showPicture(preview.find('FlowerIcon'), seed.image_mature_url, ANY_FLOWER);
    // Turned on after the texts are written. The picture isn't awaited and may appear later.
    preview.active = true;
  }

  protected override _beforeSubmit(): void {
    NewbieGuide.instance?.notifyPlantSeedClick();
  }

  protected override async _submit(seed: GardenSeedListItem): Promise<void> {
    const land = await PlantService.plant(this._landId, seed.flower_id, seedName(seed));
    // Returning with the panel open lets the next tap try again, until the base closes it after
    // three failures.
    if (!land && !(await this._isPlantedAnyway())) return;
    NewbieGuide.instance?.notifyPlantSeedSuccess();
    if (!this.isClosing) this.closeSelf();
  }

  /** Whether a failed request did plant the seed, and only its answer was lost. Every retry would be refused then. */
  private async _isPlantedAnyway(): Promise<boolean> {
    // If the refresh fails or the panel is gone by then, the planting counts as failed.
    if (!(await GardenInfoRefreshService.refreshNow('guide:plantFailed')) || !this.isValid) return false;
    // The plot was Purchased, that is empty, when it was chosen. Any other status at the same
    // index now means that something grows there.
    return ownPlots().some(
      ({ index, status }) => index === this._plot.index && status !== GardenPlotStatus.Purchased,
    );
  }

  private get _landId(): number {
    return toNumber(this._plot.cropId);
  }
}
