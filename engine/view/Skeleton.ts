import {
  AnimationState,
  AnimationStateData,
  Physics,
  type SkeletonData,
  Skeleton as SpineSkeleton,
  type TrackEntry,
} from '@esotericsoftware/spine-core';
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import { Game } from '#engine/scene/Game';
import type { Point } from '#engine/scene/geometry';
import { guarded } from '#engine/scene/loop';
import { Change } from '#engine/scene/Node';
import { PoseOverrides } from './PoseOverrides';
import { viewWith } from './View';

export const skeletonValues = {
  /** The resource path of what it shows; empty for nothing. */
  path: '',
  /** The animation that plays as soon as the skeleton is there. */
  animation: '',
  loop: true,
  skin: '',
  timeScale: 1,
  paused: false,
  color: '#ffffff',
};

/**
 * An animated figure. Its node's listeners hear "animation-complete" with the name at the end of each round.
 * A name that the figure lacks changes nothing.
 */
export class Skeleton extends viewWith(skeletonValues) {
  /** The runtime's own objects, for what has no method here. */
  skeleton: SpineSkeleton | null = null;
  state: AnimationState | null = null;
  readonly #overrides = new PoseOverrides();
  #wanted = '';
  #arrival = Promise.resolve();

  /** After the tweens, before other components look at the bones. */
  override get executionOrder(): number {
    return -1000;
  }

  override onLoad(): void {
    void this.load(this.path);
  }

  /** Shows another figure. Settles when it is there, however long that takes. */
  load(path: string): Promise<void> {
    if (path !== this.#wanted) {
      this.#wanted = path;
      this.path = path;
      this.#arrival = this.#fetch(path);
    } else if (path && !this.skeleton) void Game.running.assets.skeleton(path)?.ask();
    return this.#arrival;
  }

  /** The same for what can't wait: whether it is there after two seconds at most. One that is late still shows. */
  async loadInTime(path: string): Promise<boolean> {
    const arrival = this.load(path);
    const supply = Game.running.assets.skeleton(path);
    await supply?.inTime();
    if (supply?.value) await arrival;
    return this.isValid && this.path === path && this.skeleton !== null;
  }

  /** Starts an animation so many seconds into it; false when there is none of that name. */
  play(name: string, loop = true, startAt = 0): boolean {
    this.animation = name;
    this.loop = loop;
    if (!this.hasAnimation(name)) return false;
    const track = this.state?.setAnimation(0, name, loop);
    if (track) track.trackTime = Math.max(0, startAt);
    this.#pose(0);
    return true;
  }

  /** Has an animation follow the current one. */
  queue(name: string, loop = true): void {
    if (this.hasAnimation(name)) this.state?.addAnimation(0, name, loop);
  }

  /** Stops and stands as the figure was made, without held bones, held parts and pictures. */
  clear(): void {
    this.animation = '';
    this.#overrides.clear();
    this.state?.clearTracks();
    this.skeleton?.setupPose();
    this.#pose(0);
  }

  get animations(): string[] {
    return this.skeleton?.data.animations.map((animation) => animation.name) ?? [];
  }

  get skins(): string[] {
    return this.skeleton?.data.skins.map((skin) => skin.name) ?? [];
  }

  hasAnimation(name: string): boolean {
    return this.animations.includes(name);
  }

  /** The first of these animations that the figure has, else its own first; empty if it has none. */
  animationOrFirst(...names: string[]): string {
    return names.find((name) => this.hasAnimation(name)) ?? this.animations[0] ?? '';
  }

  /** Seconds of one round; 0 when there is none of that name. */
  durationOf(name: string): number {
    return this.skeleton?.data.findAnimation(name)?.duration ?? 0;
  }

  /** Where a bone is now in the node's own space, and how large what hangs on it is. */
  boneAt(name: string): (Point & { scale: number }) | null {
    const pose = this.skeleton?.findBone(name)?.appliedPose;
    return pose ? { x: pose.worldX, y: pose.worldY, scale: pose.getWorldScaleX() } : null;
  }

  /** Puts a part into a slot, or nothing. */
  setPart(slot: string, part: string | null): void {
    if (!this.skeleton?.findSlot(slot) || (part && !this.skeleton.getAttachment(slot, part))) return;
    this.skeleton.setAttachment(slot, part);
    this.#pose(0);
  }

  /** Keeps a bone at a point of the node's own space, whatever the animation says. */
  holdBone(name: string, at: Point): void {
    this.#overrides.bones.set(name, at);
    this.#pose(0);
  }

  /** Keeps a part of any skin in a slot, or nothing, whatever the animation says. False if there is no such part. */
  holdPart(slot: string, part: string | null): boolean {
    if (!this.skeleton || !this.#overrides.holdPart(this.skeleton, slot, part)) return false;
    this.#pose(0);
    return true;
  }

  /** Shows a picture in place of a slot's parts, as large as they are; null brings their own back. */
  setSlotPicture(slot: string, picture: SpriteFrame | null): void {
    this.#overrides.setPicture(slot, picture);
    this.#pose(0);
  }

  /** The name of the part that a slot shows now; null if it is empty. */
  partIn(slot: string): string | null {
    return this.skeleton?.findSlot(slot)?.pose.attachment?.name ?? null;
  }

  override lateUpdate(seconds: number): void {
    if (!this.paused && this.state?.tracks.some(isMoving)) this.#pose(seconds * this.timeScale);
  }

  /** Goes on by so much time, also while paused. */
  advance(seconds: number): void {
    this.#pose(seconds);
  }

  protected override changed(name: string): void {
    super.changed(name);
    if (name === 'path' && this.node?.activeInHierarchy) void this.load(this.path);
    if (name === 'skin') this.#dress();
  }

  async #fetch(path: string): Promise<void> {
    const supply = path ? Game.running.assets.skeleton(path) : null;
    const show = (data: SkeletonData | null) => {
      if (this.isValid && this.#wanted === path) this.#show(data);
    };
    await supply?.inTime();
    // What it showed before doesn't stay any longer.
    show(supply?.value ?? null);
    if (supply && !supply.value) show(await supply.arrival);
  }

  #show(data: SkeletonData | null): void {
    this.skeleton = data && new SpineSkeleton(data);
    this.state = data && new AnimationState(new AnimationStateData(data));
    this.state?.addListener({
      // An error that went through the runtime would keep it from ever telling of an end again.
      complete: (track) =>
        guarded(
          () => this.node.emit('animation-complete', track.animation?.name ?? ''),
          () => `A listener of "animation-complete" on "${this.node.name}"`,
        ),
    });
    this.#dress();
    if (this.animation) this.play(this.animation, this.loop);
    this.#pose(0);
  }

  #dress(): void {
    if (!this.skeleton) return;
    this.skeleton.setSkin(this.skin ? this.skeleton.data.findSkin(this.skin) : null);
    this.skeleton.setupPoseSlots();
    this.#pose(0);
  }

  #pose(seconds: number): void {
    if (this.skeleton && this.state) {
      this.#overrides.lift();
      this.state.update(seconds);
      this.state.apply(this.skeleton);
      this.#overrides.apply(this.skeleton);
      this.skeleton.update(seconds);
      this.skeleton.updateWorldTransform(Physics.update);
    }
    this.node?.markChanged(Change.View);
  }
}

/** An animation that has played to its end and has none after it needs no more frames. */
function isMoving(track: TrackEntry | null): boolean {
  return !!track && (track.loop || !!track.next || !track.isComplete());
}
