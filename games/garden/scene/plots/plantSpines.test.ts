import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import { Skeleton } from '#engine/view/Skeleton';
import { startProgram } from '#framework/core/program';
import { GardenPlantEffectSpineRenderer } from './GardenPlantEffectSpineRenderer';
import { DEFAULT_PLANT_SPINE_RESOURCE as CALENDULA, getPlantSpineConfig } from './GardenPlantSpineConfig';
import { GardenPlantSpineRenderer } from './GardenPlantSpineRenderer';

const TULIP = getPlantSpineConfig(1001).skeletonDataPath;
const STAR = 'star';

/** Skeletons by path, with the seconds of their animations. */
const figures: Record<string, Record<string, number>> = {
  [TULIP]: { level_1: 1, level_2: 1, level_3: 1, level_4: 1, sway: 4 },
  [CALENDULA]: { 7: 1, bloom: 1 },
  [STAR]: { spin: 1 },
};

/** How long files take, in milliseconds. */
let delay = 0;
const text = (file: string) => {
  const turn = (seconds: number) => ({ bones: { root: { rotate: [{}, { time: seconds, value: 9 }] } } });
  const animations = Object.entries(figures[file] ?? {}).map(([name, seconds]) => [name, turn(seconds)]);
  const figure = { bones: [{ name: 'root' }], animations: Object.fromEntries(animations) };
  return new Promise<string>((resolve) => {
    setTimeout(() => resolve(file in figures ? JSON.stringify(figure) : ''), delay);
  });
};

let game: TestGame;
let node: Node;
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue();
  delay = 0;
  const skeletons = Object.fromEntries(Object.keys(figures).map((path) => [path, { json: path, atlas: '' }]));
  const manifest = { sheets: [], pictures: {}, skeletons, sounds: {}, data: {} };
  const image = () => Promise.reject(new Error('no pictures'));
  startProgram();
  game = new TestGame({ assets: { manifest, loader: { image, text } } });
  node = game.root.addChild(new Node('Plant_01'));
  node.setSize(400, 400);
});
afterEach(() => game.dispose());

const shown = () => node.ensure(Skeleton).state?.tracks.map((track) => track?.animation?.name);

test('a flower grows through its stages, swaying, and each is played once', async () => {
  const plant = node.addComponent(GardenPlantSpineRenderer);
  delay = 100;
  void plant.setFlower(1001);
  plant.playStage(2);
  await game.play(0.2);
  expect(shown()).toEqual(['level_2', 'sway']);
  // A quarter of the plant's own box can be touched.
  expect(node.worldBounds()).toMatchObject({ width: 100, height: 100 });

  const play = vi.spyOn(node.ensure(Skeleton), 'play');
  void plant.setFlower('1001');
  plant.playStage(2);
  plant.playStage(2.7);
  expect(play).not.toHaveBeenCalled();
  for (const stage of [0, 5, Number.NaN]) plant.playStage(stage);
  plant.playStage(1, true);
  expect(play.mock.calls.map(([name]) => name)).toEqual(['level_1', 'level_3', 'level_1', 'level_1']);
  expect(node.worldBounds()).toMatchObject({ width: 100, height: 100 });
});

test('the flower that was asked for last is the one that shows', async () => {
  const plant = node.addComponent(GardenPlantSpineRenderer);
  delay = 100;
  void plant.setFlower(1001);
  void plant.setFlower(4711);
  await game.play(0.3);
  // One without stages shows the first animation with a name of its own.
  expect(shown()).toEqual(['bloom']);
  plant.clear();
  expect(shown()).toEqual([]);
  void plant.setFlower(4711);
  await game.play(0.1);
  expect(shown()).toEqual(['bloom']);
});

test('a flower whose skeleton did not come is loaded again when its plot is drawn again', async () => {
  const plant = node.addComponent(GardenPlantSpineRenderer);
  const tulip = figures[TULIP]!;
  delete figures[TULIP];
  void plant.setFlower(1001);
  await game.play(0.1);
  figures[TULIP] = tulip;
  expect(shown()).toBeUndefined();
  void plant.setFlower(1001);
  await game.play(0.1);
  expect(shown()).toEqual(['level_1', 'sway']);
});

test('a flower is picked only when it is there, and also when its plot is hidden meanwhile', async () => {
  const plant = node.addComponent(GardenPlantSpineRenderer);
  void plant.setFlower(1001);
  expect(await plant.playHarvestOnce()).toBe(false);
  await game.play(0.1);
  const picked = vi.fn();
  void plant.playHarvestOnce().then(picked);
  expect(shown()?.[0]).toBe('level_4');
  node.active = false;
  await game.play(0.9);
  expect(picked).not.toHaveBeenCalled();
  await game.play(0.2);
  expect(picked).toHaveBeenCalledWith(true);
});

test('an effect shows while it plays, once or in a loop, and not after it was stopped', async () => {
  const effect = node.addComponent(GardenPlantEffectSpineRenderer);
  effect.playOnce(STAR);
  await game.play(0.5);
  expect([node.active, shown()]).toEqual([true, ['spin']]);
  await game.play(0.7);
  expect(node.active).toBe(false);

  effect.playLoop(STAR);
  await game.play(3.5);
  const [track] = node.ensure(Skeleton).state!.tracks;
  effect.playLoop(STAR);
  await game.play(0.1);
  expect([node.active, node.ensure(Skeleton).state!.tracks[0] === track]).toEqual([true, true]);

  delay = 100;
  effect.playOnce('no such effect');
  effect.stop();
  await game.play(0.3);
  expect(node.active).toBe(false);
  effect.playOnce('no such effect');
  await game.play(0.3);
  expect(node.active).toBe(false);
});
