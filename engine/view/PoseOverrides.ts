import {
  type Attachment,
  type Skeleton as Figure,
  Physics,
  RegionAttachment,
  type Slot,
  TextureRegion,
  Vector2,
} from '@esotericsoftware/spine-core';
import { SheetTexture } from '#engine/assets/SkeletonAsset';
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Point } from '#engine/scene/geometry';

/** A slot's picture, with a copy of each part that has shown it: the parts themselves belong to all such figures. */
interface SlotPicture {
  picture: SpriteFrame;
  copies: Map<RegionAttachment, RegionAttachment>;
}

/** What the game has decided of a skeleton's pose. It is laid over the animation anew in each frame. */
export class PoseOverrides {
  /** Points in the figure's space, by bone name. */
  readonly bones = new Map<string, Point>();
  readonly #parts = new Map<Slot, Attachment | null>();
  readonly #pictures = new Map<string, SlotPicture>();
  /** The slots that show a copy now. */
  readonly #swaps: { slot: Slot; own: Attachment; copy: Attachment }[] = [];

  holdPart(figure: Figure, slotName: string, name: string | null): boolean {
    const slot = figure.findSlot(slotName);
    if (!slot) return false;
    const skins = [figure.skin, figure.data.defaultSkin, ...figure.data.skins];
    const part =
      name === null ? null : skins.map((skin) => skin?.getAttachment(slot.data.index, name)).find(Boolean);
    if (part !== undefined) this.#parts.set(slot, part);
    return part !== undefined;
  }

  setPicture(slot: string, picture: SpriteFrame | null): void {
    if (picture) this.#pictures.set(slot, { picture, copies: new Map() });
    else this.#pictures.delete(slot);
  }

  clear(): void {
    this.bones.clear();
    this.#parts.clear();
    this.#pictures.clear();
  }

  /** Gives the slots their own parts back, before the animation looks at them. */
  lift(): void {
    for (const { slot, own, copy } of this.#swaps.splice(0)) {
      if (slot.pose.attachment === copy) slot.pose.attachment = own;
    }
  }

  apply(figure: Figure): void {
    for (const [slot, part] of this.#parts) slot.pose.setAttachment(part);
    for (const [name, picture] of this.#pictures) this.#swap(figure.findSlot(name), picture);
    for (const [name, at] of this.bones) moveBone(figure, name, at);
  }

  #swap(slot: Slot | null, { picture, copies }: SlotPicture): void {
    const own = slot?.pose.attachment;
    if (!slot || !(own instanceof RegionAttachment)) return;
    const copy = copies.get(own) ?? withPicture(own, picture);
    copies.set(own, copy);
    slot.pose.attachment = copy;
    this.#swaps.push({ slot, own, copy });
  }
}

function moveBone(figure: Figure, name: string, { x, y }: Point): void {
  const bone = figure.findBone(name);
  if (!bone?.parent) return;
  // Its parent has just been moved, by the animation or as a held bone itself.
  figure.updateWorldTransform(Physics.pose);
  const local = bone.parent.appliedPose.worldToLocal(new Vector2(x, y));
  // A parent that is scaled to nothing has no space of its own.
  if (Number.isFinite(local.x + local.y)) bone.pose.setPosition(local.x, local.y);
}

function withPicture(part: RegionAttachment, { pixels, rect }: SpriteFrame): RegionAttachment {
  const copy = part.copy() as RegionAttachment;
  const region = Object.assign(new TextureRegion(), {
    texture: new SheetTexture(pixels),
    u: rect.x / pixels.width,
    v: rect.y / pixels.height,
    u2: (rect.x + rect.w) / pixels.width,
    v2: (rect.y + rect.h) / pixels.height,
    width: rect.w,
    height: rect.h,
    originalWidth: rect.w,
    originalHeight: rect.h,
  });
  copy.sequence.regions.fill(region);
  copy.updateSequence();
  return copy;
}
