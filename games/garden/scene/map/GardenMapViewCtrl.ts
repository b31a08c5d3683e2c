import type { TouchEvent } from '#engine/input/TouchEvent';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { clamp } from '#framework/core/helpers/numbers';
import { GuideTarget } from '#games/garden/tasks/guides/GuideTarget';

const FRAMES_PER_SECOND = 60;
/** A finger that hasn't moved for this long is at rest. */
const REST_MS = 100;

/**
 * A window onto the map, which is larger than the screen. One finger moves it; a tap still reaches what it hits.
 * The map always covers the window.
 */
export class GardenMapViewCtrl extends Component {
  minScale = 0.5;
  maxScale = 2;
  /** The share of its speed that the coasting map keeps in each frame. */
  inertiaFactor = 0.9;
  bounceDuration = 0.3;
  /** A finger that moves less than this taps. */
  dragThreshold = 10;

  private _isPanEnabled = true;
  /** A finger is down that may come to drag the map. */
  private _isDragPending = false;
  private _isDragging = false;
  private _isCoasting = false;
  private _lastPoint: Point = { x: 0, y: 0 };
  private _lastMoveTime = 0;
  /** In units per frame. */
  private _velocity: Point = { x: 0, y: 0 };

  /** The map itself: what moves. */
  get content(): Node | null {
    return this.node.child('Content');
  }

  override onLoad(): void {
    this.node.ensure(GuideTarget).setTargetKey('daduzaru.map.center');
    this.listen(this.node, 'capture-start', this._onTouchStart);
    this.listen(this.node, 'capture-move', this._onTouchMove);
    this.listen(this.node, 'capture-end', this._onTouchEnd);
    this.listen(this.node, 'capture-cancel', this._onTouchEnd);
    this.listen(this.node, 'resized', () => this.content && this._moveTo(this.content));
  }

  override update(seconds: number): void {
    const { content } = this;
    if (!this._isCoasting || !content) return;
    this._velocity = { x: this._velocity.x * this.inertiaFactor, y: this._velocity.y * this.inertiaFactor };
    const { x, y } = this._velocity;
    if (Math.abs(x) < 0.5 && Math.abs(y) < 0.5) {
      this._stopCoasting();
      this._settle();
      return;
    }
    const frames = seconds * FRAMES_PER_SECOND;
    const wanted = { x: content.x + x * frames, y: content.y + y * frames };
    this._moveTo(wanted);
    // At a border it slides on along it.
    this._velocity = {
      x: Math.abs(content.x - wanted.x) > 0.1 ? 0 : x,
      y: Math.abs(content.y - wanted.y) > 0.1 ? 0 : y,
    };
  }

  /** Brings a point of the map to the middle of the window, as far as the map reaches; at once for 0 seconds. */
  scrollToWorldPoint(point: Point, seconds = 0.3): void {
    const { content } = this;
    if (!content) return;
    this._stopCoasting();
    stopTweens(content);
    const { x, y } = this.node.toLocal(point.x, point.y);
    const target = this._clamped({ x: content.x - x, y: content.y - y });
    if (seconds > 0) this.tween(content).to(seconds, target, 'quadOut').run();
    else content.setPosition(target.x, target.y);
  }

  scrollToNode(node: Node | null, seconds = 0.3): void {
    this.scrollToNodeWithOffset(node, 0, 0, seconds);
  }

  scrollToNodeWithOffset(node: Node | null, dx: number, dy: number, seconds = 0.3): void {
    if (!node?.isValid) return;
    const { x, y } = node.toWorld();
    this.scrollToWorldPoint({ x: x + dx, y: y + dy }, seconds);
  }

  scrollToCenter(seconds = 0): void {
    this.scrollToWorldPoint({ x: 0, y: 0 }, seconds);
  }

  getScale(): number {
    return this.content?.scale ?? 1;
  }

  setScale(scale: number, seconds = 0.2): void {
    const { content } = this;
    if (!content) return;
    const covering = Math.max(this.node.width / content.width, this.node.height / content.height);
    const wanted = clamp(scale, Math.max(this.minScale, covering), this.maxScale);
    if (seconds <= 0) {
      content.scale = wanted;
      this._settle();
      return;
    }
    const zoom = this.tween(content).to(seconds, { scaleX: wanted, scaleY: wanted }, 'quadOut');
    zoom.call(() => this._settle()).run();
  }

  /** While it is off, fingers don't move the map. */
  setPanEnabled(enabled: boolean): void {
    this._isPanEnabled = enabled;
    if (enabled) return;
    this._isDragPending = false;
    this._isDragging = false;
    this._stopCoasting();
  }

  private _onTouchStart(touch: TouchEvent): void {
    if (!this._isPanEnabled || Game.running.input.touchCount !== 1) return;
    this._stopCoasting();
    this._isDragPending = true;
    this._lastPoint = touch;
    this._lastMoveTime = performance.now();
  }

  private _onTouchMove(touch: TouchEvent): void {
    const { content } = this;
    if (!this._isDragPending || !content || Game.running.input.touchCount !== 1) return;
    if (!this._isDragging) {
      if (Math.hypot(touch.x - touch.startX, touch.y - touch.startY) < this.dragThreshold) return;
      stopTweens(content);
    }
    // Whatever was pressed gets a cancel, which comes by here too, so the drag is noted only afterwards.
    touch.giveTo(this.node);
    this._isDragPending = true;
    this._isDragging = true;

    const delta = { x: touch.x - this._lastPoint.x, y: touch.y - this._lastPoint.y };
    this._moveTo({ x: content.x + delta.x, y: content.y + delta.y });
    const now = performance.now();
    const frames = ((now - this._lastMoveTime) / 1000) * FRAMES_PER_SECOND;
    if (frames > 0) this._velocity = { x: delta.x / frames, y: delta.y / frames };
    this._lastPoint = touch;
    this._lastMoveTime = now;
  }

  private _onTouchEnd(touch: TouchEvent): void {
    const wasDragging = this._isDragging;
    this._isDragPending = false;
    this._isDragging = false;
    if (!wasDragging) return;
    // A second finger taps nothing now, and what it pressed must hear of that.
    touch.giveTo(this.node);
    const { x, y } = this._velocity;
    // A finger that rested before it left the screen throws nothing.
    if (Math.hypot(x, y) > 1 && performance.now() - this._lastMoveTime < REST_MS) this._isCoasting = true;
    else this._settle();
  }

  private _stopCoasting(): void {
    this._isCoasting = false;
    this._velocity = { x: 0, y: 0 };
  }

  private _moveTo(point: Point): void {
    const { x, y } = this._clamped(point);
    this.content?.setPosition(x, y);
  }

  /** Goes back to where the map covers the window. */
  private _settle(): void {
    const { content } = this;
    if (!content) return;
    const { x, y } = this._clamped(content);
    if (Math.abs(x - content.x) <= 0.5 && Math.abs(y - content.y) <= 0.5) return;
    stopTweens(content);
    this.tween(content).to(this.bounceDuration, { x, y }, 'quadOut').run();
  }

  private _clamped({ x, y }: Point): Point {
    const { content, node } = this;
    if (!content) return { x, y };
    const { scale, anchorX, anchorY } = content;
    return {
      x: clampAxis(x, content.width * scale, anchorX, node.width),
      y: clampAxis(y, content.height * scale, anchorY, node.height),
    };
  }
}

/** Where a map of this size may stand in one direction; one smaller than the window stays in its middle. */
function clampAxis(at: number, size: number, anchor: number, window: number): number {
  if (size <= window) return 0;
  return clamp(at, window / 2 - size * (1 - anchor), size * anchor - window / 2);
}
