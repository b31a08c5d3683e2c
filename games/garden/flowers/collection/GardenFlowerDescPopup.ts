import { build } from '#engine/view/build';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { write } from '#framework/ui/write';
import { ruleRow } from './ruleRow';

const ROW_PADDING = 20;
const ROW_GAP = 12;

/** The rules of the garden, each line of their text on a card of its own. */
export class GardenFlowerDescPopup extends BasePopup {
  override prefabPath = 'prefab/daduzaru/popup/flowerShop/innerDialog/GardenFlowerDescPopup';

  override onLoad(): void {
    const { i18nManager } = App.instance;
    write(this.node, 'TitleLabel', i18nManager.t('daduzaru_flower_desc_title'));
    this._layOutRules(i18nManager.t('daduzaru_flower_desc_content').split('\n'));
  }

  private _layOutRules(rules: string[]): void {
    const list = this.node.find('Rules')?.child('Content');
    if (!list) return;
    let height = 0;
    for (const [index, rule] of rules.entries()) {
      const row = list.addChild(build(ruleRow(rule, index)));
      row.height = Math.max(row.height, row.child('RuleLabel')!.height + 2 * ROW_PADDING);
      row.y = -height - row.height / 2;
      height += row.height + ROW_GAP;
    }
    list.height = height;
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenFlowerDescPopup: GardenFlowerDescPopup;
  }
}
