/*
 * Turns the match's state into movement: gestures go to play, model changes to _onModelUpdated,
 * and both set the rod's motion along with bobber, splash and fish. rod.motion is the shared
 * state: it tells whether a cast is in progress, and keeps gestures other than a cast off a rod
 * that has landed a fish. A cast can be started by a gesture and by a phase change, so each path
 * must bear the other having come first. lateUpdate then moves the parts each frame.
 */
import { type Object3D, Vector3, Vector4 } from 'three';
import { Component } from '#engine/scene/Component';
import {
  FISHING_EVENT,
  FISHING_GESTURE_EVENT,
  FISHING_PULL_TIP_EVENT,
  type FishingModel,
} from '#games/fishing/core/FishingModel';
import { FishingPhase, isMatchPlaying } from '#games/fishing/core/FishingPhase';
import type { FishingGestureEvent } from '#games/fishing/core/FishingTypes';
import { BobberPresenter } from './catch/BobberPresenter';
import { CastWaterFxPresenter } from './catch/CastWaterFxPresenter';
import { HOOK_BONE, type HookedFish } from './catch/HookedFish';
import { CameraMoves } from './rod/CameraMoves';
import { RodMotions } from './rod/RodMotions';
import { type RodStance, STANCE_SECONDS } from './rod/RodPose';
import { Delay } from './scene/Delay';
import { CAST_SPOT, type PondStage } from './scene/PondStage';
import type { WaterSurfacePresenter } from './water/WaterSurfacePresenter';

const { Cast, WaitBite, Reel, FishResult } = FishingPhase;

const BOBBER_DELAY = 0.9;
/** Beside the splash of a catch. */
const SMALL_SPLASH = 0.6;
const REMOTE_CAST: FishingGestureEvent = { kind: 'cast_start', local: false };

const stanceIn = (phase: FishingPhase): RodStance =>
  isMatchPlaying(phase) && phase !== Cast ? 'action' : 'ready';

/** Makes rod, camera, bobber, splash and fish follow the match, in the same way for players and spectators. */
export class World3DPresenter extends Component {
  model!: FishingModel;
  stage!: PondStage;
  fish!: HookedFish;
  water!: WaterSurfacePresenter;
  rod!: RodMotions;
  private _camera!: CameraMoves;
  private _bobber!: BobberPresenter;
  private _splash!: CastWaterFxPresenter;
  private _hook: Object3D | undefined;
  private readonly _hookPlace = new Vector3();
  private readonly _tipPlace = new Vector3();
  private readonly _stirred = new Vector4();
  private readonly _windUp = new Delay(this);
  private readonly _bobberDelay = new Delay(this);
  private _lastPhase = FishingPhase.Idle;
  private _fishCatchAnimPlayed = false;

  override onLoad(): void {
    const { model, stage } = this;
    this.rod = new RodMotions(this, stage.rod);
    this._camera = new CameraMoves(this, stage.camera);
    this._bobber = new BobberPresenter(this, stage.bobberPivot);
    this._splash = new CastWaterFxPresenter(this, stage.splashPivot);
    this._hook = stage.rod?.getObjectByName(HOOK_BONE);
    this.listen(model, FISHING_GESTURE_EVENT, this.play);
    this.listen(model, FISHING_EVENT, this._onModelUpdated);
    this.listen(model, FISHING_PULL_TIP_EVENT, (visible) => this._camera.setRolling(visible));

    // The match doesn't wait for the stage to load, so this may start in the middle of it: the
    // present phase is taken up here, even a catch that has already happened.
    this._lastPhase = model.phase;
    this.rod.play('idle');
    this.rod.pose.setStance(stanceIn(model.phase), false);
    if (model.phase === Reel) {
      this.rod.play('reel');
      this._tryPlayFishCatchAnim();
    } else if (model.castAnimating) this.play(REMOTE_CAST);
    if (model.phase === WaitBite) this._bobber.appear();
  }

  play({ kind }: FishingGestureEvent): void {
    // A cast is let through even after a landed fish. Other gestures are not, as they would
    // replace that motion.
    if (kind === 'cast_start') this._cast();
    else if (this.rod.motion === 'landed') return;
    else if (kind === 'reel_press') this.rod.play('hold');
    else {
      this._splash.play(SMALL_SPLASH);
      this.rod.play(this.model.phase === Reel ? 'reel' : 'idle');
    }
  }

  /** After the tweens, which move the rod's pose and the camera. */
  override lateUpdate(seconds: number): void {
    this.rod.update(seconds);
    this._camera.update(seconds);
    this._bobber.update(seconds);
    this._splash.update(seconds);
    // Last, since it reads the hook's place, the splash's reach and the bobber's visibility as
    // this frame has left them.
    this._stirWater(seconds);
  }

  private _cast(): void {
    // A gesture and the entry to WaitBite both come here; while a cast is in progress, the second
    // is dropped.
    if (this.rod.motion === 'cast') return;
    this.rod.play('cast');
    this._hideBobber();
    this._splash.stop();
    if (this.rod.pose.setStance('action')) this._windUp.start(STANCE_SECONDS, () => this._playCastSwing());
    else this._playCastSwing();
  }

  private _playCastSwing(): void {
    // Another motion may have taken over during the wind-up, for instance on entry to Reel.
    if (this.rod.motion !== 'cast') return;
    this._camera.punch();
    this.rod.swing(() => {
      this.rod.pose.setStance(stanceIn(this.model.phase));
      this.rod.play('idle');
      this._bobberDelay.start(BOBBER_DELAY, () => this._appearBobberAfterCast());
    });
  }

  private _appearBobberAfterCast(): void {
    if (this.model.phase !== WaitBite) return;
    this._bobber.appear();
    this._splash.play(SMALL_SPLASH);
  }

  private _hideBobber(): void {
    // Without this, a bobber still waiting for its delay could come up after it was hidden.
    this._bobberDelay.cancel();
    this._bobber.disappear();
  }

  private _onModelUpdated(): void {
    const { phase } = this.model;
    const before = this._lastPhase;
    this._lastPhase = phase;
    if (phase !== before) this._enter(phase, before);
    // Must follow _enter, which clears the flag on entry to Reel. It also runs on updates within
    // the phase, so the catch is seen when hp falls to 0 with no change of phase.
    if (phase === Reel) this._tryPlayFishCatchAnim();
  }

  private _enter(phase: FishingPhase, before: FishingPhase): void {
    if (phase === WaitBite) {
      // The swing may be over or never have been seen; then it is played again, so that a bobber follows.
      this._cast();
      return;
    }
    // A swing under way keeps its action stance when the phase becomes Cast, which would otherwise
    // call for ready.
    if (phase !== Cast || this.rod.motion !== 'cast') this.rod.pose.setStance(stanceIn(phase));
    if (phase !== Reel) this._splash.stop();
    // From a phase other than Reel, the entry to Cast leaves rod and bobber alone, so a swing that
    // a gesture has begun is not cut off.
    if (phase === Cast && before !== Reel) return;

    this._hideBobber();
    if (phase === Reel) {
      this._fishCatchAnimPlayed = false;
      this.rod.play('reel');
    } else this.rod.play(phase === FishResult ? 'landed' : 'idle');
  }

  private _tryPlayFishCatchAnim(): void {
    if (this.model.hp !== 0 || this._fishCatchAnimPlayed) return;
    this._fishCatchAnimPlayed = true;
    this._splash.play();
    this.rod.play('landed');
    this.fish.show();
  }

  /** Rings spread where the line is in the water, and widest around a splash. A hooked fish fights hardest when held. */
  private _stirWater(seconds: number): void {
    const { motion } = this.rod;
    const fight = { hold: 1, reel: 0.6 }[motion as string] ?? 0;
    const place = this._hookPlace.set(CAST_SPOT.x, 0, CAST_SPOT.z);
    if (fight && this._hook) this._whereLineEnters(this._hook, place);
    // The widest wins: half a second into a small splash its reach is 0.6 * 620 = 372, more than
    // the bobber's 270 but less than the 380 of a fight.
    const reach = Math.max(this._splash.reach, fight ? 380 : 0, this._bobber.isFloating ? 270 : 0);
    // At 60 frames a second this goes 14 / 60, about 0.23, of the way to the target. A frame
    // longer than 1/14 of a second is held at 1, or it would overshoot.
    this.water.stir.lerp(this._stirred.set(place.x, place.z, reach, fight), Math.min(1, 14 * seconds));
  }

  /** A taut line is straight, from its first bone at the rod's tip to the hook. */
  private _whereLineEnters(hook: Object3D, place: Vector3): void {
    const { water } = this.stage;
    hook.getWorldPosition(place);
    const tip = hook.parent!.getWorldPosition(this._tipPlace);
    const depth = water.yAt(place.x, place.z) - place.y;
    const height = tip.y - water.yAt(tip.x, tip.z);
    // With the hook 30 below the water and the tip 270 above it, the line enters 30 / 300, or a
    // tenth, of the way from hook to tip. If the hook is not under water or the tip not above it,
    // the hook's own place stays.
    if (depth > 0 && height > 0) place.lerp(tip, depth / (depth + height));
  }
}
