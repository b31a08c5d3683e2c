/*
 * Writes the new rating, the remaining crisis value and the cost into the labels of its prefab,
 * and closes on the one button. It asks no server: the figures come from whoever opens it.
 */
import { grouped } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';
import { BasePopup } from '#framework/ui/BasePopup';
import { write } from '#framework/ui/write';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RATING_FIT } from '#games/restaurant/rivals/look';
import { showStars, toStars } from '#games/restaurant/rivals/stars';
import type { ClearCrisisSuccessOpenData } from './openClearCrisis';

/** The rating after a crisis was cleared, and what that cost. */
export class ClearCrisisSuccessPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.clearCrisisSuccessPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override ignoresStrayTaps = true;
  override panelFit = RATING_FIT;

  override onOpen(data: ClearCrisisSuccessOpenData = {}): Promise<void> {
    this._onClosed = data.onClose;
    // Converted once, so that the drawn stars and the number beside them cannot differ.
    const stars = toStars(data.star);
    showStars(this.node, stars);
    write(this.node, 'StarLab', `${stars}星`);
    // The full path is needed because the rows for the crisis value and the cost both call their
    // label `Val`; the bare name would not tell them apart.
    write(this.node, 'Content/InfoCard/RowCrisis/Val', toCount(data.crisisValue));
    write(this.node, 'Content/InfoCard/RowCost/Val', grouped(toCount(data.cost)));
    this.onTap('BtnOk', () => this.closeSelf());
    return super.onOpen(data);
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    ClearCrisisSuccessPopup: ClearCrisisSuccessPopup;
  }
}
