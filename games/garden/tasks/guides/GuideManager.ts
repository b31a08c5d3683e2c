import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { eachProgram } from '#framework/core/program';
import { UIOpenCancelledError } from '#framework/ui/UIManager';
import type { GuideStep } from './GuideStep';
import { GuideTargetRegistry } from './GuideTargetRegistry';
import { type GuideOverlayOpenData, GuideOverlayUI } from './overlay/GuideOverlayUI';

const DEFAULT_TIMEOUT_MS = 5000;

/** A guide at one of its steps. Each step gets a new record, by which work that was overtaken knows to stop. */
interface Run {
  guideId: string;
  steps: readonly GuideStep[];
  index: number;
}

/** Leads the player through the steps of a guide: one guide at a time, and one overlay for each step. */
class GuideRunner {
  private _run: Run | null = null;
  /** Set while an overlay is open or about to be. */
  private _closeCurrent: (() => Promise<void>) | null = null;
  private _overlayClosed: Promise<void> = Promise.resolve();
  private readonly _idleCallbacks: (() => unknown)[] = [];

  isRunning(): boolean {
    return this._run !== null;
  }

  /** Takes the place of any running guide. Settles when the first step is on the screen, or the guide has ended. */
  async start(guideId: string, steps: readonly GuideStep[]): Promise<void> {
    if (steps.length === 0) return;
    this._end();
    // Running from this moment, so that whoever has just asked `isRunning` can't be overtaken.
    const run = { guideId, steps, index: 0 };
    this._run = run;
    await this._closeOverlay();
    await this._show(run);
  }

  async next(): Promise<void> {
    const left = this._run && { ...this._run };
    this._run = left;
    await this._closeOverlay();
    if (!left || this._run !== left) return;
    await attempt(() => left.steps[left.index]?.onAfterHide?.());
    if (this._run !== left) return;
    this._run = { ...left, index: left.index + 1 };
    await this._show(this._run);
  }

  async stop(): Promise<void> {
    const left = this._run && { ...this._run };
    this._run = left;
    await this._closeOverlay();
    if (this._run === left) this._end();
  }

  finish(): Promise<void> {
    return this.stop();
  }

  /** Calls back after the running guide's end, and never at once. Another guide may run by then. */
  onceIdle(callback: () => unknown): void {
    if (this._run) this._idleCallbacks.push(callback);
    else setTimeout(() => guarded(callback, () => 'What waited for a guide to end'));
  }

  private async _show(run: Run): Promise<void> {
    if (this._run !== run) return;
    const step = run.steps[run.index];
    if (!step) return this._end();
    await attempt(() => step.onBeforeShow?.());
    if (this._run !== run) return;
    const { id: stepId, targetKey, timeoutMs = DEFAULT_TIMEOUT_MS } = step;
    const target = await GuideTargetRegistry.waitFor(targetKey, timeoutMs);
    if (target && this._run === run) await attempt(() => step.onShow?.(target));
    if (this._run !== run) return;
    if (target?.isValid) return this._openOverlay(run, step, target);
    const { guideId } = run;
    console.warn('[GuideManager] 引导目标未出现，结束当前步骤', { stepId, targetKey, timeoutMs, guideId });
    await this.next();
  }

  private async _openOverlay(run: Run, step: GuideStep, target: Node): Promise<void> {
    const report = (callback: 'onTargetClick' | 'onAnyClick', advances: boolean) => async () => {
      await attempt(() => step[callback]?.(target));
      if (advances && this._run === run) await this.next();
    };
    const data: GuideOverlayOpenData = {
      step,
      target,
      onTargetClick: report('onTargetClick', step.advanceOn !== 'manual'),
      onAnyClick: report('onAnyClick', step.advanceOn === 'anyClick'),
      onMissClick: report('onAnyClick', true),
    };
    const { uiManager } = App.instance;
    this._closeCurrent = () => {
      uiManager.cancelPendingOpens(GuideOverlayUI);
      const overlay = uiManager.getUI(GuideOverlayUI);
      return overlay ? uiManager.close(overlay) : Promise.resolve();
    };
    try {
      await uiManager.open(GuideOverlayUI, data);
    } catch (error) {
      if (error instanceof UIOpenCancelledError) return;
      console.error('[GuideManager] open overlay failed:', error);
      await this.next();
    }
  }

  /** Settles when the overlay has faded out, also for those who come while it does. */
  private _closeOverlay(): Promise<void> {
    const close = this._closeCurrent;
    this._closeCurrent = null;
    if (close) this._overlayClosed = close();
    return this._overlayClosed;
  }

  private _end(): void {
    this._run = null;
    for (const callback of this._idleCallbacks.splice(0)) this.onceIdle(callback);
  }
}

/** A step's callback that fails must not leave the overlay in front of the garden. */
async function attempt(work: () => unknown): Promise<void> {
  try {
    await work();
  } catch (error) {
    console.error('[GuideManager] step callback failed:', error);
  }
}

export let GuideManager: GuideRunner;
eachProgram(() => {
  GuideManager = new GuideRunner();
});
