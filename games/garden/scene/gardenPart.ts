import type { Component, ComponentClass } from '#engine/scene/Component';
import { guarded } from '#engine/scene/loop';
import type { Node } from '#engine/scene/Node';
import { GardenDeferredPrefabLoader } from './GardenDeferredPrefabLoader';

/** What is done when a node tells of a tap, by the names of these events. */
export type Taps = Record<string, (payload: never) => unknown>;

/** Binds the tap events of a node, for as long as the owner lives. */
export function bindTaps(owner: Component, node: Node | null, taps: Taps): void {
  for (const [event, work] of Object.entries(taps)) {
    const name = event as `${string}-clicked`;
    if (!node || node.hasListener(name)) continue;
    owner.listen(node, name, (payload: never) =>
      guarded(
        () => work(payload),
        () => `What "${event}" leads to`,
      ),
    );
  }
}

/** The controller of a part of the garden, which is made if need be; null when it can't be. */
export async function gardenPart<T extends Component>(
  owner: Component,
  parent: Node | null,
  part: keyof typeof GardenDeferredPrefabLoader.PATH,
  type: ComponentClass<T>,
  taps: Taps = {},
): Promise<T | null> {
  const { PATH, ROOT_POS } = GardenDeferredPrefabLoader;
  const path = PATH[part];
  const name = path.slice(path.lastIndexOf('/') + 1);
  const node = await GardenDeferredPrefabLoader.ensure(path, parent, name, ROOT_POS[part]);
  if (!node || !owner.isValid) return null;
  bindTaps(owner, node, taps);
  return node.ensure(type);
}
