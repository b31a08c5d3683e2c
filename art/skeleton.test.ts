/*
 * Plays a small recipe in the Spine runtime and compares the resulting pose with values worked out
 * by hand. `at` builds a new skeleton and animation state for each call, so no moment depends on
 * one checked before.
 */
import { AnimationState, AnimationStateData, Physics, Skeleton } from '@esotericsoftware/spine-core';
import { expect, test } from 'vitest';
import { readSkeleton } from './build/readSkeleton';
import { picture } from './recipes';
import { type SkeletonRecipe, standing } from './skeleton';

const recipe: SkeletonRecipe = {
  parts: {
    pole: standing(10, 100, () => ''),
    red: picture(20, 30, () => ''),
    blue: picture(40, 30, () => ''),
  },
  bones: { pole: { x: 5 }, flag: { parent: 'pole', y: 100, scale: 2 } },
  slots: { pole: { bone: 'pole', shows: 'pole' }, flag: { bone: 'flag', shows: 'cloth', holds: ['red'] } },
  skins: { red: { cloth: 'red' }, blue: { cloth: 'blue' } },
  animations: {
    lower: {
      bones: {
        flag: {
          move: [
            [0, 0, 0, 'steady'],
            [2, 0, -80],
          ],
        },
        pole: {
          turn: [
            [0, 0],
            [2, 90],
          ],
        },
      },
      slots: {
        flag: {
          show: [[1.5, null]],
          fade: [
            [0, 1, 'steady'],
            [1, 0],
          ],
        },
      },
    },
  },
};

function at(seconds: number, skin = 'red') {
  const skeleton = new Skeleton(readSkeleton('test/flag', recipe));
  skeleton.setSkin(skin);
  // Comes after `setSkin`, so that the name "cloth" is looked up in the chosen skin.
  skeleton.setupPose();
  const state = new AnimationState(new AnimationStateData(skeleton.data));
  // It must not loop: the animation lasts 2 seconds, so at 2 a loop would be back at its start.
  state.setAnimation(0, 'lower', false);
  state.update(seconds);
  state.apply(skeleton);
  skeleton.updateWorldTransform(Physics.none);
  return {
    skeleton,
    flag: skeleton.findSlot('flag')!.appliedPose,
    bone: skeleton.findBone('flag')!.appliedPose,
  };
}

test('a recipe plays as written in the runtime that the game uses', () => {
  const start = at(0);
  expect([start.bone.worldX, start.bone.worldY, start.bone.a].map(Math.round)).toEqual([5, 100, 2]);
  expect(start.flag.attachment).toMatchObject({ path: 'test/flag/red', width: 20 });
  expect(at(0, 'blue').flag.attachment).toMatchObject({ path: 'test/flag/blue', width: 40 });
  // "red" is a part itself, so `holds` puts it in the default skin, which the lookup falls back
  // on. The skin "red" knows it only as "cloth".
  expect(start.skeleton.getAttachment('flag', 'red')).not.toBeNull();
  expect(start.skeleton.getBoundsRect()).toMatchObject({ y: 0 });

  expect(at(0.25).flag.color.a).toBeCloseTo(0.75);
  expect(at(1.6).flag.attachment).toBeNull();
  // The move takes the flag from 100 down to 20 above the pole's bone. The pole's turn by 90
  // degrees makes that (-20, 0), and its own x of 5 gives (-15, 0).
  const end = at(2).bone;
  expect(end.worldX).toBeCloseTo(-15);
  expect(end.worldY).toBeCloseTo(0);
});

test('a part that does not exist is named', () => {
  const wrong = { ...recipe, slots: { pole: { shows: 'poel' } } };
  expect(() => readSkeleton('test/flag', wrong)).toThrow('test/flag has no part "poel"');
});
