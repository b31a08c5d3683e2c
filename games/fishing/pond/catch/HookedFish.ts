/*
 * Keeps one fish model ready and shows it at the hook for six seconds. syncHookedFishCategory
 * loads and swaps the model; show turns the pivot, starts the clip and dims the school; lateUpdate
 * then ties the pivot to the hook each frame until _hide ends it. Loading and showing are
 * independent: a fish shown before its model has come gets its clip as soon as the swap is done.
 */
import type { Object3D } from 'three';
import { Component } from '#engine/scene/Component';
import { latest } from '#framework/core/helpers/latest';
import { Clips } from '#games/fishing/pond/scene/Clips';
import { Delay } from '#games/fishing/pond/scene/Delay';
import { fishModelName, loadModel } from '#games/fishing/pond/scene/loadModel';
import { discard, dress } from '#games/fishing/pond/scene/materials';
import type { PondStage } from '#games/fishing/pond/scene/PondStage';
import { SCENE_LAYER } from '#games/fishing/pond/scene/sceneLayers';
import { setTurn } from '#games/fishing/pond/scene/space';
import { offerTuning, summaryOf, takeNumbers } from '#games/fishing/pond/scene/tuning';
import type { FishSchool } from '#games/fishing/pond/school/FishSchool';

export const HOOK_BONE = 'line_13';
/** The fish's place from the hook, its turn in degrees, and the greatest height at which it is still in sight. */
const FISH_HANG_TUNING = { x: 10, y: -80, z: 180, ex: 90, ey: 0, ez: 180, maxY: 1600 };
const SPIN = Math.PI / 2;
/**
 * The hooked clip in fish.art.ts has this 375 and the x, y and z above built in, so a change here
 * needs one there.
 */
const SCALE = 375;
const CLIP_SPEED = 3;
const SHOW_SECONDS = 6;

/** The fish that hangs from the line after a catch. It stays for its whole time, whatever the match does meanwhile. */
export class HookedFish extends Component {
  stage!: PondStage;
  school!: FishSchool;
  onHidden?: () => void;
  private readonly _hang = { ...FISH_HANG_TUNING };
  private readonly _hold = new Delay(this);
  private readonly _loads = latest();
  private _socket: Object3D | undefined;
  private _model: Object3D | null = null;
  private _modelName = '';
  private _clips: Clips | null = null;

  /** After the rod has moved. */
  override get executionOrder(): number {
    return 1;
  }

  override onLoad(): void {
    offerTuning(this, '__fishHang', (changes) => {
      takeNumbers(this._hang, changes);
      if (changes.show || this.isShown) this.show();
      return summaryOf(this._hang);
    });
  }

  /** Changes to a category's model; true if it did. Until it has come the old one stays. */
  async syncHookedFishCategory(category: number): Promise<boolean> {
    // Taken before the name is checked, so that asking for the present fish also voids a load
    // under way: with A in place, a request for B and then for A leaves A.
    const isLatest = this._loads();
    const name = fishModelName(category);
    if (name === this._modelName) return false;
    const model = await loadModel(name);
    if (!this.isValid || !isLatest()) return false;
    if (this._model) discard(this._model);
    this._model = this.stage.add(
      'FishingFish3D',
      dress(model, SCENE_LAYER.hookedFish, { outline: 2.5 }),
      this.stage.fishPivot,
    );
    this._modelName = name;
    model.scale.setScalar(SCALE);
    this._clips = new Clips(model);
    if (this.isShown) this._wriggle();
    return true;
  }

  get isShown(): boolean {
    return this.stage.fishPivot.visible;
  }

  show(): void {
    const { fishPivot, rod } = this.stage;
    // With no hook bone, lateUpdate leaves the pivot where it is.
    this._socket = rod?.getObjectByName(HOOK_BONE);
    if (rod && !this._socket) console.warn('[FishAnim] 竿骨架里找不到钩骨，鱼将退回固定落点', HOOK_BONE);
    fishPivot.visible = true;
    const { ex, ey, ez } = this._hang;
    setTurn(fishPivot.quaternion, ex, ey, ez);
    // A quarter turn about the pivot's own z axis, on top of the turn just set.
    fishPivot.rotateZ(SPIN);
    this._wriggle();
    this.school.setDimmed(true);
    this._hold.start(SHOW_SECONDS, () => this._hide());
  }

  override lateUpdate(seconds: number): void {
    if (!this.isShown) return;
    this._clips?.advance(seconds);
    // The hook's world position is written straight into the pivot's local one, which fits only
    // while the pivot's parents have no transform of their own. A hook at height 1700 gives 1620,
    // which is cut to 1600.
    const place = this._socket?.getWorldPosition(this.stage.fishPivot.position).add(this._hang);
    place?.setY(Math.min(place.y, this._hang.maxY));
  }

  private _wriggle(): void {
    if (!this._clips) return;
    const clip = this._clips.find(['fish_hooked', 'hooked']);
    if (clip) this._clips.play(clip, true, CLIP_SPEED);
    else console.warn('[World3DPresenter] 找不到鱼动画片段', this._clips.names);
  }

  private _hide(): void {
    this.school.setDimmed(false);
    this._clips?.stop();
    this.stage.fishPivot.visible = false;
    // Called last, when the fish is hidden and the school no longer dimmed.
    this.onHidden?.();
  }
}
