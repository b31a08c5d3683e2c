/*
 * Lets the player pick one of the growth directions and sends the choice to the server. onLoad
 * writes the texts, wires the options and marks the default; a tap then moves the mark through
 * _select, and _confirm sends what is marked. `_selected` holds the choice and the nodes merely
 * mirror it, so changes should go through _select. A successful answer leads to a second popup
 * that shows the server's data.
 */
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { setShown } from '#framework/ui/setShown';
import { BuildingService } from '#games/garden/buildings/BuildingService';
import { GrowthDirection } from '#games/garden/data/records/BuildingTypes';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { t, writeTexts } from '#games/garden/ui/words';
import { DIRECTIONS, lookOf } from './directions';

/** The chooser of the garden's growth direction, which can't be changed afterwards. */
export class GardenBuildingGrowthDirectionV2Popup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/GrowthDirectionV2Popup';
  /**
   * A tap beside the window doesn't dismiss the choice.
   */
  override closeOnMaskClick = false;

  /**
   * There is a choice from the start, so confirming without a tap on an option sends Prosperity.
   */
  private _selected = GrowthDirection.Prosperity;
  /**
   * True while the server is asked, which makes _select ignore taps.
   */
  private _isSubmitting = false;

  /**
   * The default is selected last, so that the marks and the description match `_selected` before
   * the first tap.
   */
  override onLoad(): void {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_growth_direction_title',
      TipsLabel: 'daduzaru_growth_direction_fixed_tip',
      ConfirmLabel: 'confirm',
    });
    for (const { direction, nodeName, nameKey } of DIRECTIONS) {
      const option = this.node.find(nodeName);
      if (!option) continue;
      writeTexts(option, { 'Selected/Label': nameKey, 'Normal/Label': nameKey });
      // Builds the key from the direction's value, so a guide can point at one particular option.
      option.ensure(GuideTarget).setTargetKey(`popup.growthDirection.option.${direction}`);
      this.onTap(option, () => this._select(direction));
    }
    this.node.find('ConfirmButton')?.ensure(GuideTarget).setTargetKey('popup.growthDirection.confirmButton');
    this.onTap('ConfirmButton', () => this._confirm());
    this._select(this._selected);
  }

  /**
   * The guide is triggered after the base class has opened the popup; its target keys were set in
   * onLoad.
   */
  override async onOpen(data?: { trigger?: string }): Promise<void> {
    await super.onOpen(data);
    DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('growth_direction_confirm');
  }

  private _select(selected: GrowthDirection): void {
    // Keeps the marked option the same as the one that was sent.
    if (this._isSubmitting) return;
    this._selected = selected;
    writeTexts(this.node, { DescLabel: lookOf(selected).descKey });
    // Goes through all options, since the one chosen before has to lose its mark.
    for (const { direction, nodeName } of DIRECTIONS) {
      const option = this.node.find(nodeName);
      if (!option) continue;
      setShown(option, 'Selected', direction === selected);
      setShown(option, 'Normal', direction !== selected);
    }
  }

  /** A choice that was sent counts, also if the chooser is closed before the answer. */
  private async _confirm(): Promise<void> {
    const { uiManager } = App.instance;
    this._isSubmitting = true;
    const reply = await BuildingService.setGrowthDirection(this._selected);
    this._isSubmitting = false;
    // Without a reply the popup stays open, and as the flag is already down, the player can choose
    // again.
    if (!reply) return;
    this.showToast(t('daduzaru_growth_direction_success'));
    // The player may have closed it during the request; the toast and the next popup still follow.
    if (!this.isClosing) await uiManager.close(this);
    // The contents come from the reply, not from `_selected`, so the popup shows what the server
    // recorded.
    await uiManager.open('GardenGrowthDirectionInfoPopup', {
      direction: reply.growth_direction,
      bonusPercent: reply.bonus_percent,
      titleName: reply.name,
      introText: reply.desc,
      tipsText: reply.bonus_desc,
    });
  }
}

/**
 * Makes the popup's name known to the type checker as a screen of this class.
 */
declare module '#framework/ui/screens' {
  interface Screens {
    GardenBuildingGrowthDirectionV2Popup: GardenBuildingGrowthDirectionV2Popup;
  }
}
