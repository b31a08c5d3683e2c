import { Component } from '#engine/scene/Component';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { Skeleton } from '#engine/view/Skeleton';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { loadAnimation } from '#framework/ui/loadAnimation';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MiningSfx } from '#games/mining/sound/MiningSfx';

const MOST_SECONDS = 5;
const ANIMATION = 'count_down';
/** The match won't wait either. */
const LONGEST_LOAD_MS = 500;

/** The last seconds before a match. A plain number stands in until the skeleton is there. */
export class CountdownOverlayView extends Component {
  private _onDone: (() => void) | null = null;
  /** Whole seconds still to count; 0 while no count runs. */
  private _left = 0;
  private _acc = 0;
  private _isAnimated = false;

  /** Resolves when the count has run out. It never settles if it is stopped or replaced before. */
  play(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      this._onDone = resolve;
      this._left = 0;
      this._acc = 0;
      this.node.active = true;
      const path = MiningUiPaths.action.countdownSpine;
      const loading = loadAnimation(this._spine, path, [ANIMATION], 'MiningCountdown');
      void settledOrLate(loading, LONGEST_LOAD_MS).then(() => {
        if (this.isValid && this._onDone === resolve) this._begin(seconds);
      });
    });
  }

  stop(): void {
    this._onDone = null;
    this._left = 0;
    MiningSfx.instance.stop();
    this.node.active = false;
  }

  override update(seconds: number): void {
    if (!this._onDone) return;
    // The load's time counts too, or the end would come late.
    this._acc += seconds;
    if (this._left <= 0 || this._acc < 1) return;
    this._acc -= 1;
    this._left -= 1;
    if (this._left > 0) this._showCount();
    else this._finish();
  }

  private _finish(): void {
    const onDone = this._onDone;
    this.stop();
    onDone?.();
  }

  private get _spine(): Skeleton {
    return componentIn(this.node, 'Spine', Skeleton);
  }

  private _begin(seconds: number): void {
    this._left = clamp(Math.floor(seconds) || 0, 1, MOST_SECONDS);
    this._isAnimated = false;
    this._showCount();
    MiningSfx.instance.play('countdown');
  }

  private _showCount(): void {
    if (this._isAnimated) return;
    const spine = this._spine;
    const animation = spine.animationOrFirst(ANIMATION);
    // The animation's end falls on the end of the count.
    this._isAnimated = spine.play(animation, false, spine.durationOf(animation) - this._left + this._acc);
    setShown(this.node, 'CountdownCircle', this._isAnimated);
    setShown(this.node, 'FallbackNumber', !this._isAnimated);
    write(this.node, 'FallbackNumber', this._left);
  }
}
