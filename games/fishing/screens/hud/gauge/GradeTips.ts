import type { Component } from '#engine/scene/Component';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingPhase } from '#games/fishing/core/FishingPhase';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import { playGradeTipSfx } from '#games/fishing/core/sound/FishingSfxService';
import type { FishingTimingBar } from './FishingTimingBar';

const SHOWN_SECONDS = 0.9;

/** Shows the server's grade of each stop once, with its sound, however many updates carry it. */
export class GradeTips {
  private _castTipShown = false;
  private _tipHitSeq = 0;
  private _stopTimer: (() => void) | null = null;

  /** `changed` is called when `isShowing` changes. */
  constructor(
    private readonly _owner: Component,
    private readonly _bar: FishingTimingBar,
    private readonly _model: FishingModel,
    private readonly _changed: () => void,
  ) {}

  /** The gauge stays for so long, also when its turn is over. */
  get isShowing(): boolean {
    return this._stopTimer !== null;
  }

  /** For a new phase. */
  reset(): void {
    this._castTipShown = false;
    this._tipHitSeq = 0;
  }

  checkCast(): void {
    const { phase, castRating } = this._model;
    if (phase !== FishingPhase.WaitBite || !castRating || this._castTipShown) return;
    this._castTipShown = true;
    this._show(castRating);
  }

  checkReel(): void {
    const { phase, hitSeq, lastReelRating } = this._model;
    if (phase !== FishingPhase.Reel || hitSeq < 1 || hitSeq === this._tipHitSeq || !lastReelRating) return;
    this._tipHitSeq = hitSeq;
    this._show(lastReelRating);
  }

  private _show(grade: FishingGrade): void {
    this._stopTimer?.();
    this._stopTimer = this._owner.after(SHOWN_SECONDS, () => {
      this._stopTimer = null;
      this._changed();
    });
    this._changed();
    this._bar.showResultTip(grade);
    playGradeTipSfx(grade);
  }
}
