import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { build, type NodeSpec } from '#engine/view/build';
import { dataCenter } from '#games/restaurant/models';
import {
  COOK_EVENT_TIP_CHANGED,
  MIC_RELEASE_CHANGED,
} from '#games/restaurant/session/cooking/CookEventModel';
import { MapMicEventTipView, mapMicEventTip } from './MapMicEventTipView';
import { MicReleaseBubbleView, micReleaseBubble } from './MicReleaseBubbleView';

/** Shows a seat's event tip and release countdown at its node, as the model has them. Each is made at first need. */
export class SeatNotices extends Component {
  tipScale = 1;

  private _micNum = 0;
  private _tip: MapMicEventTipView | null = null;
  private _bubble: MicReleaseBubbleView | null = null;

  override onLoad(): void {
    const { cookEvent } = dataCenter();
    this.listen(cookEvent, COOK_EVENT_TIP_CHANGED, this._showTip);
    this.listen(cookEvent, MIC_RELEASE_CHANGED, this._showRelease);
  }

  override onEnable(): void {
    this.follow(this._micNum);
  }

  override onDisable(): void {
    this._tip?.hide(true);
    this._bubble?.hide();
  }

  /** The number of the seat; 0 for none. */
  follow(micNum: number): void {
    this._micNum = micNum;
    this._showTip();
    this._showRelease();
  }

  /** Whether an event's tip is shown at this world point. */
  hasTipAt({ x, y }: Point): boolean {
    const tip = this._tip?.node;
    return Boolean(tip?.activeInHierarchy && tip.hits(x, y));
  }

  private get _isWatching(): boolean {
    return this._micNum > 0 && this.node.activeInHierarchy;
  }

  private _showTip(): void {
    const tip = this._isWatching ? dataCenter().cookEvent.getTip(this._micNum) : null;
    if (!tip) {
      this._tip?.hide(true);
      return;
    }
    this._tip ??= this._add(mapMicEventTip).ensure(MapMicEventTipView);
    this._tip.node.toFront();
    this._tip.show(tip, this.tipScale);
  }

  private _showRelease(): void {
    const release = this._isWatching ? dataCenter().cookEvent.getRelease(this._micNum) : null;
    if (!release) {
      this._bubble?.hide();
      return;
    }
    this._bubble ??= this._add(micReleaseBubble).ensure(MicReleaseBubbleView);
    this._bubble.node.toFront();
    this._bubble.show(release.releaseAtMs);
  }

  private _add(spec: NodeSpec) {
    return this.node.addChild(build(spec));
  }
}
