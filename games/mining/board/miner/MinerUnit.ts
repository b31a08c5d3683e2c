import { Component } from '#engine/scene/Component';
import { Skeleton } from '#engine/view/Skeleton';
import { latest } from '#framework/core/helpers/latest';
import { componentIn } from '#framework/ui/componentIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { HookController, HookPhase } from '#games/mining/board/hook/HookController';
import type { MinerAppearance } from './minerAppearance';

const SKELETON_WAIT_SECONDS = 2.5;
const HANDLE_DEGREES_PER_SECOND = 420;

/** The figure at a winch, which works in step with its hook: the heavier the load, the slower. */
export class MinerUnit extends Component {
  /** The skeleton that is shown or loading; empty if that one can't work, so that it is tried again. */
  private _spinePath = '';
  private readonly _beginDressing = latest();

  get hook(): HookController {
    return componentIn(this.node, 'HookRoot', HookController);
  }

  private get _spine(): Skeleton {
    return componentIn(this.node, 'Visual/Spine', Skeleton);
  }

  override onLoad(): void {
    this.hook.onPhaseChange((phase, hasOre) => this._syncAnim(phase, hasOre));
  }

  async setAppearance({ spinePath, fullSprite }: MinerAppearance): Promise<void> {
    if (spinePath === this._spinePath) return;
    this._spinePath = spinePath;
    const isLatest = this._beginDressing();
    const stopWaiting = this.after(SKELETON_WAIT_SECONDS, () => isLatest() && this._showStill(fullSprite));
    await this._spine.load(spinePath);
    stopWaiting();
    if (!this.isValid || !isLatest()) return;
    const canWork = this._spine.hasAnimation('idle');
    if (!canWork) this._spinePath = '';
    this._showStill(canWork ? null : fullSprite);
  }

  override update(seconds: number): void {
    const { phase, windRate } = this.hook;
    this._spine.timeScale = phase === HookPhase.Pull ? 0.55 + 0.9 * windRate : 1;
    const handle = this.node.child('Visual/Handle')!;
    if (handle.active) handle.angle -= HANDLE_DEGREES_PER_SECOND * windRate * seconds;
  }

  private _syncAnim(phase: HookPhase, hasOre: boolean): void {
    if (phase === HookPhase.Aim) this._spine.play('idle');
    else if (phase === HookPhase.Shoot) this._spine.play('launch', false);
    else this._spine.play(hasOre ? 'return' : 'return_empty1');
  }

  /** Shows a still picture with a turning handle in the skeleton's place; null for the skeleton. */
  private _showStill(picture: string | null): void {
    const visual = this.node.child('Visual')!;
    for (const part of visual.children) part.active = (part.name === 'Spine') === !picture;
    if (picture) void setPicture(visual.child('Full'), picture);
  }
}
