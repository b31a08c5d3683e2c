/*
 * Checks how `UiPrefab` adds copies to a parent in a running room, and what callers get when the
 * parent or the prefab is missing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine/scene/Node';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { RestaurantPrefabPaths } from './RestaurantPrefabPaths';
import { UiPrefab } from './UiPrefab';

let room: RoomFixture;
let parent: Node;
beforeEach(async () => {
  room = await startRoom();
  parent = room.game.root.addChild(new Node('Parent'));
});
afterEach(() => room.game.dispose());

// `indexOf` compares the nodes themselves: one node returned twice would give 0 both times. The
// last call is still loading when its parent is destroyed, so it ends in null.
test('each call adds a copy of its own, unless the parent has gone meanwhile', async () => {
  const add = () => UiPrefab.instantiate(parent, RestaurantPrefabPaths.topMask);
  const copies = [await add(), await add()];
  expect(parent.children.map((child) => copies.indexOf(child))).toEqual([0, 1]);
  const late = add();
  parent.destroy();
  expect(await late).toBeNull();
});

test('a missing prefab is logged, and fails only who requires it', async () => {
  // Also keeps the expected error out of the test's output.
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  expect(await UiPrefab.instantiate(parent, 'prefab/none')).toBeNull();
  expect(logged).toHaveBeenCalledWith('[UiPrefab] load fail', 'prefab/none');
  await expect(UiPrefab.require(parent, 'prefab/none')).rejects.toThrow(
    '[UiPrefab] required prefab missing: resources/prefab/none',
  );
  expect(parent.children).toEqual([]);
});
