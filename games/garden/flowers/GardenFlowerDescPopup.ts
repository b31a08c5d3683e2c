/*
 * Fills the rules popup with translated text when it loads and closes it on a tap of the close
 * button.
 */
import { Label } from '#engine/view/Label';
import { ScrollView } from '#engine/view/ScrollView';
import { App } from '#framework/core/App';
import { BasePopup } from '#framework/ui/BasePopup';
import { write } from '#framework/ui/write';

/** The rules of the garden. */
export class GardenFlowerDescPopup extends BasePopup {
  /**
   * Must equal the key under which the prefab is exported.
   */
  override prefabPath = 'prefab/daduzaru/popup/flowerShop/innerDialog/GardenFlowerDescPopup';

  override onLoad(): void {
    const { i18nManager } = App.instance;
    write(this.node, 'TitleLabel', i18nManager.t('daduzaru_flower_desc_title'));
    const rules = this.node.find('Rules');
    rules
      ?.child('Content')
      ?.ensure(Label)
      .set({ text: i18nManager.t('daduzaru_flower_desc_content') });
    // Has to follow the text, since the content's height depends on it.
    rules?.ensure(ScrollView).refresh();
    this.onTap('BtnClose', () => this.closeSelf());
  }
}
