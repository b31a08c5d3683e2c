import type { TouchEvent } from '#engine/input/TouchEvent';
import type { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { Skeleton } from '#engine/view/Skeleton';
import { componentIn } from '#framework/ui/componentIn';
import { Haptics } from '#framework/ui/Haptics';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingSfxService } from '#games/fishing/core/sound/FishingSfxService';
import type { FishingTimingBar } from '#games/fishing/screens/hud/gauge/FishingTimingBar';
import { isLanded } from '#games/fishing/screens/hud/hudRules';
import { HoldRing } from './HoldRing';
import { toastWrongTurn } from './wrongTurn';

const FROZEN_TINT = '#a0a0a0';

/**
 * The reel button. A press that lasts long enough arms the reel, and its release stops the marker and sends its
 * place. The marker is then frozen for a moment; a press made meanwhile counts from the end of that.
 */
export class ReelControl {
  private readonly _session = FishingSessionService.instance;
  private readonly _model = this._session.sm.model;
  private readonly _button: Skeleton;
  private readonly _ring: HoldRing;
  private _finger: number | null = null;
  private _isArmed = false;
  private _isFrozen = false;
  private _hasPulled = false;
  private _stopArmTimer = () => {};
  private _stopResumeTimer = () => {};

  /** `changed` is called when the reel arms and when a freeze ends. */
  constructor(
    private readonly _owner: Component,
    group: Node,
    private readonly _bar: FishingTimingBar,
    private readonly _changed: () => void,
  ) {
    this._button = componentIn(group, 'Btn', Skeleton);
    this._ring = componentIn(group, 'HoldRing', HoldRing);
    _owner.listen(this._button.node, 'touch-start', ({ id }) => this._press(id));
    // Anywhere on the screen, since the finger may slide off the button.
    _owner.listen(Game.running.input, 'touch-end', (touch) => this._lift(touch));
    _owner.listen(Game.running.input, 'touch-cancel', (touch) => this._lift(touch));
  }

  get isFrozen(): boolean {
    return this._isFrozen;
  }

  /** The reel has been armed in this phase. */
  get hasPulled(): boolean {
    return this._hasPulled;
  }

  /** For a new phase. */
  reset(): void {
    this.dropHold();
    this._stopResumeTimer();
    this._setFrozen(false);
    this._hasPulled = false;
  }

  /** Ends a press without sending anything. */
  dropHold(): void {
    if (this._finger === null) return;
    this._finger = null;
    this._isArmed = false;
    this._stopArmTimer();
    this._ring.stop();
    FishingSfxService.instance.stop('ui_button_hold');
    this.showPushed(false);
  }

  showPushed(isPushed: boolean): void {
    const animation = isPushed && !this._isFrozen ? 'push' : 'idle';
    if (animation !== this._button.animation) this._button.play(animation);
  }

  /** Stops the marker where it stands, for a moment. */
  freeze(): void {
    this._bar.stopSwing();
    this._bar.playStopPulse();
    this._setFrozen(true);
    this._stopResumeTimer();
    this._stopResumeTimer = this._owner.after(this._model.reelResumeDelayMs / 1000, () => this._resume());
  }

  private _press(finger: number): void {
    const model = this._model;
    if (!model.canOperateReel) {
      toastWrongTurn(model);
      console.warn('[FishingPlayHUD] 非拉杆位，忽略按下 seat=', model.selfSeat);
    } else if (isLanded(model)) {
      console.warn('[FishingPlayHUD] 鱼已出水，忽略按下 hp=', model.hp);
    } else if (this._finger === null) {
      this._finger = finger;
      if (!this._isFrozen) this._beginHold();
    }
  }

  private _beginHold(): void {
    Haptics.tap();
    FishingSfxService.instance.play('ui_button_hold', { loop: true });
    this.showPushed(true);
    const seconds = this._model.reelPressMinMs / 1000;
    this._ring.fill(seconds);
    this._stopArmTimer = this._owner.after(seconds, () => this._arm());
  }

  private _arm(): void {
    this._isArmed = true;
    this._hasPulled = true;
    this._ring.complete();
    this._changed();
    this._session.beginReelGesture();
  }

  private _lift({ id, target }: TouchEvent): void {
    if (this._finger === null && target === this._button.node)
      console.warn('[FishingPlayHUD] 松手时并未按住，忽略（不会发 /reel）');
    if (id !== this._finger) return;
    const wasArmed = this._isArmed;
    this.dropHold();
    if (!wasArmed) return;
    Haptics.tap();
    this._session.endReelGestureVisual();
    this.freeze();
    void this._session.doReel(this._bar.position);
  }

  private _resume(): void {
    this._setFrozen(false);
    this._changed();
    if (this._finger !== null && !this._isArmed) this._beginHold();
  }

  private _setFrozen(isFrozen: boolean): void {
    this._isFrozen = isFrozen;
    this.showPushed(false);
    this._button.set({ paused: isFrozen, color: isFrozen ? FROZEN_TINT : '#ffffff' });
  }
}
