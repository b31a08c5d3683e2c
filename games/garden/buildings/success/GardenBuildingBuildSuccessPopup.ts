/*
 * Shows what a build has brought and then takes the player to the new building on the map. onOpen
 * keeps the server's reply and fills the card from it; confirming closes the pages above the
 * garden and passes the same reply to revealOnMap. The reply's category also names the reveal that
 * is waiting on the map, so a card that goes away without confirming, or whose confirmation fails,
 * has to cancel it.
 */
import { App } from '#framework/core/App';
import { yuan } from '#framework/core/helpers/format';
import { BasePopup } from '#framework/ui/BasePopup';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { GardenBuildingAreaCtrl } from '#games/garden/buildings/area/GardenBuildingAreaCtrl';
import type { GardenBuildDisplayInfo, GardenBuildReply } from '#games/garden/buildings/GardenBuildReply';
import { savedFlowersTip, showBuildingPicture, writeInRow } from '#games/garden/buildings/looks';
import { GardenContext } from '#games/garden/data/model/GardenContext';
import { GrowthDirection, getBuildingCategoryMeta } from '#games/garden/data/records/BuildingTypes';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { revealOnMap } from './revealOnMap';

/**
 * Without resp the card keeps its prefab's words, and confirming it closes the pages but reveals
 * nothing.
 */
export interface BuildSuccessOpenData {
  resp?: GardenBuildReply;
  displayInfo?: GardenBuildDisplayInfo;
  source?: string;
}

/** The card that answers a build. Confirming it, by either button or the mask, leads to the building on the map. */
export class GardenBuildingBuildSuccessPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/BuildSuccessPopup';
  override panelFit = { height: 0.86, max: 1 };

  private _reply: GardenBuildReply | undefined;
  /**
   * Blocks a second confirmation, and tells onDestroy that the card was closed by its own
   * confirmation and the reveal is still wanted.
   */
  private _isConfirming = false;

  override onLoad(): void {
    for (const name of ['ConfirmButton', 'CloseButton']) this.onTap(name, () => this._confirm());
    this.node.find('ConfirmButton')?.ensure(GuideTarget).setTargetKey('popup.buildSuccess.confirmButton');
  }

  override async onOpen(data?: BuildSuccessOpenData): Promise<void> {
    this._reply = data?.resp;
    if (this._reply) this._fill(this._reply, data?.displayInfo ?? {});
    await super.onOpen(data);
    // Asked for after the base has opened the popup, as the guide's target is this card's confirm
    // button.
    void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('build_success_confirm');
  }

  override onMaskClick(): void {
    void this._confirm();
  }

  /** The card turns its face to the player. */
  override async playOpenAnim(): Promise<void> {
    const card = this._getAnimationContentNode();
    if (!card) return;
    card.active = false;
    await this.wait(0.2);
    if (this.isClosing) return;
    const scale = this._contentOpenScale;
    // A negative scaleX mirrors the card, as if seen from behind. At scale 1 it goes from -1 to
    // -0.18 in 0.12 seconds, then through zero to 1 in 0.18, with a little overshoot.
    card.setScale(-scale, scale);
    card.active = true;
    await this.tween(card)
      .to(0.12, { scaleX: -0.18 * scale }, 'quadIn')
      .to(0.18, { scaleX: scale }, 'backOut')
      .run();
  }

  /** Closed by somebody else, it leaves no building waiting for its reveal. */
  override onDestroy(): void {
    if (!this._isConfirming) this._cancelReveal();
  }

  private _fill(reply: GardenBuildReply, shown: GardenBuildDisplayInfo): void {
    const { node } = this;
    const { exp_gained: exp, red_packet_amount: cents, inspiration_saved_count: saved } = reply;
    // An empty name counts as missing: the category's display name comes next, and then the
    // general word for a new building.
    const name = shown.name || getBuildingCategoryMeta(reply.category_id)?.displayName || '新建筑';
    writeInRow(node, 'BuildingNameLabel', name, 350);
    showBuildingPicture(node, shown);
    write(node, 'DescriptionLabel', shown.description ?? '');
    setShown(node, 'DescriptionLabel', Boolean(shown.description));
    write(node, 'ExpRewardLabel', exp);
    setShown(node, 'ExpReward', exp > 0);
    write(node, 'RedPacketRewardLabel', `${yuan(cents)}元`);
    setShown(node, 'RedPacketReward', cents > 0);
    write(node, 'TipsLabel', savedFlowersTip(saved));
    // The tip needs both: the garden grows in the Inspiration direction, and at least one flower
    // was saved.
    setShown(node, 'TipsBgRect', GardenContext.growthDirection === GrowthDirection.Inspiration && saved > 0);
  }

  /** Goes on after the popup is gone. */
  private async _confirm(): Promise<void> {
    if (this._isConfirming) return;
    // Set before the first await, so that a second tap finds it, and so does onDestroy when
    // uncoverScene closes this card.
    this._isConfirming = true;
    const { uiManager } = App.instance;
    try {
      for (const popup of ['GardenBuildingDetailPopup', 'GardenBuildingExchangePopup'] as const)
        if (uiManager.isOpen(popup)) await uiManager.close(popup);
      // This card, and whatever page has led to the list.
      await uiManager.uncoverScene();
      void DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('level_up_confirm');
      // Comes last, because the map has to be uncovered for the player to see the reveal.
      if (this._reply) await revealOnMap(this._reply);
    } catch (error) {
      console.error('[GardenBuildingBuildSuccessPopup] confirm failed:', error);
      // Lets the player try again if the card is still there. The reveal is cancelled here because
      // onDestroy skips that while the flag is set.
      this._isConfirming = false;
      this._cancelReveal();
    }
  }

  private _cancelReveal(): void {
    if (this._reply) GardenBuildingAreaCtrl.instance?.cancelPendingBuildReveal(this._reply.category_id);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingBuildSuccessPopup: GardenBuildingBuildSuccessPopup;
  }
}
