import type { Node } from '#engine/scene/Node';
import { BasePopup } from '#framework/ui/BasePopup';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { dataCenter } from '#games/garden/models';
import { ButlerService } from '#games/garden/social/butler/ButlerService';
import type { ButlerLevelEntry } from '#games/garden/social/butler/ButlerTypes';
import { t, writeTexts } from '#games/garden/ui/words';

export const SHOWN_LEVELS = [1, 2, 3];

/** The table of the butler's levels: what each takes and brings. */
export class GardenButlerDescPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/butler/GardenButlerDescPopup';
  override maskOpacity = 120;

  override async onOpen(): Promise<void> {
    writeTexts(this.node, {
      TitleLabel: 'daduzaru_butler_desc_title',
      'Content/ConfirmButton/Label': 'daduzaru_butler_desc_confirm',
    });
    this.onTap('ConfirmButton', () => this.closeSelf());
    this._draw();
    await Promise.all([super.onOpen(), dataCenter().butler.info ?? ButlerService.loadInfo()]);
    if (this.isValid) this._draw();
  }

  private _draw(): void {
    const { levelList = [], expBonusPercent = 0 } = dataCenter().butler.info ?? {};
    for (const [index, number] of SHOWN_LEVELS.entries()) {
      const [item, entry] = [this.node.find(`LevelItem${number}`)!, levelList[index]];
      item.active = entry !== undefined;
      if (entry) drawLevel(item, entry, entry.expBonusPercent > 0 ? entry.expBonusPercent : expBonusPercent);
    }
  }
}

function drawLevel(
  item: Node,
  { name, playmateThreshold, baseQuota }: ButlerLevelEntry,
  percent: number,
): void {
  const rows = {
    ConditionRow: [
      t('daduzaru_butler_desc_condition'),
      t('daduzaru_butler_desc_condition_value_rich', { count: playmateThreshold }),
    ],
    DailyHostRow: [
      t('daduzaru_butler_desc_daily_host'),
      t('daduzaru_butler_desc_daily_host_value_rich', { count: baseQuota }),
    ],
    EffectRow: [t('daduzaru_butler_desc_effect'), t('daduzaru_butler_desc_effect_value_rich', { percent })],
  } as const;
  write(item, 'LevelBadge/Label', name);
  for (const [row, [tag, value]] of Object.entries(rows)) {
    write(item, `InfoRows/${row}/TagLabel`, tag);
    writeMarkup(item, `InfoRows/${row}/ValueLabel`, value);
  }
  setShown(item, 'EffectRow', percent > 0);
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenButlerDescPopup: GardenButlerDescPopup;
  }
}
