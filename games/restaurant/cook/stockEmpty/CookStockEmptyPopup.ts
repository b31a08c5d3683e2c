import { toText } from '#framework/core/helpers/record';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { ChoicePopupBase } from '#games/restaurant/ui/ChoicePopupBase';
import { highlightDigitsRich } from './highlightDigitsRich';
import type { CookStockEmptyPopupOptions, CookStockEmptyResult } from './openCookStockEmptyPopup';

/** Says that the pot has cooked the last fish of the bag, and offers to put the order back. */
export class CookStockEmptyPopup extends ChoicePopupBase<CookStockEmptyResult> {
  override prefabPath = RestaurantPrefabPaths.cookStockEmptyPopup;
  override panelFit = { width: 0.88, height: 0.7, max: 1.05, lift: 0.02 };
  override ignoresStrayTaps = true;

  override onOpen(options: CookStockEmptyPopupOptions = {}): Promise<void> {
    write(this.node, 'Headline', toText(options.title) || '烹饪完成');
    writeMarkup(this.node, 'Body', highlightDigitsRich(toText(options.content)));
    this.offer({ BtnClose: 'ok', BtnOk: 'ok', BtnPutBack: 'putBack' }, options.onResult, 'close');
    return super.onOpen(options);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    CookStockEmptyPopup: CookStockEmptyPopup;
  }
}
