/*
 * Checks what a game lays over a running animation (held bones, held parts, slot pictures) and how
 * an animation is chosen and started. The figures come from one small skeleton in memory, whose
 * `flip` lasts 2 s and changes the food's part at 1 s. The tests play up to or past those moments
 * and read the pose back.
 */
import type { RegionAttachment } from '@esotericsoftware/spine-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { readSkeleton } from '#engine/assets/SkeletonAsset';
import { Pixels, SpriteFrame } from '#engine/assets/SpriteFrame';
import { Supply } from '#engine/assets/Supply';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Skeleton } from './Skeleton';

const sheet = new Pixels(64, 64);
/**
 * The parts share one atlas region, so their width is what tells them apart.
 */
const part = (width: number) => ({ path: 'plain', width, height: 60 });

/** A pan that turns, with food that slides along it and changes halfway. */
const pan = JSON.stringify({
  skeleton: { spine: '4.2' },
  bones: [
    { name: 'root', scaleX: 2 },
    { name: 'food', parent: 'root', x: 10 },
  ],
  slots: [{ name: 'food', bone: 'food', attachment: 'raw' }],
  skins: [
    { name: 'default', attachments: { food: { raw: part(80), done: part(40) } } },
    { name: 'feast', attachments: { food: { cake: part(20) } } },
  ],
  animations: {
    flip: {
      bones: {
        root: { rotate: [{ value: 0 }, { time: 2, value: 90 }] },
        food: { translate: [{ x: 0 }, { time: 2, x: 50 }] },
      },
      slots: { food: { attachment: [{ time: 1, name: 'done' }] } },
    },
    rest: {},
  },
});

let game: TestGame;
// Figures of one test get the same data object, so a change made to a shared part would show in
// the other figure too.
beforeEach(() => {
  game = new TestGame();
  const data = readSkeleton(pan, 'sheet.png\nsize:64,64\nplain\nbounds:0,0,64,64\n', () => sheet);
  const supply = new Supply(async () => data);
  game.assets.skeleton = () => supply;
});
afterEach(() => game.dispose());

async function figure(): Promise<Skeleton> {
  const skeleton = game.root
    .addChild(new Node('Pan'))
    .addComponent(Skeleton, { animation: 'flip', loop: false });
  await skeleton.load('pan');
  return skeleton;
}

/** Which pixels the food is drawn from, where in them, and how wide. */
function food({ skeleton }: Skeleton) {
  const { sequence, width } = skeleton!.findSlot('food')!.appliedPose.attachment as RegionAttachment;
  return { pixels: sequence.regions[0]!.texture.pixels, left: sequence.getUVs(0)[0], width };
}

test('a held bone stays at its point while it and its parent are animated, until the figure is cleared', async () => {
  const skeleton = await figure();
  skeleton.holdBone('food', { x: -30, y: 70 });
  // By now root has turned by about 31.5 degrees and food has slid by 17.5, so the held point has
  // to be converted into the parent's space anew.
  await game.play(0.7);
  expect(skeleton.boneAt('food')).toMatchObject({ x: expect.closeTo(-30), y: expect.closeTo(70) });
  skeleton.clear();
  // Back in the setup pose: food's x of 10, doubled by root's scaleX.
  expect(skeleton.boneAt('food')).toMatchObject({ x: expect.closeTo(20), y: expect.closeTo(0) });
});

test('a picture takes the size of each part that its slot shows, in this figure only', async () => {
  const [skeleton, other] = [await figure(), await figure()];
  const pixels = new Pixels(512, 512);
  skeleton.setSlotPicture(
    'food',
    new SpriteFrame('fish', pixels, 256, 256, { x: 128, y: 0, w: 256, h: 256 }),
  );
  // The left edge is 128 / 512 = 0.25, while the width of 80 still comes from the part `raw`.
  expect([food(skeleton), food(other)]).toEqual([
    { pixels, left: 0.25, width: 80 },
    { pixels: sheet, left: 0, width: 80 },
  ]);
  // Past the key at 1 s the slot shows `done`, which needs a copy of its own.
  await game.play(1.2);
  expect(food(skeleton)).toEqual({ pixels, left: 0.25, width: 40 });
  skeleton.setSlotPicture('food', null);
  expect(food(skeleton)).toEqual(food(other));
});

// `cake` is in the skin `feast` alone and is found because all skins are searched; null holds the
// slot empty; `soup` is in no skin, so nothing is held and the animation's part shows.
test.each([
  ['cake', true, 'cake'],
  [null, true, null],
  ['soup', false, 'done'],
])(
  'holding the part %s: %s, and after the animation has changed the slot it shows %s',
  async (name, isHeld, shown) => {
    const skeleton = await figure();
    expect(skeleton.holdPart('food', name)).toBe(isHeld);
    await game.play(1.2);
    expect(skeleton.partIn('food')).toBe(shown);
  },
);

test('the first animation stands in for a missing one, and one that starts late ends sooner', async () => {
  const skeleton = await figure();
  const ended: string[] = [];
  skeleton.node.on('animation-complete', (name) => ended.push(name));
  expect(skeleton.animationOrFirst('dance', 'rest')).toBe('rest');
  // Without a second choice the name falls back to `flip`, begun here after its change of part.
  skeleton.play(skeleton.animationOrFirst('dance'), false, 1.5);
  expect(skeleton.partIn('food')).toBe('done');
  // 1.5 + 0.4 is still short of the 2 s; the next 0.2 goes past them.
  await game.play(0.4);
  expect(ended).toEqual([]);
  await game.play(0.2);
  expect(ended).toEqual(['flip']);
});
