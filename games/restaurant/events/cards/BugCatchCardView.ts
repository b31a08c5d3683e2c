import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import {
  BUG_CATCH_MAX,
  type BugCatchEnd,
  type BugCatchState,
  bugCatchCanTap,
  buildBugCatchEnd,
  nextCatchCount,
} from '#games/restaurant/events/BugCatchEvent';
import { CountdownCardBase } from './CountdownCardBase';
import { paintBugCard } from './paintBugCard';

/** How long a catch, or the news of one, stands on the card. */
const RESULT_SEC = 2.2;

export interface BugCatchTap {
  /** The count that this catch would reach. */
  catchCount: number;
  full: boolean;
}

export type BugCatchOutcome = 'caught' | 'already_helped' | 'attacker_blocked' | 'failed';

export interface BugCatchHandlers {
  onTapCatch(tap: BugCatchTap, bug: BugCatchState): Promise<BugCatchOutcome>;
  onEnd(end: BugCatchEnd): void;
  onVictimBlocked(): void;
  onRevenge(bug: BugCatchState): void;
  onVictimDismiss(bug: BugCatchState): void;
  /** The card calls for help again, after a result or a failed catch. The bug may have gone meanwhile. */
  onResume(): void;
}

/** A bug in the pot: for its victim who put it there and how the hunt goes, for a helper the bug to tap. */
export class BugCatchCardView extends CountdownCardBase<BugCatchState> {
  private _handlers: Partial<BugCatchHandlers> = {};
  private _allowsManyCatches = false;
  private _cancelResult: (() => void) | null = null;

  get activeBugCatch(): BugCatchState | null {
    return this.state && { ...this.state };
  }

  /** A catch is under way, or a result is shown. */
  get isBusy(): boolean {
    return this.isHeld;
  }

  override onLoad(): void {
    onTap(this, nodeIn(this.node, 'Target'), () => this._catch());
    onTap(this, nodeIn(this.node, 'Banner'), () => this._dismiss());
    onTap(this, nodeIn(this.node, 'RevengeBtn'), () => {
      if (this.state) this._handlers.onRevenge?.(this.state);
      this._dismiss();
    });
    const hand = nodeIn(this.node, 'Hand');
    if (!hand) return;
    void this.tween(hand)
      .to(0.45, { scaleX: 1.08, scaleY: 1.08 }, 'quadOut')
      .to(0.45, { scaleX: 1, scaleY: 1 }, 'quadIn')
      .forever()
      .run();
  }

  bind(handlers: Partial<BugCatchHandlers>): void {
    this._handlers = handlers;
  }

  setDemoMultiCatch(isOn: boolean): void {
    this._allowsManyCatches = isOn;
  }

  override show(bug: BugCatchState): void {
    super.show({ ...bug, catchCount: nextCatchCount(bug.catchCount) });
  }

  /** Takes the server's count. The victim is shown each rise. */
  setCatchCount(count: number): void {
    const { state } = this;
    if (!state) return;
    const before = state.catchCount;
    const isShowingResult = state.phase === 'victim_result';
    state.catchCount = nextCatchCount(isShowingResult ? Math.max(before, count) : count);
    if (state.role === 'victim' && state.catchCount > before) this._showResult(state, 'victim_result');
  }

  protected paint(state: BugCatchState): void {
    paintBugCard(this.node, state);
  }

  protected onTimeUp(state: BugCatchState): void {
    if (state.role === 'victim' && state.catchCount === 0) this._showResult(state, 'victim_result');
    else this._finish(state);
  }

  private async _catch(): Promise<void> {
    const { state } = this;
    if (!state || this.isHeld) return;
    if (state.role === 'victim') return this._handlers.onVictimBlocked?.();
    const mayCatch = this._allowsManyCatches ? state.catchCount < BUG_CATCH_MAX : bugCatchCanTap(state);
    if (!mayCatch) return;

    const catchCount = nextCatchCount(state.catchCount + 1);
    const isStillShown = this.watchShowing();
    this.isHeld = true;
    const outcome = await this._handlers.onTapCatch?.(
      { catchCount, full: catchCount === BUG_CATCH_MAX },
      state,
    );
    if (!isStillShown()) return;
    if (outcome === 'attacker_blocked') return this.hide();
    if (outcome === 'failed') return this._resume(state);
    state.selfCaught = true;
    if (outcome === 'already_helped') return this._finish(state);
    state.catchCount = catchCount;
    this._showResult(state, 'success');
  }

  private _showResult(state: BugCatchState, phase: 'success' | 'victim_result'): void {
    const isStillShown = this.watchShowing();
    const goesOn = phase === 'victim_result' && state.catchCount > 0 && state.catchCount < BUG_CATCH_MAX;
    this.isHeld = true;
    state.phase = phase;
    this.repaint();
    this._cancelResult?.();
    this._cancelResult = this.after(RESULT_SEC, () => {
      if (!isStillShown()) return;
      if (goesOn) this._resume(state);
      else this._finish(state);
    });
  }

  private _resume(state: BugCatchState): void {
    this.isHeld = false;
    state.phase = 'tip';
    this.repaint();
    this._handlers.onResume?.();
  }

  private _dismiss(): void {
    const { state } = this;
    if (state?.role !== 'victim') return;
    this.hide();
    this._handlers.onVictimDismiss?.(state);
  }

  private _finish(state: BugCatchState): void {
    this.hide();
    this._handlers.onEnd?.(buildBugCatchEnd(state));
  }
}
