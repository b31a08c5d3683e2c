import { guarded } from '#engine/scene/loop';
import { BasePopup } from '#framework/ui/BasePopup';
import type { PanelFit } from '#framework/ui/panelFit';

/** A popup whose buttons each stand for a choice. It reports one choice at most, before it closes. */
export abstract class ChoicePopupBase<Choice extends string> extends BasePopup {
  override requirePrefab = true;
  override maskOpacity = 128;
  override panelFit: PanelFit = { width: 656 / 720, height: 0.5, min: 1 };

  private _report: ((choice: Choice) => unknown) | undefined;
  private _whenUnanswered: Choice | undefined;

  /** Binds the buttons by name. `whenUnanswered` is reported if it closes in any other way, as by its mask. */
  protected offer(
    buttons: Record<string, Choice>,
    report: ((choice: Choice) => unknown) | undefined,
    whenUnanswered?: Choice,
  ): void {
    this._report = report;
    this._whenUnanswered = whenUnanswered;
    for (const [name, choice] of Object.entries(buttons))
      this.onTap(name, () => {
        this._answer(choice);
        if (!this.isClosing) this.closeSelf();
      });
  }

  override onClose(): Promise<void> {
    if (this._whenUnanswered) this._answer(this._whenUnanswered);
    return super.onClose();
  }

  private _answer(choice: Choice): void {
    const report = this._report;
    this._report = undefined;
    guarded(
      () => report?.(choice),
      () => `The choice "${choice}" of ${this.constructor.name}`,
    );
  }
}
