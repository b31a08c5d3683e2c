/*
 * Turns the pose a Spine skeleton stands in now into shapes, at most one for each slot.
 * figureShapes walks the applied draw order and hands the slots to partShape, which lets the
 * attachment compute its corners and multiplies the colours into one tint. The pose is only read
 * here, so the bones' world transforms must be up to date before the call.
 */
import {
  BlendMode,
  Color,
  type Skeleton as Figure,
  MeshAttachment,
  RegionAttachment,
  type Slot,
} from '@esotericsoftware/spine-core';
import { SheetTexture } from '#engine/assets/SkeletonAsset';
import type { Skeleton } from '#engine/view/Skeleton';
import type { Shape } from './Shape';
import { sheetOf } from './textures';

const QUAD = [0, 1, 2, 0, 2, 3];

const blends = {
  [BlendMode.Normal]: undefined,
  [BlendMode.Additive]: 'add',
  [BlendMode.Multiply]: 'multiply',
  [BlendMode.Screen]: 'screen',
} as const;

/** The parts of a skeleton as they stand now, the rearmost first. */
export function figureShapes({ skeleton, color }: Skeleton): Shape[] {
  if (!skeleton) return [];
  const tint = Color.fromString(color);
  const slots = skeleton.drawOrder.appliedPose.filter((slot) => slot.bone.active);
  return slots.flatMap((slot) => partShape(skeleton, slot, tint) ?? []);
}

function partShape(figure: Figure, slot: Slot, tint: Color): Shape | null {
  const { attachment, color } = slot.appliedPose;
  // Other attachments, such as clipping areas and bounding boxes, have no picture; figureShapes
  // drops the null.
  if (!(attachment instanceof RegionAttachment || attachment instanceof MeshAttachment)) return null;
  const { sequence } = attachment;
  const index = sequence.resolveIndex(slot.appliedPose);
  const sheet = sequence.regions[index]?.texture;
  if (!(sheet instanceof SheetTexture)) return null;
  const uvs = sequence.getUVs(index);
  // Both arrays hold two numbers for each corner, so the uvs give the size.
  const positions = new Float32Array(uvs.length);
  if (attachment instanceof RegionAttachment)
    attachment.computeWorldVertices(slot, attachment.getOffsets(slot.appliedPose), positions, 0, 2);
  else attachment.computeWorldVertices(figure, slot, 0, positions.length, positions, 0, 2);
  const colors = [tint, figure.color, color, attachment.color];
  const channel = (name: 'r' | 'g' | 'b' | 'a') => colors.reduce((product, each) => product * each[name], 1);
  const byte = (name: 'r' | 'g' | 'b') => Math.round(channel(name) * 255);
  return {
    texture: sheetOf(sheet.pixels).texture,
    form: { positions, uvs, indices: attachment instanceof MeshAttachment ? attachment.triangles : QUAD },
    tint: { bgr: (byte('b') << 16) | (byte('g') << 8) | byte('r'), opacity: channel('a') },
    blend: blends[slot.data.blendMode],
  };
}
