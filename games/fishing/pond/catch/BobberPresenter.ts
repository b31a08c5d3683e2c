/*
 * Moves the bobber about a stored home place by a slow rise and fall, a tilt and a dunk. The
 * pivot's visibility is the on-off state: appear and disappear switch it, and update does nothing
 * while it is hidden. The constructor takes the home from where the pivot stands, so the pivot
 * must be in place by then.
 */
import { MathUtils, type Object3D, Vector3 } from 'three';
import type { Component } from '#engine/scene/Component';
import { stopTweens } from '#engine/tween/tweens';
import type { Fields } from '#framework/core/helpers/record';
import { wave } from '#games/fishing/pond/scene/space';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';

const BOB = 26;
const BOB_HZ = 0.55;
const TILT = MathUtils.degToRad(4);
const DUNK_DEPTH = 130;

/** The bobber, which rocks where the line went in. */
export class BobberPresenter {
  private readonly _owner: Component;
  private readonly _pivot: Object3D;
  private readonly _home = new Vector3();
  /**
   * An object of its own, so that a tween can drive k: 0 is afloat, 1 is fully under.
   */
  private readonly _dunk = { k: 0 };
  private _time = 0;

  constructor(owner: Component, pivot: Object3D) {
    this._owner = owner;
    this._pivot = pivot;
    this.rebase();
    this.disappear();
    offerTuning(owner, '__bobber', (changes) => this._tune(changes));
  }

  get isFloating(): boolean {
    return this._pivot.visible;
  }

  appear(): void {
    this._pivot.visible = true;
  }

  disappear(): void {
    this._pivot.visible = false;
    this._time = 0;
    this._endDunk();
  }

  /** Pulls it under for a moment. No match does so; it is there to be tried from the console. */
  dunk(): void {
    if (!this.isFloating) return;
    this._endDunk();
    void this._owner
      .tween(this._dunk)
      .to(0.16, { k: 1 }, 'quadIn')
      .delay(0.12)
      .to(0.45, { k: 0 }, 'backOut')
      .run();
  }

  /** From now on it rocks about the place where it is. */
  rebase(): void {
    this._home.copy(this._pivot.position);
  }

  update(seconds: number): void {
    if (!this.isFloating) return;
    this._time += seconds;
    const { k } = this._dunk;
    // At k = 1 the bobber is 130 below its rocking height, and the tilt, scaled by 1 - k, is gone.
    this._pivot.position.y = this._home.y + BOB * wave(BOB_HZ, this._time) - DUNK_DEPTH * k;
    this._pivot.rotation.z = TILT * wave(0.8 * BOB_HZ, this._time) * (1 - k);
  }

  private _endDunk(): void {
    stopTweens(this._dunk);
    this._dunk.k = 0;
  }

  private _tune(changes: Fields): string {
    // Goes back to the home first: rebase would otherwise take the momentary rocking height for
    // the new home.
    takeNumbers(this._pivot.position.copy(this._home), changes, ['x', 'y', 'z']);
    this.rebase();
    if (changes.dunk) this.dunk();
    return summaryOf(this._home);
  }
}
