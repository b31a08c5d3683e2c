import { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { COOK_BENCH_W, CookBenchAssetPaths } from '#games/restaurant/bench/CookBenchAssets';

/** He turns here, out of sight. */
const EDGE = COOK_BENCH_W / 2 + 48;
const SPEED = 110;
const SHORTEST_LEG = 0.25;
/** Where he and his bubble can both be seen. */
const SPEAKS_FROM = -200;
const SPEAKS_TO = 260;

/** The waiter, who walks to and fro behind the counter and stands still while he speaks. */
export class WaiterActorView extends Component {
  onPositionChange: ((x: number, y: number) => void) | null = null;

  private _isSpeaking = false;
  private _isActing = false;
  /** -1 is left, which his skeleton faces. */
  private _direction = -1;

  get speaking(): boolean {
    return this._isSpeaking;
  }

  override onLoad(): void {
    this.node.y -= 4;
  }

  /** Loads his skeleton, or tries again. Until it is there, he is a picture that stands still. */
  async ensureReady(): Promise<boolean> {
    if (!this.isValid) return false;
    const figure = this._figure;
    if (!(await figure.loadInTime(CookBenchAssetPaths.waiterSpine))) {
      void figure.load(CookBenchAssetPaths.waiterSpine).then(() => this.startActing());
      return false;
    }
    this.node.ensure(Sprite).enabled = false;
    return true;
  }

  async startActing(): Promise<void> {
    if (!(await this.ensureReady()) || !this.isValid) return;
    this._isActing = true;
    stopTweens(this.node);
    this._figure.play(this._isSpeaking ? 'idle' : 'move');
    if (!this._isSpeaking) return this._walk();
    this.node.x = clamp(this.node.x, SPEAKS_FROM, SPEAKS_TO);
    this._report();
  }

  stopActing(): void {
    this._isActing = false;
    stopTweens(this.node);
  }

  setSpeaking(isSpeaking: boolean): void {
    if (isSpeaking !== this._isSpeaking || !this._isActing) {
      this._isSpeaking = isSpeaking;
      void this.startActing();
    } else if (isSpeaking) this._report();
  }

  private get _figure(): Skeleton {
    return componentIn(this.node, 'WaiterSpine', Skeleton);
  }

  /** To the edge ahead, and from there back again. */
  private _walk(): void {
    const { node } = this._figure;
    node.scaleX = -this._direction * node.scaleY;
    const x = this._direction * EDGE;
    const seconds = Math.max(SHORTEST_LEG, Math.abs(x - this.node.x) / SPEED);
    const turn = () => {
      this._direction *= -1;
      this._walk();
    };
    void this.tween(this.node)
      .to(seconds, { x }, 'linear', () => this._report())
      .call(turn)
      .run();
  }

  private _report(): void {
    this.onPositionChange?.(this.node.x, this.node.y);
  }
}
