/*
 * Gives a sprite's frame as one shape over its node's box, or none without a frame. A grey sprite
 * swaps the frame for its grey copy first. A mask to cut with then takes precedence over slices,
 * and a plain rectangle is the last choice.
 */
import type { SpriteFrame } from '#engine/assets/SpriteFrame';
import type { Rect } from '#engine/scene/geometry';
import type { Sprite } from '#engine/view/Sprite';
import { cutPicture } from './cutPicture';
import type { Easel } from './Easel';
import type { Mesh, Shape } from './Shape';
import { greyOf, sheetOf, textureOf } from './textures';
import { tintOf } from './tint';

/** A picture, stretched to its node's box. */
export function pictureShapes(sprite: Sprite, easel: Easel): Shape[] {
  const { frame, grey, color, node } = sprite;
  if (!frame) return [];
  if (grey) easel.watch(frame.pixels);
  const shown = grey ? greyOf(frame) : frame;
  const tint = tintOf(color);
  // Cutting ignores the slices: the frame is stretched as a whole.
  if (easel.cut) return [{ ...cutPicture(shown, node, easel.cut, easel), tint }];
  if (shown.slice)
    return [{ texture: sheetOf(shown.pixels).texture, form: nineSlices(shown, node.box), tint }];
  return [{ texture: textureOf(shown), form: node.box, tint }];
}

/** Nine parts: the corners keep their size, the rest is stretched between them. */
function nineSlices({ pixels, rect, width, height, slice = [0, 0, 0, 0] }: SpriteFrame, box: Rect): Mesh {
  const [left, top, right, bottom] = slice;
  // In a box that is too small for them, the corners shrink.
  const scale = Math.min(1, box.width / (left + right || 1), box.height / (top + bottom || 1));
  // Slices of 20 and 20 in a box 20 wide give scale 0.5 and offsets 0, 10, 10, 20, so the middle
  // column has no width.
  const xs = [0, left * scale, box.width - right * scale, box.width].map((x) => box.x + x);
  const ys = [0, top * scale, box.height - bottom * scale, box.height].map((y) => box.y + box.height - y);
  // Slices are measured in the frame's width, which can differ from rect.w, so they become a share
  // of it first.
  const us = [0, left, width - right, width].map((x) => (rect.x + (x / width) * rect.w) / pixels.width);
  const vs = [0, top, height - bottom, height].map((y) => (rect.y + (y / height) * rect.h) / pixels.height);
  const mesh = { positions: [] as number[], uvs: [] as number[], indices: [] as number[] };
  for (const [row, y] of ys.entries()) {
    for (const [column, x] of xs.entries()) {
      mesh.positions.push(x, y);
      mesh.uvs.push(us[column] as number, vs[row] as number);
      // Points are numbered in rows of four, so at + 4 lies right below; the last row and column
      // start no part.
      const at = row * 4 + column;
      if (row < 3 && column < 3) mesh.indices.push(at, at + 1, at + 5, at, at + 5, at + 4);
    }
  }
  return mesh;
}
