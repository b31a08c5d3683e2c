import { Component } from '#engine/scene/Component';
import { toCount } from '#framework/core/helpers/record';

/** A card that shows one event and counts its seconds down. Its node is hidden while it has none. */
export abstract class CountdownCardBase<State extends { remainSec: number }> extends Component {
  protected state: State | null = null;
  /** The countdown rests while this is set. */
  protected isHeld = false;

  private _sinceTick = 0;
  private _showing = 0;

  show(state: State): void {
    this._start({ ...state, remainSec: toCount(state.remainSec) });
    this.repaint();
  }

  hide(): void {
    this._start(null);
  }

  override update(seconds: number): void {
    const { state } = this;
    if (!state || this.isHeld) return;
    this._sinceTick += seconds;
    if (this._sinceTick < 1) return;
    this._sinceTick -= 1;
    state.remainSec = Math.max(0, state.remainSec - 1);
    if (state.remainSec > 0) this.paintTime(state);
    else this.onTimeUp(state);
  }

  protected abstract paint(state: State): void;
  protected abstract onTimeUp(state: State): void;
  protected paintTime(_state: State): void {}

  protected repaint(): void {
    if (this.state) this.paint(this.state);
  }

  /** For work that takes a while: the check says whether the card still shows what it shows now. */
  protected watchShowing(): () => boolean {
    const showing = this._showing;
    return () => this.isValid && showing === this._showing;
  }

  private _start(state: State | null): void {
    this._showing++;
    this._sinceTick = 0;
    this.state = state;
    this.isHeld = false;
    this.node.active = state !== null;
  }
}
