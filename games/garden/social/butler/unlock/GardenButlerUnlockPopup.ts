import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { dataCenter } from '#games/garden/models';
import { type ButlerUnlockCondition, PLAYMATE_CONDITION } from '#games/garden/social/butler/ButlerTypes';
import { CANNOT_JUMP, GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';
import { GardenTaskRouteUtil } from '#games/garden/tasks/routes/GardenTaskRouteUtil';
import { t, writeTexts } from '#games/garden/ui/words';

const ROOM_ROUTE = 'room_rec';

/** The older way to tell of the butler, as a list of conditions. No screen opens it; a task's route may. */
export class GardenButlerUnlockPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerUnlockPopup';
  override maskOpacity = 120;

  override onOpen(): Promise<void> {
    const { levelList = [], unlockConditions = [], expBonusPercent = 0 } = dataCenter().butler.info ?? {};
    const first = levelList.find(({ level }) => level === 1) ?? levelList[0];
    const percent = first?.expBonusPercent || expBonusPercent;
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_unlock_title',
      PerkAuto: 'daduzaru_butler_unlock_perk_auto',
      PerkUpgrade: 'daduzaru_butler_unlock_perk_upgrade',
      SectionTitleLabel: 'daduzaru_butler_unlock_section_title',
      'Content/ConfirmButton/Label': 'daduzaru_butler_unlock_confirm',
    });
    write(this.node, 'Content/LevelBadge/Label', first?.name || t('daduzaru_butler_unlock_level_lv1'));
    writeMarkup(this.node, 'PerkExp', t('daduzaru_butler_unlock_perk_exp_rich', { percent }));
    setShown(this.node, 'PerkExp', percent > 0);
    for (const [index, name] of ['ConditionGarden', 'ConditionFriend'].entries())
      this._drawCondition(this.node.find(name)!, unlockConditions[index]);

    const next = unlockConditions.find(
      ({ done, key, jumpRoute }) => !done && (key === PLAYMATE_CONDITION || jumpRoute === ROOM_ROUTE),
    );
    this.onTap('ConfirmButton', () => (next ? this._jump(next.jumpRoute) : this.closeSelf()));
    this.onTap('ButlerArt', () => App.instance.uiManager.open('GardenButlerDescPopup'));
    return super.onOpen();
  }

  private _drawCondition(row: Node, condition?: ButlerUnlockCondition): void {
    row.active = condition !== undefined;
    if (!condition) return;
    const { desc, done, current, target: total, jumpRoute } = condition;
    write(row, 'DescLabel', desc);
    writeMarkup(row, 'ProgressLabel', t('daduzaru_butler_unlock_progress_rich', { current, total }));
    setShown(row, 'ProgressLabel', !done);
    setShown(row, 'DoneIcon', done);
    this.onTap(row, () => this._jump(jumpRoute));
    row.ensure(Button).interactable = !done && jumpRoute !== '';
  }

  private async _jump(route: string): Promise<void> {
    this.closeSelf();
    if (route === 'qz_garden_building') await App.instance.uiManager.open('GardenBuildingExchangePopup');
    else if (route === ROOM_ROUTE) await GardenTaskRouteUtil.jump(GardenJumpRoute.LIVE_ROOM);
    // The plots lie right behind the popup.
    else if (route !== 'qz_garden_land') this.showToast(CANNOT_JUMP);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerUnlockPopup: GardenButlerUnlockPopup;
  }
}
