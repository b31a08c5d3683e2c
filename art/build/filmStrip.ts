import { mkdir, writeFile } from 'node:fs/promises';
import {
  AnimationState,
  AnimationStateData,
  Physics,
  RegionAttachment,
  Skeleton,
} from '@esotericsoftware/spine-core';
import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import type { Shapes } from '#art/recipes';
import { at, box, faded } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { collectArt } from './collectArt';
import { readSkeleton } from './readSkeleton';

const FRAMES = 12;
const CELL = 170;

/** The skeleton as it stands, drawn around its origin. */
function pose(skeleton: Skeleton, recipe: SkeletonRecipe): Shapes {
  return skeleton.slots
    .map((slot) => {
      const { attachment, color } = slot.appliedPose;
      const part =
        attachment instanceof RegionAttachment && recipe.parts[attachment.path!.split('/').at(-1)!];
      if (!part || color.a === 0) return '';
      const { a, b, c, d, worldX, worldY } = slot.bone.appliedPose;
      const { x = 0, y = 0 } = part;
      const matrix = [a, -c, -b, d, a * x + b * y + worldX, -(c * x + d * y + worldY)].map((value) =>
        value.toFixed(4),
      );
      return faded(color.a, `<g transform="matrix(${matrix.join(' ')})">${part.draw()}</g>`);
    })
    .join('');
}

/**
 * Draws the skeletons of a game whose path contains `filter`: a row of pictures for each animation, over
 * its first `seconds`. Gives the file's name.
 */
export async function filmStrip(game: string, filter = '', seconds = 2): Promise<string> {
  const rows: Shapes[] = [];
  for (const [path, recipe] of Object.entries(collectArt(game).skeletons)) {
    if (!path.includes(filter)) continue;
    const data = readSkeleton(path, recipe);
    for (const { name, duration } of data.animations) {
      const skeleton = new Skeleton(data);
      const state = new AnimationState(new AnimationStateData(data));
      state.setAnimation(0, name, false);
      const step = Math.min(seconds, duration) / (FRAMES - 1);
      const area = { left: -50, bottom: -50, right: 50, top: 50 };
      const poses = Array.from({ length: FRAMES }, () => {
        state.apply(skeleton);
        skeleton.updateWorldTransform(Physics.none);
        state.update(step);
        const { x, y, width, height } = skeleton.getBoundsRect();
        area.left = Math.min(area.left, x);
        area.right = Math.max(area.right, x + width);
        area.bottom = Math.min(area.bottom, y);
        area.top = Math.max(area.top, y + height);
        return pose(skeleton, recipe);
      });
      const scale = (CELL - 10) / Math.max(area.right - area.left, area.top - area.bottom);
      const frames = poses.map((drawn, i) => {
        const [x, y] = [(i + 0.5) * CELL, (rows.length + 0.5) * CELL];
        const middle = at(-(area.left + area.right) / 2, (area.bottom + area.top) / 2, drawn);
        return box(x, y, CELL - 4, CELL - 4, 8, i % 2 ? '#d9efb8' : '#cfe8aa') + at(x, y, middle, scale);
      });
      const label = `<text x="8" y="${rows.length * CELL + 16}" font-size="12" fill="#5b3a29">${path.split('/').at(-1)} ${name}, ${duration.toFixed(1)} s</text>`;
      rows.push(frames.join('') + label);
    }
  }
  const size = { width: FRAMES * CELL, height: rows.length * CELL };
  const page = svg(size.width, size.height, { x: 0, y: 0, ...size }, rows.join(''));
  const image = await renderAsync(page, {
    background: '#fffaf0',
    font: { defaultFontFamily: 'DejaVu Sans' },
  });
  await mkdir('.screens', { recursive: true });
  const file = `.screens/film-${[game, ...filter.split('/')].filter(Boolean).join('-')}.png`;
  await writeFile(file, image.asPng());
  return file;
}
