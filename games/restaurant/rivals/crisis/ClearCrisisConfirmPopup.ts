/*
 * Shows the price of ending a crisis, sends the request on confirm and hands over to the success
 * popup. A refusal only toasts and leaves this popup open for another try. After a success the new
 * star count goes to requestRatingEntrySync first, then this popup closes and the result opens;
 * closing that result is what calls `onCleared`.
 */
import { grouped } from '#framework/core/helpers/format';
import { toCount } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { BasePopup } from '#framework/ui/BasePopup';
import { enableButton } from '#framework/ui/kit/enableButton';
import { write } from '#framework/ui/write';
import { RestaurantPvpApi } from '#games/restaurant/api/RestaurantPvpApi';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RATING_FIT } from '#games/restaurant/rivals/look';
import { requestRatingEntrySync } from '#games/restaurant/rivals/rating/RatingHintSync';
import { MAX_STARS } from '#games/restaurant/rivals/stars';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { type ClearCrisisConfirmOpenData, openClearCrisisSuccessPopup } from './openClearCrisis';

/** Asks the leader or deputy whether to end the crisis with family revenue. */
export class ClearCrisisConfirmPopup extends BasePopup {
  override prefabPath = RestaurantPrefabPaths.clearCrisisConfirmPopup;
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit = RATING_FIT;

  /**
   * Set while the request runs. It holds back close and cancel, and _setBusy disables the confirm
   * button along with it.
   */
  private _isBusy = false;

  override onOpen(data: ClearCrisisConfirmOpenData = {}): Promise<void> {
    write(this.node, 'AmountLab', grouped(toCount(data.cost)));
    for (const name of ['BtnClose', 'BtnCancel']) this.onTap(name, () => this._isBusy || this.closeSelf());
    this.onTap('BtnConfirm', () => this._clear(data));
    return super.onOpen(data);
  }

  /** The mask can close the popup meanwhile. The revenue is spent all the same, so the result still shows. */
  private async _clear({ cost: shownCost, useDemo, onCleared }: ClearCrisisConfirmOpenData): Promise<void> {
    this._setBusy(true);
    // A demo has no request, so `answer` stays null, which passes the failure check below and
    // counts as cleared.
    const request = useDemo ? null : RestaurantPvpApi.clearCrisis(resolveOrderSessionIds());
    const answer = request && (await RoomStay.during(request));
    this._setBusy(false);
    if (answer && !answer.ok) return this.showToast(answer.tips || answer.error || '解除差评失败');
    // The server's figures come first, and a cost of 0 from it is kept. A demo opened with a cost
    // of 50000 reports MAX_STARS and 50000.
    const cleared = { star: answer?.star ?? MAX_STARS, cost: answer?.cost ?? toCount(shownCost) };
    // Not once the result is closed: it would undo the reviews that came meanwhile.
    if (answer) requestRatingEntrySync(cleared.star);
    if (!this.isClosing) this.closeSelf();
    // `onCleared` gets the very figures that the result shows, not the ones this popup was opened
    // with.
    await openClearCrisisSuccessPopup({ ...cleared, crisisValue: 0, onClose: () => onCleared?.(cleared) });
  }

  private _setBusy(isBusy: boolean): void {
    this._isBusy = isBusy;
    // The answer can arrive when the popup is already gone. The flag is reset all the same, but
    // the button is touched only while the popup is valid.
    if (this.isValid) enableButton(this.node, 'BtnConfirm', !isBusy, 'gold');
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    ClearCrisisConfirmPopup: ClearCrisisConfirmPopup;
  }
}
