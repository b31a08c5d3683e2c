import type { Node } from '#engine/scene/Node';
import { textOn } from '#engine/testing/shown';
import type { TestGame } from '#engine/testing/TestGame';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';
import { App } from '#framework/core/App';
import { UILayer } from '#framework/ui/UILayer';

/** By the paths of the nodes, what a player sees there. What moves has several looks. */
export type Appearance = Map<string, Set<string>>;

const MOMENTS = 6;

/** Watches the main screen for two seconds. Popups don't count, since some open by themselves. */
export async function watchAppearance(game: TestGame): Promise<Appearance> {
  const seen: Appearance = new Map();
  const popups = Object.values(UILayer).filter((layer) => layer >= UILayer.FullScreen);
  const ignored = popups.map((layer) => App.instance.uiManager.getLayerRoot(layer));
  for (let i = 0; i < MOMENTS; i++) {
    await game.play(0.35);
    look(game.root, '', seen, ignored);
  }
  return seen;
}

/** The paths at which two games never look the same, with a look of each. */
export function differences(one: Appearance, other: Appearance): [path: string, looks: string][] {
  const paths = new Set([...one.keys(), ...other.keys()]);
  return [...paths].flatMap((path) => {
    const [ours, theirs] = [one, other].map((seen) => [...(seen.get(path) ?? ['nothing'])]);
    return ours!.some((each) => theirs!.includes(each)) ? [] : [[path, `${ours![0]} / ${theirs![0]}`]];
  });
}

function look(node: Node, path: string, seen: Appearance, ignored: Node[]): void {
  if (!node.active || node.opacity < 3 || ignored.includes(node)) return;
  const appearance = appearanceOf(node);
  if (appearance) seen.set(path, (seen.get(path) ?? new Set()).add(appearance));
  // Rows come from a pool in any order, so those of one name are told apart by their places.
  const children = node.children.filter(({ active }) => active).sort((a, b) => b.y - a.y || a.x - b.x);
  const counts = new Map<string, number>();
  for (const child of children) {
    const count = counts.get(child.name) ?? 0;
    counts.set(child.name, count + 1);
    look(child, `${path}/${child.name}${count > 0 ? `#${count}` : ''}`, seen, ignored);
  }
}

function appearanceOf(node: Node): string {
  const picture = node.getComponent(Sprite);
  const figure = node.getComponent(Skeleton);
  return [
    textOn(node),
    picture?.frame && `${picture.frame.name} ${picture.color}${picture.grey ? ' grey' : ''}`,
    figure?.skeleton && `${figure.path} ${figure.skin} ${figure.state?.tracks[0]?.animation?.name}`,
  ]
    .filter(Boolean)
    .join();
}
