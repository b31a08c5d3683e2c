/*
 * Shows one building card in the dialog that suits it and acts on the confirm button. Opening goes
 * from the card to its prefab, then to filling and wiring the dialog, and last to the base class.
 * A confirm ends in a build request, a jump to a room, a return to the map or, in map upgrade
 * mode, the card of the next building. The player can close the popup during any wait, so the
 * steps after a wait check `isClosing` or go through _close.
 */
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/helpers/format';
import { toCount, toNumber } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { optional } from '#framework/ui/nodeIn';
import { BuildingService } from '#games/garden/buildings/BuildingService';
import { freshCardsOf } from '#games/garden/buildings/list/buildingCards';
import {
  BuildingDisplayStatus,
  type GardenBuildingExchangeItem,
} from '#games/garden/buildings/list/GardenBuildingExchangeItem';
import { isRelationConditionMet, type Relation, relationOf } from '#games/garden/buildings/relations';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import type { BuildingDetailOptions } from '#games/garden/data/services/GardenService';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { NewbieGuide } from '#games/garden/tasks/guides/NewbieGuide';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { t } from '#games/garden/ui/words';
import { type DialogFooter, dialogNameOf, dialogPath, isCardOwned, pickCard } from './dialogRules';
import { fillDialog } from './fillDialog';

type Card = GardenBuildingExchangeItem;

/**
 * With a `building`, that card is shown as it is and `categoryId` isn't looked up.
 */
export interface BuildingDetailOpenData extends BuildingDetailOptions {
  building?: Card | null;
  /** Without a building: the category whose next level is shown. */
  categoryId?: number;
  /** Changes nothing, since a level that can be built is always preferred. */
  preferCanBuild?: boolean;
  /** Moves the dialog up, to make room for a guide. */
  guideContentOffsetY?: number;
}

/**
 * The promised boolean decides about the dialog in _confirmRelation: true closes it, false leaves
 * it open.
 */
const ROOMS: Record<Relation, () => Promise<boolean>> = {
  couple: () => GardenTaskRouteUtil.jumpRelationFindCpRoom(),
  friends: () => GardenTaskRouteUtil.jumpRelationFindFriendRoom(),
  mentor: () => GardenTaskRouteUtil.jumpRelationMentorRoom(),
};

const TAG = '[GardenBuildingDetailPopup]';

/** One level of one building, and the way to get it: build it, plant, level up, or find a relation in a room. */
export class GardenBuildingDetailPopup extends BasePopup {
  /**
   * The dialog has to be in the tree before it is filled and its buttons are wired, since both
   * look its nodes up by name. `contentNode` and `panelFit` are set before the base class opens
   * the popup.
   */
  override async onOpen(data?: BuildingDetailOpenData): Promise<void> {
    const { building, categoryId, mapUpgradeMode, upgradeRewardCents, upgradeNextBuilding } = data ?? {};
    // While the catalogue loads, taps must not lead elsewhere in the garden.
    this._setupMaskInputBlocker();
    const card = building ?? pickCard(await freshCardsOf(toNumber(categoryId)));
    const dialog = card && (await this._makeDialog(card));
    // Covers a category without cards, a prefab that didn't load and a popup that was closed
    // during the wait.
    if (!card || !dialog) return this._close();

    // Undefined makes fillDialog work out the footer from the card.
    fillDialog(dialog, card, mapUpgradeMode ? upgradeFooter(toCount(upgradeRewardCents)) : undefined);
    this.onTap('CloseButton', () => this.closeSelf());
    this.onTap('ConfirmButton', () =>
      mapUpgradeMode ? this._showNext(upgradeNextBuilding) : this._confirm(card),
    );
    // The other two dialogs have no such node, hence `optional`.
    if (!mapUpgradeMode)
      this.onTap(optional('MentorHelpTip'), () =>
        App.instance.uiManager.open('GardenMentorTaskHelpPopup', { onGoRoom: ROOMS.mentor }),
      );
    const isBuildDialog = dialog.name === 'BuildDialog';
    // The button gets its key before the guide is triggered at the end of this method, so that the
    // guide can find it.
    if (isBuildDialog)
      dialog.find('ConfirmButton')?.ensure(GuideTarget).setTargetKey('popup.buildDialog.confirmButton');

    this.contentNode = dialog;
    // The lift is a share of the screen's height: an offset of 100 on a screen of 1000 gives 0.1.
    this.panelFit = { height: 0.86, lift: toNumber(data?.guideContentOffsetY) / Game.running.screen.height };
    await super.onOpen(data);
    if (isBuildDialog && !mapUpgradeMode)
      DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('build_confirm');
  }

  /**
   * Gives undefined when there is nothing to show, and onOpen then closes. The first check is for
   * a close while the cards were fetched, the second for one while the prefab loaded; without it,
   * a dialog would be added to a closing popup.
   */
  private async _makeDialog(card: Card): Promise<Node | undefined> {
    if (this.isClosing) return undefined;
    const path = dialogPath(dialogNameOf(card));
    const prefab = await Game.running.assets.loadPrefab(path);
    if (!prefab) console.warn(`${TAG} load inner dialog failed: ${path}`);
    return prefab && !this.isClosing ? this.node.child('DialogRoot')?.addChild(build(prefab)) : undefined;
  }

  /**
   * The order matters. An owned card must leave first, because a relation card whose condition is
   * met would otherwise be sent to the server to be built again. What is left for the last line is
   * a building that lacks flowers or garden levels.
   */
  private async _confirm(card: Card): Promise<void> {
    if (isCardOwned(card)) return this._close();
    if (dialogNameOf(card) === 'RelationBuildingDetailPopup') return this._confirmRelation(card);
    if (card.displayStatus === BuildingDisplayStatus.CanBuild) return this._build(card);
    // Flowers and levels are earned on the map, whatever page has led here.
    await App.instance.uiManager.uncoverScene();
  }

  /**
   * A met condition leads straight to the build request. Otherwise the player is taken to the room
   * for the relation, and a card without a relation just closes.
   */
  private async _confirmRelation(card: Card): Promise<void> {
    const { categoryId, level, displayStatus, unlockCondition } = card;
    const conditionMet = isRelationConditionMet(card);
    console.log(`${TAG} relation confirm`, {
      categoryId,
      level,
      displayStatus,
      conditionMet,
      unlockCondition,
    });
    if (conditionMet) return this._build(card);
    const relation = relationOf(card);
    // `||` stops at a missing relation, so ROOMS is looked up with a real one only.
    if (!relation || (await ROOMS[relation]())) this._close();
  }

  private async _build({
    categoryId,
    level,
    name,
    iconUrl,
    imageResource,
    description,
  }: Card): Promise<void> {
    // Written as a negated comparison so that NaN and undefined are turned away along with zero
    // and negative numbers.
    if (!(categoryId > 0)) return console.warn(`${TAG} build skipped: invalid categoryId`, categoryId);
    const request = { category_id: categoryId, target_level: level };
    const reply = await BuildingService.build(request, { name, iconUrl, imageResource, description });
    // Without a reply the dialog stays open for another try, and a guide that waits for the result
    // is told to stop waiting.
    if (!reply) return NewbieGuide.instance?.cancelAwaitingBuildResult();
    this._close();
    NewbieGuide.instance?.notifyBuildSuccess(categoryId, reply);
    // The list is picked up before the wait and checked after it, as it may be closing by then.
    // The configuration is refreshed first, so that the tab is redrawn after the new data has
    // arrived.
    const list = App.instance.uiManager.getUI('GardenBuildingExchangePopup');
    await GardenContext.refreshBuildingConfig();
    if (list && !list.isClosing) list.refreshCurrentTab();
  }

  /** Only one of these dialogs can be open, so this one goes first. */
  private async _showNext(building?: Card): Promise<void> {
    const { uiManager } = App.instance;
    await uiManager.close(this);
    // The upgrade dialog is already closed at this point, so a missing building ends the flow with
    // a warning. Otherwise the next dialog opens without `mapUpgradeMode`, and its button acts on
    // the card as usual.
    if (!building) return console.warn(`${TAG} map upgrade skipped: missing next building`);
    await uiManager.open('GardenBuildingDetailPopup', {
      building,
      categoryId: building.categoryId,
      preferCanBuild: true,
    });
  }

  /** The player may have closed it while the server was asked. */
  private _close(): void {
    if (!this.isClosing) this.closeSelf();
  }
}

/**
 * Stands in for the card's whole footer. It has no tip, so the strip is hidden even if the card
 * would have had a hint.
 */
function upgradeFooter(cents: number): DialogFooter {
  const text = t('daduzaru_building_upgrade_reward_btn', { amount: yuan(cents) });
  return { button: { look: 'green', text, hasRedPacket: true } };
}

/**
 * Ties the screen's name to this class for the type checker, so that opening or fetching the popup
 * by name is typed.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingDetailPopup: GardenBuildingDetailPopup;
  }
}
