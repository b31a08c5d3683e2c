import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';

export const FLY_MONEY_SPINE_PATH = 'restaurant/spine/flyMoney/flyMoney';

/** The path's end, control point and start. Each names a marker node, and the bone that follows it. */
const MARKERS = ['moneyDotA', 'moneyDotB', 'moneyDotC'] as const;
const MID_TOWARD_A = 0.72;
const SPINE_SCALE = 0.36;

/**
 * Money that flies along an arc from where it was earned to where the amount is shown. `done` is called on landing,
 * or at once if nothing can fly. There is one flight at a time: a new one takes over and drops the earlier `done`.
 */
export class FlyMoneyFxView extends Component {
  midOffsetX = -36;
  midOffsetY = 0;
  /** Where the control point lies on the way from start (0) to end (1). */
  midTowardA = MID_TOWARD_A;
  spineScale = SPINE_SCALE;

  private _flight: { done?: () => void } | null = null;

  /** The view on the child of this name, which is made if there is none. */
  static on(parent: Node, name = 'FlyMoneyFx'): FlyMoneyFxView {
    return (parent.child(name) ?? parent.addChild(new Node(name))).ensure(FlyMoneyFxView);
  }

  override onLoad(): void {
    this.listen(this._part('Spine'), 'animation-complete', this._land);
    if (!this._flight) this.node.active = false;
  }

  async play(start: Node | null | undefined, end: Node | null | undefined, done?: () => void): Promise<void> {
    if (start?.isValid && end?.isValid) await this.playWorld(start.toWorld(), end.toWorld(), done);
    else done?.();
  }

  async playWorld(start: Point, end: Point, done?: () => void): Promise<void> {
    if (!this.isValid) return done?.();
    const [from, to] = [this.node.toLocal(start.x, start.y), this.node.toLocal(end.x, end.y)];
    const share = this.midTowardA > 0 ? Math.min(1, this.midTowardA) : MID_TOWARD_A;
    this._part('moneyDotC').setPosition(from.x, from.y);
    this._part('moneyDotA').setPosition(to.x, to.y);
    this._part('moneyDotB').setPosition(
      from.x + (to.x - from.x) * share + this.midOffsetX,
      from.y + (to.y - from.y) * share + this.midOffsetY,
    );
    await this.playMarkers(done);
  }

  /** Flies between the markers where they stand. */
  async playMarkers(done?: () => void): Promise<void> {
    if (!this.isValid) return done?.();
    const flight = { done };
    this._flight = flight;
    const spine = this._part('Spine').ensure(Skeleton);
    spine.clear();
    this.node.active = true;
    await spine.loadInTime(FLY_MONEY_SPINE_PATH);
    if (flight !== this._flight) return;
    if (!this.isValid) return this._land();
    if (!spine.skeleton) console.warn('[FlyMoneyFx] load fail', FLY_MONEY_SPINE_PATH);
    this.node.toFront();
    spine.node.scale = this.spineScale > 0 ? this.spineScale : SPINE_SCALE;
    for (const name of MARKERS) {
      const { x, y } = this._part(name);
      spine.holdBone(name, { x: x / spine.node.scale, y: y / spine.node.scale });
    }
    if (!spine.play(spine.animationOrFirst('animation'), false)) this._land();
  }

  private _land(): void {
    const done = this._flight?.done;
    this._flight = null;
    this.node.active = false;
    done?.();
  }

  private _part(name: string): Node {
    return this.node.child(name) ?? this.node.addChild(new Node(name));
  }
}
