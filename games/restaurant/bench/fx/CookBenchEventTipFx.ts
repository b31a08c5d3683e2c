import type { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { COOK_TOOL_SPINE_SCALE, CookBenchAssetPaths } from '#games/restaurant/bench/CookBenchAssets';
import { cookFxUnblock } from '#games/restaurant/bench/CookFxGuard';
import type { CookToolKind } from '#games/restaurant/cook/CookBenchOverlayHost';
import { CookBenchToolFx, endAfter, heldSecondsOf } from './CookBenchToolFx';

export type CookTipKind = CookToolKind;

/** A stroke of the spatula that has begun. */
export interface CookFlipAction {
  duration: number;
  done: Promise<void>;
}

/** The tip's skeleton also has an oil can and halos; the bench shows only its spatula. */
const SPATULA_ONLY = {
  scale: COOK_TOOL_SPINE_SCALE.tip,
  slots: { chan: 'chan', chan_g: null, you: null, you_g: null, you_g2: null },
};

/** Points the cook at the tool that the pot asks for, and plays the spatula's stroke. */
export class CookBenchEventTipFx {
  private readonly _owner: Component;
  private readonly _tools: Record<CookTipKind, Node>;
  private readonly _dish: Node;
  private readonly _idle: CookBenchToolFx;
  /** A player of its own, so that its end can't stop the next event's tip. */
  private readonly _stroke: CookBenchToolFx;
  private _active: CookTipKind | null = null;

  /** `dish` is a child of `stove`. */
  constructor(owner: Component, tools: Record<CookTipKind, Node>, stove: Node, dish: Node) {
    this._owner = owner;
    this._tools = tools;
    this._dish = dish;
    this._idle = new CookBenchToolFx(tools.flip, 'FlipTipSpine', () => this.setActive(this._active));
    this._stroke = new CookBenchToolFx(stove, 'FlipTipSpine');
  }

  setActive(kind: CookTipKind | null): void {
    if (kind === 'flip' && this._active === 'flip' && this._idle.playing) return;
    this._active = kind;
    this._idle.stop();
    for (const tool of Object.values(this._tools)) {
      stopTweens(tool);
      tool.scale = 1;
    }
    if (!kind) return;
    const pulse = this._owner.tween(this._tools[kind]);
    void pulse.to(0.28, { scale: 1.18 }, 'sineOut').to(0.28, { scale: 1 }, 'sineIn').forever().run();
    if (kind === 'oil') return;
    cookFxUnblock(CookBenchAssetPaths.toolTip);
    void this._idle.play(CookBenchAssetPaths.toolTip, { ...SPATULA_ONLY, anims: ['idle', 'animation'] });
  }

  /** Slides the spatula under the dish, at this place of the stove. Null if the stroke couldn't start. */
  async beginFlipAction(offset: Point): Promise<CookFlipAction | null> {
    cookFxUnblock(CookBenchAssetPaths.toolTip);
    const anims = ['turnover', 'idle', 'animation'];
    const options = { ...SPATULA_ONLY, anims, loop: false, offset, hideHostSprite: false };
    const figure = (await this._stroke.play(CookBenchAssetPaths.toolTip, options)) && this._stroke.figure;
    if (!figure) return null;
    figure.node.siblingIndex = this._dish.siblingIndex;
    const duration = Math.max(0.8, figure.durationOf(figure.animation));
    return { duration, done: endAfter(figure, heldSecondsOf(figure)) };
  }

  stop(): void {
    this.setActive(null);
    this._stroke.stop();
  }
}
