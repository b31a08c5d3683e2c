import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { clamp } from '#framework/core/helpers/numbers';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { write } from '#framework/ui/write';
import { gradeFloatLabel } from '#games/fishing/core/FishingHitLogic';
import type { FishingGrade } from '#games/fishing/core/FishingTypes';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';
import { GAUGE_WIDTH } from './FishingGaugeConfig';
import { angleAt, CENTRE, type Swing, swingOn } from './swing';

const TIP_PICTURES: Record<FishingGrade, string> = {
  perfect: FishingUiPaths.gaugeTipPerfect,
  good: FishingUiPaths.gaugeTipGreat,
  normal: FishingUiPaths.gaugeTipNormal,
  miss: FishingUiPaths.gaugeTipMiss,
};
const TIP_RISE = 72;

/** The arc with the swinging marker that a player stops. It knows nothing of phases or roles. */
export class FishingTimingBar extends Component {
  private _pivot!: Node;
  private _marker!: Node;
  private _tip!: Node;
  private _swing = CENTRE;
  private _swinging = false;
  private _cursorSpeed = 1;
  private _gaugeUrl = '';

  override onLoad(): void {
    this._pivot = nodeIn(this.node, 'Pivot')!;
    this._marker = nodeIn(this.node, 'Marker')!;
    this._tip = nodeIn(this.node, 'RatingTip')!;
  }

  get swinging(): boolean {
    return this._swinging;
  }

  get position(): number {
    return this._swing.position;
  }

  /** Shows the server's picture of the bar. The game's own stands in while that loads, fails or isn't named. */
  setGauge(url: string): void {
    if (url === this._gaugeUrl) return;
    this._gaugeUrl = url;
    void setPicture(nodeIn(this.node, 'Gauge'), url, {
      meanwhile: FishingUiPaths.gaugeFallback,
      inside: [GAUGE_WIDTH, GAUGE_WIDTH],
    });
  }

  setCursorSpeed(speed: number): void {
    this._cursorSpeed = Number.isFinite(speed) && speed > 0 ? speed : 1;
  }

  /** Goes on from where the marker stands, in the direction it had. */
  startSwing(): void {
    this._dressMarker(FishingUiPaths.gaugeMarker);
    this._swinging = true;
  }

  stopSwing(): void {
    this._swinging = false;
  }

  resetForRound(): void {
    this.stopSwing();
    this._place(CENTRE);
  }

  setPosition(position: number): void {
    this.stopSwing();
    this._place({ ...this._swing, position: clamp(position, 0, 1) });
  }

  /** The marker stays golden until it swings again. */
  playStopPulse(): void {
    this._dressMarker(FishingUiPaths.gaugeMarkerGold);
    void this.tween(this._marker).to(0.1, { scale: 1.28 }, 'quadOut').to(0.16, { scale: 1 }, 'quadIn').run();
  }

  /** Pops the grade up above the marker, in place of an earlier one. */
  showResultTip(grade: FishingGrade, seconds = 0.85): void {
    const tip = this._tip;
    const { x, y } = this._marker.toWorld();
    const hold = Math.max(0.2, seconds - 0.35);
    stopTweens(tip);
    void setPicture(tip, TIP_PICTURES[grade]);
    write(tip, 'Grade', gradeFloatLabel(grade));
    tip.setWorldPosition(x, y + TIP_RISE);
    Object.assign(tip, { active: true, scale: 0.85, opacity: 255 });
    void this.tween(tip).delay(hold).to(0.18, { opacity: 0 }).run();
    void this.tween(tip)
      .to(0.12, { scale: 1.08 }, 'backOut')
      .to(0.08, { scale: 1 })
      .delay(hold)
      .to(0.18, { scale: 0.92 })
      .call(() => {
        tip.active = false;
      })
      .run();
  }

  override update(seconds: number): void {
    if (this._swinging) this._place(swingOn(this._swing, seconds, this._cursorSpeed));
  }

  private _place(swing: Swing): void {
    this._swing = swing;
    this._pivot.angle = angleAt(swing.position);
  }

  private _dressMarker(picture: string): void {
    stopTweens(this._marker);
    this._marker.scale = 1;
    void setPicture(this._marker, picture);
  }
}
