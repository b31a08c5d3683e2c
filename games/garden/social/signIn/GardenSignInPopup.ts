/*
 * Shows the seven sign-in days and keeps them in step with the sign-in model. Opening subscribes
 * to the model and paints at once from what it holds; a load is started only if it holds nothing,
 * and its answer comes back through the Updated event. A tap on the button goes through
 * SignMicService, which writes to the same model, so the popup never draws from an answer
 * directly.
 */
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/view/Label';
import { BasePopup } from '#framework/ui/BasePopup';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { t } from '#games/garden/ui/words';
import { SignMicEvents } from './SignMicModel';
import { SignMicService } from './SignMicService';
import { formatSignRewardYuan, type SignMicDay } from './SignMicTypes';

const SIGNED_OPACITY = 76;

/** A newcomer's seven days of red packets, and the button that signs today's. */
export class GardenSignInPopup extends BasePopup {
  override requirePrefab = true;
  override prefabPath = 'prefab/daduzaru/popup/signin/GardenSignInPopup';
  override maskOpacity = 153;

  private _signing = false;

  override onOpen(): Promise<void> {
    const { signMic } = dataCenter();
    write(this.node, 'TitleLabel', t('daduzaru_sign_in_title'));
    this.onTap('ActionButton', () => this._sign());
    this.listenModel(signMic, SignMicEvents.Updated, this._refresh);
    this._refresh();
    if (!signMic.data) void SignMicService.loadInfo();
    return super.onOpen();
  }

  private async _sign(): Promise<void> {
    // Set before the refresh, so that the button is off during the request. The model's own
    // updates repaint meanwhile and must find it still set.
    this._signing = true;
    this._refresh();
    await SignMicService.sign();
    this._signing = false;
    // The popup may have been closed while the server was answering.
    if (this.isValid) this._refresh();
  }

  private _refresh(): void {
    const { days, isSignFlag } = dataCenter().signMic;
    // The prefab's cells set the count, not the data: with an empty list all seven read as
    // unsigned days 1 to 7 worth 0元.
    for (const [index, cell] of this.node.find('DayList')!.children.entries())
      drawDay(cell, days[index] ?? { day: index + 1, rewardScore: 0, signed: false });
    write(
      this.node,
      'Content/ActionButton/Label',
      t(isSignFlag ? 'daduzaru_sign_in_claimed' : 'daduzaru_sign_in_action'),
    );
    enableButton(this.node, 'ActionButton', !isSignFlag && !this._signing);
  }
}

function drawDay(cell: Node, { day, rewardScore, signed }: SignMicDay): void {
  write(cell, 'AmountLabel', formatSignRewardYuan(rewardScore));
  componentIn(cell, 'StatusLabel', Label).set({
    text: signed ? t('daduzaru_sign_in_claimed') : t('daduzaru_sign_in_day', { 0: day }),
    color: signed ? '#666666' : '#333333',
  });
  for (const name of ['Icon', 'AmountLabel']) cell.child(name)!.opacity = signed ? SIGNED_OPACITY : 255;
  setShown(cell, 'Tick', signed);
}

declare module '#framework/ui/screens' {
  interface Screens {
    GardenSignInPopup: GardenSignInPopup;
  }
}
