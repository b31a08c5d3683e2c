import { Component } from '#engine/scene/Component';
import { Skeleton } from '#engine/view/Skeleton';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { loadAnimation } from '#framework/ui/loadAnimation';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { MiningSfx } from '#games/mining/sound/MiningSfx';

const MOST_SECONDS = 5;

/** The last seconds before a match. A plain number stands in where the skeleton can't be had. */
export class CountdownOverlayView extends Component {
  private _onDone: (() => void) | null = null;
  /** Whole seconds still to count; 0 while no count runs. */
  private _left = 0;
  private _acc = 0;

  /** Resolves when the count has run out. It never settles if it is stopped or replaced before. */
  play(seconds: number): Promise<void> {
    return new Promise((resolve) => {
      this._onDone = resolve;
      this._left = 0;
      this.node.active = true;
      const path = MiningUiPaths.action.countdownSpine;
      void loadAnimation(this._spine, path, ['count_down'], 'MiningCountdown').then((animation) => {
        if (this.isValid && this._onDone === resolve) this._begin(animation, seconds);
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
    if (this._left <= 0) return;
    this._acc += seconds;
    if (this._acc < 1) return;
    this._acc -= 1;
    this._left -= 1;
    write(this.node, 'FallbackNumber', this._left);
    if (this._left > 0) return;
    const onDone = this._onDone;
    this.stop();
    onDone?.();
  }

  private get _spine(): Skeleton {
    return componentIn(this.node, 'Spine', Skeleton);
  }

  private _begin(animation: string, seconds: number): void {
    const spine = this._spine;
    this._left = clamp(Math.floor(seconds) || 0, 1, MOST_SECONDS);
    this._acc = 0;
    // The animation's end falls on the end of the count.
    const isAnimated = spine.play(animation, false, spine.durationOf(animation) - this._left);
    setShown(this.node, 'FallbackNumber', !isAnimated);
    write(this.node, 'FallbackNumber', this._left);
    MiningSfx.instance.play('countdown');
  }
}
