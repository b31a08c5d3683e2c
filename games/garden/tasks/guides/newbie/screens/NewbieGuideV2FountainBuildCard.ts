/*
 * Shows one permanent building with its reward and materials, and sends the build request on a
 * tap. The base class loads the building, draws it and guards against double taps; this class
 * supplies the steps. The guide is told before the request that a result is awaited, and
 * afterwards whether it came or not. On failure the card stays for another try.
 */
import { build } from '#engine/view/build';
import { RichText } from '#engine/view/RichText';
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/helpers/format';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { BuildingService } from '#games/garden/buildings/BuildingService';
import { countRuns } from '#games/garden/buildings/detail/materials';
import { buildExchangeDataFromState } from '#games/garden/buildings/list/buildingCards';
import {
  BuildingDisplayStatus,
  type GardenBuildingExchangeItem,
} from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import { PINK, showBuildingPicture } from '#games/garden/buildings/looks';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GardenInfoRefreshService } from '#games/garden/data/services/GardenInfoRefreshService';
import { HAND_SWING } from '#games/garden/tasks/guides/guideStyles';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { swingHand } from '#games/garden/tasks/guides/overlay/swingHand';
import { ANY_FLOWER } from '#games/garden/ui/itemPictures';
import { GuidePanelBase } from './GuidePanelBase';
import { resourceCard } from './resourceCard';

const DEFAULT_RED_PACKET = 188;
const RESOURCES_APART = 160;

const permanentBuildings = () => buildExchangeDataFromState('permanent').buildings;

/** Offers a newcomer the first building, and with it the first red packet. */
export class NewbieGuideV2FountainBuildCard extends GuidePanelBase<GardenBuildingExchangeItem> {
  override prefabPath = 'prefab/daduzaru/guide_v2/skin/03_FountainBuildGuideSkin';

  /**
   * Sets up what doesn't depend on the building. The button works from here on, but the base drops
   * taps until the building is loaded.
   */
  override onLoad(): void {
    const texts = App.instance.i18nManager;
    write(this.node, 'Content/ConfirmButton/Label', texts.t('daduzaru_guide_v2_build_btn'));
    write(this.node, 'ResourceTitle', texts.t('daduzaru_guide_v2_build_resource'));
    this.onTap('ConfirmButton', () => this._act());
    swingHand(this, this.node.find('Hand'), HAND_SWING);
  }

  /**
   * Shares the tap's path and its guards. The promise resolves after the request is dealt with, or
   * at once if the call was dropped.
   */
  triggerConfirmFromGuide(): Promise<void> {
    return this._act();
  }

  protected override async _loadOffer(): Promise<GardenBuildingExchangeItem | null> {
    // The list is derived from the model's state, so the state is renewed before it is read.
    await GardenContext.refreshBuildingConfig();
    if (this.isClosing) return null;
    const buildings = permanentBuildings();
    // Prefers a building that can be built now, and otherwise shows the first in the list. Without
    // a category id nothing is offered, and the base closes the card and moves on.
    const building =
      buildings.find(({ displayStatus }) => displayStatus === BuildingDisplayStatus.CanBuild) ?? buildings[0];
    if (!building) console.warn('[NewbieGuideV2FountainBuildCard] 无可建造建筑');
    return building?.categoryId ? building : null;
  }

  protected override _show(building: GardenBuildingExchangeItem): void {
    // The defaults stand in only for undefined; an amount of 0 is shown as it is.
    const { name, redpacketAmount = DEFAULT_RED_PACKET, materialCost = [] } = building;
    const texts = App.instance.i18nManager;
    this.node.find('TitleRichText')!.ensure(RichText).runs = [
      { text: texts.t('daduzaru_guide_v2_build_title_prefix'), color: '#974b10' },
      {
        text: texts.t('daduzaru_guide_v2_build_title_reward', { amount: yuan(redpacketAmount) }),
        color: PINK,
      },
    ];
    write(this.node, 'NameLabel', name);
    showBuildingPicture(this.node, building);
    for (const [i, material] of materialCost.entries()) {
      // Centres the row around 0: two materials stand at -80 and 80, three at -160, 0 and 160.
      const x = RESOURCES_APART * (i - (materialCost.length - 1) / 2);
      const card = this.node.find('ResourceList')!.addChild(build({ ...resourceCard, x }));
      write(card, 'ResourceNameLabel', material.name ?? '');
      void showPicture(card.child('FlowerIcon'), material.image_url, ANY_FLOWER);
      card.child('ResourceCountLabel')!.ensure(RichText).runs = countRuns(material);
    }
    // The tap hint comes last, when the card has a building that a tap can order.
    setShown(this.node, 'Gesture', true);
  }

  protected override _beforeSubmit(): void {
    // The base calls this before GuideManager.next(), so the guide already knows of the pending
    // build when the step ends. _submit follows up with notifyBuildSuccess or
    // cancelAwaitingBuildResult.
    NewbieGuide.instance?.beginAwaitingBuildResult();
  }

  protected override async _submit(building: GardenBuildingExchangeItem): Promise<void> {
    const { categoryId, level } = building;
    const { uiManager } = App.instance;
    const reply = await BuildingService.build({ category_id: categoryId, target_level: level }, building);
    // An empty reply alone isn't proof of failure. Only if the refreshed state shows no new
    // building either is the wait called off, with the card left open for a retry.
    if (!reply && !(await this._isBuiltAnyway(building)))
      return NewbieGuide.instance?.cancelAwaitingBuildResult();
    // The reply is empty here if the building was found by the check above, so whoever receives it
    // must cope without reward figures.
    NewbieGuide.instance?.notifyBuildSuccess(categoryId, reply);
    // The card closes before the refresh, so the player needn't wait for it. The exchange popup is
    // redrawn only if it is open.
    if (!this.isClosing) this.closeSelf();
    await GardenContext.refreshBuildingConfig();
    uiManager.getUI('GardenBuildingExchangePopup')?.refreshCurrentTab();
  }

  /** Whether a failed request did build it, and only its answer was lost. Every retry would be refused then. */
  private async _isBuiltAnyway({ id, current }: GardenBuildingExchangeItem): Promise<boolean> {
    await GardenContext.refreshBuildingConfig();
    // The offer still holds the value from before the request: if current was 0 and is now 1 for
    // the same id, the build went through. A card that is gone by now counts as not built.
    const isBuilt =
      this.isValid && permanentBuildings().some((now) => now.id === id && now.current > current);
    if (isBuilt) await GardenInfoRefreshService.refreshNow('guide:buildAnswerLost');
    return isBuilt;
  }
}
