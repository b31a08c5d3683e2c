/*
 * Shows one guide step over the whole screen and turns the player's touches into a single report.
 * `onOpen` loads the skin if the step names one, draws the dim and the guide's looks, and only
 * then listens for touches and resizes. A touch that ends goes through `_judge`, which picks one
 * of the callbacks in the open data or none. `_draw` sets `_style` and `_area`, which the touch
 * checks read again, so drawing has to come first.
 */
import type { TouchEvent } from '#engine/input/TouchEvent';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { Button } from '#engine/view/Button';
import { build, type NodeSpec } from '#engine/view/build';
import { picturesIn } from '#engine/view/picturesIn';
import { BaseUI } from '#framework/ui/BaseUI';
import { showWaitingSign } from '#framework/ui/showWaitingSign';
import { UILayer } from '#framework/ui/UILayer';
import type { GuideHighlightStyle, GuideStep } from '#games/garden/tasks/guides/GuideStep';
import { GuideTargetRegistry } from '#games/garden/tasks/guides/GuideTargetRegistry';
import { Fader } from './Fader';
import { GuideBubbleRenderer } from './GuideBubbleRenderer';
import { GuideDecorationRenderer } from './GuideDecorationRenderer';
import {
  type GuideTargetRect,
  getTargetRect,
  isScreenPointInRect,
  isScreenPointInShape,
} from './GuideGeometry';
import { GuideHighlightRenderer } from './GuideHighlightRenderer';
import { GuideSkin } from './GuideSkin';

/**
 * Each value is also the name of a callback in the open data, so the answer of `_judge` can be
 * called directly.
 */
type Report = 'onTargetClick' | 'onAnyClick' | 'onMissClick';

export interface GuideOverlayOpenData extends Record<Report, () => unknown> {
  step: GuideStep;
  target: Node;
}

/**
 * A missing or inactive node is never under the finger.
 */
const isUnder = (point: Point, node: Node | null): node is Node =>
  node?.activeInHierarchy === true && isScreenPointInRect(point, node.worldBounds());

/**
 * One step of a guide, above everything else. It takes every touch and reports what it means for the step; the target
 * itself is never touched. Only `GuideManager` opens and closes it.
 */
export class GuideOverlayUI extends BaseUI {
  override layer: UILayer = UILayer.Guide;

  private _data!: GuideOverlayOpenData;
  private _skinPrefab: NodeSpec | null = null;
  private _style: GuideHighlightStyle = {};
  /** Null until the step is drawn. */
  private _area: GuideTargetRect | null = null;
  /** A step reports one touch. */
  private _hasReported = false;
  private readonly _fader = new Fader(this);

  override async onOpen(data: GuideOverlayOpenData): Promise<void> {
    super.onOpen(data);
    this._data = data;
    const { skinPrefabPath: path, overlayFadeSec } = data.step;
    // Hidden before the wait for the skin, so that an overlay with a fade doesn't show at full
    // strength first.
    if (overlayFadeSec) this.node.opacity = 0;
    this._skinPrefab = path ? await Game.running.assets.loadPrefab(path) : null;
    // The overlay may have begun to close during the load; drawing and listening are then skipped.
    if (this.isClosing) return;
    if (path && !this._skinPrefab) console.warn('[GuideOverlayUI] load guide skin failed:', path);
    this._draw();
    this._showWaitForSkin();
    this.listen(this.node, 'touch-end', this._onTouchEnd);
    // The target finds its new place first.
    this.listen(Game.running.screen, 'resize', () => this.nextFrame(() => this._draw()));
    data.step.onOverlayVisible?.(true);
    void this._fadeTo(255);
  }

  override async onClose(): Promise<void> {
    // The step hears this before the fade-out, while `super.onClose` runs only after it.
    this._data.step.onOverlayVisible?.(false);
    await this._fadeTo(0);
    super.onClose();
  }

  private _draw(): void {
    const { node } = this;
    const { style } = this._data.step;
    node.destroyChildren();
    // Built before the highlight because it may replace the step's style, but added after it so
    // that it lies on top. The fixed name is how `_actionNodes` finds it.
    const skin = this._skinPrefab && build({ ...this._skinPrefab, name: 'GuideSkin' }).ensure(GuideSkin);
    this._style = skin?.getHighlightStyle(style?.highlight) ?? style?.highlight ?? {};
    const area = this._resolveArea();
    GuideHighlightRenderer.render(node, area, Game.running.screen, this._style);
    if (skin) {
      node.addChild(skin.node);
      skin.applyRuntime(area, style);
    } else {
      GuideDecorationRenderer.render(node, area.localRect, style?.decorations);
      GuideBubbleRenderer.render(node, area.localRect, style?.bubble);
    }
  }

  /** Until its pictures have come, the skin with the guide's words can't be seen, but the garden is covered already. */
  private _showWaitForSkin(): void {
    if (!this._skinPrefab) return;
    showWaitingSign(Game.running.assets.loadPixelsInTime(picturesIn(this._skinPrefab)), this.node);
  }

  /** Where the target is now; where it last was, if it is gone. */
  private _resolveArea(): GuideTargetRect {
    const { target } = this._data;
    if (this._area && !target.isValid) return this._area;
    // Keys without a registered node are dropped; the step's own target stays the first box.
    const others = (this._style.unionTargetKeys ?? []).flatMap((key) => GuideTargetRegistry.get(key) ?? []);
    const boxes = [target, ...others].map((node) => node.worldBounds());
    this._area = getTargetRect(boxes, Game.running.screen, this._style);
    return this._area;
  }

  private _onTouchEnd(touch: TouchEvent): unknown {
    if (this._hasReported || this.isClosing) return undefined;
    const report = this._judge(touch);
    if (!report) return undefined;
    // Set before the call, so a touch that comes while the callback is at work is ignored. Touches
    // that mean nothing have returned above and leave the step waiting.
    this._hasReported = true;
    return this._data[report]();
  }

  /**
   * The order decides. A let-through button is clicked even when `anyClick` then reports the
   * touch; otherwise such a touch reports nothing. `clickAnywhere` comes before the `manual`
   * check, so it reports even for a manual step, while a touch on the hole or an action node alone
   * doesn't. What is left is a miss, reported only with `dismissOnMiss`.
   */
  private _judge(point: Point): Report | null {
    const { advanceOn, clickAnywhere, dismissOnMiss } = this._data.step;
    const isOnAction = this._actionNodes().some((node) => isUnder(point, node));
    const hasPassed = !isOnAction && this._passThrough(point);
    if (advanceOn === 'anyClick') return 'onAnyClick';
    if (hasPassed) return null;
    if (clickAnywhere) return 'onTargetClick';
    if (isOnAction || this._isInHole(point)) return advanceOn === 'manual' ? null : 'onTargetClick';
    return dismissOnMiss ? 'onMissClick' : null;
  }

  /** Clicks a button that the step lets through, if one is under the finger. */
  private _passThrough(point: Point): boolean {
    const button = this._data.step.passThroughTargetKeys
      ?.map((key) => GuideTargetRegistry.get(key))
      .find((node) => isUnder(point, node) && node.getComponent(Button));
    button?.emit('click');
    return Boolean(button);
  }

  private _isInHole(point: Point): boolean {
    const { shape } = this._style;
    // Measured anew for the touch, so a target that has moved is judged by its present place.
    const { screenRect, screenPolygon } = this._resolveArea();
    return shape !== 'fullScreen' && isScreenPointInShape(point, screenRect, shape, screenPolygon);
  }

  /** The parts of the skin that count as the target. */
  private _actionNodes(): (Node | null)[] {
    const skin = this.node.child('GuideSkin');
    if (!skin) return [];
    const { clickOnlyHighlight, passThroughTargetKeys = [], extraSkinClickNodeNames = [] } = this._data.step;
    // The hand lies over what is let through.
    const usual = [...(passThroughTargetKeys.length > 0 ? [] : ['Gesture']), 'EnterButton', 'ActionButton'];
    // `clickOnlyHighlight` takes away the usual nodes but not the extra ones. The skin's own name
    // stands for the whole skin; other names are tried as a child first, then with `find`. Missing
    // nodes stay in the list as null, which `isUnder` turns down.
    return [
      ...(clickOnlyHighlight ? [] : usual).map((name) => skin.child(name)),
      ...extraSkinClickNodeNames.map((name) =>
        name === skin.name ? skin : (skin.child(name) ?? skin.find(name)),
      ),
    ];
  }

  private _fadeTo(opacity: number): Promise<void> {
    return this._fader.fade(this.node, opacity, this._data.step.overlayFadeSec);
  }
}
