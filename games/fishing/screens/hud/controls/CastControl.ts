import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import type { FishingTimingBar } from '#games/fishing/screens/hud/gauge/FishingTimingBar';
import { toastWrongTurn } from './wrongTurn';

export const CAPTION_SIZE = 24;
const PRESSED_CAPTION_SIZE = 32;
/** An answer that takes longer may be lost: then the player can cast again. */
const LONGEST_ANSWER_MS = 3000;

/** The cast button: the caster's tap stops the marker and sends its place. */
export class CastControl {
  private readonly _session = FishingSessionService.instance;
  private readonly _model = this._session.sm.model;
  private readonly _caption: Label;
  private _isSubmitted = false;
  private _isAwaitingAnswer = false;

  constructor(
    owner: Component,
    group: Node,
    private readonly _bar: FishingTimingBar,
  ) {
    const button = nodeIn(group, 'Btn')!;
    this._caption = componentIn(group, 'Label', Label);
    owner.listen(button, 'touch-start', () => this._press());
    owner.listen(button, 'touch-end', () => this._sizeCaption(CAPTION_SIZE));
    owner.listen(button, 'touch-cancel', () => this._sizeCaption(CAPTION_SIZE));
    owner.listen(button, 'click', () => void this._cast());
  }

  /** The stop of this turn has been sent. */
  get isSubmitted(): boolean {
    return this._isSubmitted;
  }

  /** For a new phase. */
  reset(): void {
    this._isSubmitted = false;
    this._sizeCaption(CAPTION_SIZE);
  }

  private _press(): void {
    if (this._model.canOperateCast) this._sizeCaption(PRESSED_CAPTION_SIZE);
    else toastWrongTurn(this._model);
  }

  private async _cast(): Promise<void> {
    if (!this._model.canOperateCast) {
      toastWrongTurn(this._model);
      console.warn('[FishingPlayHUD] 非抛竿位，忽略抛竿点击 seat=', this._model.selfSeat);
      return;
    }
    // The server would refuse the second cast of a double tap.
    if (this._isAwaitingAnswer) return;
    FishingSfxService.instance.play('ui_button');
    this._session.beginCastGesture();
    this._isSubmitted = true;
    this._bar.stopSwing();
    this._bar.playStopPulse();
    this._isAwaitingAnswer = true;
    await settledOrLate(this._session.doCast(this._bar.position), LONGEST_ANSWER_MS);
    this._isAwaitingAnswer = false;
  }

  private _sizeCaption(fontSize: number): void {
    this._caption.set({ fontSize, lineHeight: fontSize + 6 });
  }
}
