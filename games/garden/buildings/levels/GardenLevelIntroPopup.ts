/*
 * Explains garden levels and shows how far the owner is on the way to the next one. All the work
 * is done in onLoad: it writes the fixed texts, links the butler label to its own popup and reads
 * the level record once through _showProgress. Nothing here listens for later changes, so
 * experience gained while the popup is open doesn't move the bar.
 */
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { ProgressBar } from '#framework/ui/kit/ProgressBar';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { writeTexts } from '#games/garden/ui/words';

/** Tells what garden levels bring, how experience is earned, and how far the owner is at the moment it opens. */
export class GardenLevelIntroPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/task/GardenLevelIntroPopup';

  override onLoad(): void {
    // The three unlock items each have a child named Label, so a path tells them apart. Moving or
    // renaming a node on that path in the prefab means changing it here.
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_level_intro_title',
      UnlockHintLabel: 'daduzaru_level_intro_unlock_hint',
      'Content/Body/UnlockSection/FlowerItem/Label': 'daduzaru_level_intro_unlock_flower',
      'Content/Body/UnlockSection/BuildingItem/Label': 'daduzaru_level_intro_unlock_building',
      'Content/Body/UnlockSection/WithdrawItem/Label': 'daduzaru_level_intro_unlock_withdraw',
      BuildingTipLabel: 'daduzaru_level_intro_building_tip',
      ExpDescLabel: 'daduzaru_level_intro_exp_desc',
      SourceTitleLabel: 'daduzaru_level_intro_source_title',
      PlantLabel: 'daduzaru_level_intro_source_plant',
      ButlerLinkLabel: 'daduzaru_level_intro_butler_link',
      ButlerSuffixLabel: 'daduzaru_level_intro_butler_suffix',
    });
    this.onTap('ButlerLinkLabel', () => App.instance.uiManager.open('GardenButlerDescPopup'));
    this._showProgress();
  }

  private _showProgress(): void {
    // Without home data or a level record, the popup shows level 1 with 0/100.
    const {
      level = 1,
      currentExp = 0,
      currentLevelExp = 0,
      nextLevelExp = 100,
    } = dataCenter().garden.homeData?.level ?? {};
    // The experience values are totals, so the start of the current level is taken off both. With
    // 250 now, a level from 200 to 400 reads 50/200. The lower bounds keep the span at 1 or more
    // and the gain at 0 or more, even when the record's values don't fit together.
    const span = Math.max(1, nextLevelExp - currentLevelExp);
    const gained = Math.max(0, currentExp - currentLevelExp);
    write(this.node, 'LevelFromLabel', `Lv.${level}`);
    write(this.node, 'LevelToLabel', `Lv.${level + 1}`);
    write(this.node, 'ExpProgressLabel', `${gained}/${span}`);
    componentIn(this.node, 'ProgressTrack', ProgressBar).show(gained, span);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenLevelIntroPopup: GardenLevelIntroPopup;
  }
}
