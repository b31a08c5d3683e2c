import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { dataCenter } from '#games/mining/models';
import { MIC_EVENT } from '#games/mining/room/mic/MicModel';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { CHOICES, drawSelections } from './drawSelections';
import type { GamePick, GameSelections } from './gamePick';

type Waiter = (pick: GamePick | null) => void;

/** The two players choose where to dig. It closes by itself as soon as they agree. */
export class GameSelectPopupView extends Component {
  /** The local player has picked. */
  onSelectionChange: ((seat: number, pick: GamePick) => void) | null = null;
  /** The local player has closed it. */
  onCancel: (() => void) | null = null;

  private readonly _selections = new Map<number, GamePick>();
  /** The callers of `open`; it is open while there are any. */
  private _waiters: Waiter[] = [];
  private _localMic = 2;
  private _scale = 1;
  /** The panel's scale as a share of the layout's, so that a resize doesn't disturb its way in or out. */
  private readonly _motion = { share: 1, opacity: 255 };

  get isOpen(): boolean {
    return this._waiters.length > 0;
  }

  get selections(): GameSelections {
    return this._selections;
  }

  override onLoad(): void {
    this.listen(dataCenter().mic, MIC_EVENT, this._draw);
    for (const name of ['Dim', 'Close']) onTap(this, nodeIn(this.node, name), () => this._cancelByUser());
    for (const { pick, prefix } of CHOICES)
      for (const part of ['Card', 'Button'])
        onTap(this, nodeIn(this.node, prefix + part), () => this._pick(pick));
  }

  /** Gives the common pick, or null when it is cancelled. A second call clears the picks and gets the same result. */
  open(localMic = 2): Promise<GamePick | null> {
    this._localMic = localMic >= 1 ? Math.floor(localMic) : 2;
    this.clearSelections();
    if (!this.isOpen) this._playIn();
    return new Promise((resolve) => this._waiters.push(resolve));
  }

  setPlayerSelection(mic: number, pick: GamePick | null): void {
    const seat = Math.floor(mic);
    if (!PLAYER_SEATS.includes(seat)) return;
    if (pick) this._selections.set(seat, pick);
    else this._selections.delete(seat);
    this._draw();
    void this._closeIfAgreed();
  }

  clearSelections(): void {
    this._selections.clear();
    this._draw();
  }

  /** Closes at once, without `onCancel`. */
  cancel(): void {
    if (!this.isOpen) return;
    this.node.active = false;
    for (const resolve of this._waiters.splice(0)) resolve(null);
  }

  applyLayout(width: number, height: number, scale: number): void {
    this.node.setSize(width, height);
    this._scale = scale;
    this._placePanel();
  }

  private get _panel(): Node {
    return nodeIn(this.node, 'Panel')!;
  }

  private _draw(): void {
    drawSelections(this._panel, this._selections, this._selections.get(this._localMic));
  }

  private _pick(pick: GamePick): void {
    if (!this.isOpen || !PLAYER_SEATS.includes(this._localMic)) return;
    this._selections.set(this._localMic, pick);
    this._draw();
    MiningSfx.instance.play('ui_button');
    this.onSelectionChange?.(this._localMic, pick);
    void this._closeIfAgreed();
  }

  private _cancelByUser(): void {
    if (!this.isOpen) return;
    this.cancel();
    this.onCancel?.();
  }

  private async _closeIfAgreed(): Promise<void> {
    const [first, second] = PLAYER_SEATS.map((seat) => this._selections.get(seat));
    if (!this.isOpen || !first || first !== second) return;
    const waiters = this._waiters.splice(0);
    stopTweens(this._motion);
    await this.tween(this._motion).to(0.15, { share: 0.5, opacity: 0 }, 'quadIn', this._placePanel).run();
    if (!this.isValid) return;
    // It may have been opened again on its way out.
    this.node.active = this.isOpen;
    for (const resolve of waiters) resolve(first);
  }

  private _playIn(): void {
    stopTweens(this._motion);
    Object.assign(this._motion, { share: 0.5, opacity: 0 });
    this._placePanel();
    this.node.active = true;
    void this.tween(this._motion)
      .to(0.2, { share: 1.05, opacity: 255 }, 'quadOut', this._placePanel)
      .to(0.1, { share: 1 }, 'quadIn', this._placePanel)
      .run();
  }

  private readonly _placePanel = () => {
    this._panel.scale = this._motion.share * this._scale;
    this._panel.opacity = this._motion.opacity;
  };
}
