import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { TestGame } from '#engine/testing/TestGame';
import type { NodeSpec } from '#engine/view/build';
import { startProgram } from '#framework/core/program';
import { GardenDeferredPrefabLoader as Loader } from './GardenDeferredPrefabLoader';

let game: TestGame;
const load = vi.fn(async (): Promise<NodeSpec> => ({ name: 'Prefab', x: 5 }));
const broken = vi.fn(async (): Promise<NodeSpec> => {
  throw new Error('lost');
});
beforeEach(() => {
  for (const kind of ['warn', 'error'] as const) vi.spyOn(console, kind).mockReturnValue();
  load.mockClear();
  startProgram();
  game = new TestGame({ assets: { prefabs: { tree: load, broken } } });
});
afterEach(() => game.dispose());

test('a part is made once, whoever asks for it and however often', async () => {
  const [first, second] = await Promise.all([
    Loader.ensure('tree', game.root, 'Tree', [1, 2]),
    Loader.ensure('tree', game.root, 'Tree'),
  ]);
  expect([first?.name, first?.x, first?.y]).toEqual(['Tree', 1, 2]);
  expect(second).toBe(first);
  first?.setPosition(7, 7);
  expect(await Loader.ensure('tree', game.root, 'Tree', [1, 2])).toBe(first);
  expect([first?.x, game.root.children.length, load.mock.calls.length]).toEqual([7, 1, 1]);
  expect((await Loader.ensure('tree', game.root, 'Other'))?.x).toBe(5);
});

test('without a parent, or without a prefab, nothing is made; what failed is not tried again', async () => {
  const parent = game.root.addChild(new Node());
  const made = Loader.ensure('tree', parent, 'Tree');
  parent.destroy();
  expect(await made).toBeNull();
  expect(await Loader.ensure('broken', game.root, 'Tree')).toBeNull();
  expect(await Loader.ensure('broken', game.root, 'Tree')).toBeNull();
  expect([broken.mock.calls.length, game.root.children.length]).toEqual([1, 0]);
});
