/*
 * Shows which growth direction the garden has, with its picture, introduction and bonus. The fixed
 * labels and the confirm button are set up in onLoad; what depends on the direction is written in
 * onOpen from the opener's data, and lookOf supplies the text keys and the picture. Opening and
 * destroying the popup each hand a trigger to the newbie guide, if it has an instance.
 */
import { BasePopup } from '#framework/ui/BasePopup';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import { writeInRow } from '#games/garden/buildings/looks';
import { DaDuzaruNewbieGuideController } from '#games/garden/tasks/guides/firstGeneration/DaDuzaruNewbieGuideController';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';
import { t, writeTexts } from '#games/garden/ui/words';
import { lookOf } from './directions';

/** A text that is left out is the game's own for the direction. */
export interface GrowthDirectionInfoOpenData {
  direction?: number;
  bonusPercent?: number;
  titleName?: string;
  introText?: string;
  tipsText?: string;
}

const ROW_WIDTH = 530;

/** Tells which growth direction the garden has, and how large its bonus is. */
export class GardenGrowthDirectionInfoPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/buildingShop/innerDialog/GrowthDirectionInfoPopup';

  override onLoad(): void {
    writeTexts(this.node, {
      IntroPrefixLabel: 'daduzaru_growth_direction_info_intro_prefix',
      BonusPrefixLabel: 'daduzaru_growth_direction_info_bonus_prefix',
      ConfirmLabel: 'confirm',
    });
    this.onTap('ConfirmButton', () => this.closeSelf());
    this.node
      .find('ConfirmButton')
      ?.ensure(GuideTarget)
      .setTargetKey('popup.growthDirectionInfo.confirmButton');
  }

  override async onOpen(data?: GrowthDirectionInfoOpenData): Promise<void> {
    // Defaults step in for undefined fields alone, so an empty introText stays empty. Without any
    // data the popup shows Prosperity with a bonus of 0%.
    const { nameKey, introKey, bigIcon } = lookOf(data?.direction);
    const {
      bonusPercent = 0,
      titleName = t(nameKey),
      introText = t(introKey),
      tipsText = t('daduzaru_growth_direction_info_upgrade_tip'),
    } = data ?? {};
    // Not awaited, so a slow picture holds up neither the texts nor the opening.
    void setPicture(this.node.find('DirectionIcon'), bigIcon);
    write(this.node, 'TitleLabel', t('daduzaru_growth_direction_info_title', { direction: titleName }));
    writeInRow(this.node, 'IntroValueLabel', introText, ROW_WIDTH);
    writeInRow(this.node, 'BonusValueLabel', `${bonusPercent}%`, ROW_WIDTH);
    writeInRow(this.node, 'TipsValueLabel', tipsText, ROW_WIDTH);
    await super.onOpen(data);
    // The trigger waits until the base class has finished opening. The confirm button already got
    // its target key in onLoad.
    DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('growth_direction_info_confirm');
  }

  override onDestroy(): void {
    DaDuzaruNewbieGuideController.instance?.tryShowByTrigger('enter_garden');
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenGrowthDirectionInfoPopup: GardenGrowthDirectionInfoPopup;
  }
}
