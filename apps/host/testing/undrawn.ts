import { Game } from '#engine/scene/Game';
import { pathOf, shownIn } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { Sprite } from '#engine/view/Sprite';

interface Undrawn {
  kind: 'figure' | 'picture';
  /** Its resource path. */
  path: string;
  /** The path of its node. */
  where: string;
}

/** What the running game means to show, and can't, since its files aren't there. A figure counts that has come, but plays nothing. */
export function undrawn(): Undrawn[] {
  const { assets, root } = Game.running;
  return shownIn(root).flatMap((node) => {
    const where = pathOf(node);
    const figure = node.getComponent(Skeleton);
    const picture = node.getComponent(Sprite)?.frame?.name;
    const found: Undrawn[] = [];
    const isLifeless = !figure?.skeleton || !figure.state?.tracks.some(Boolean);
    if (figure?.path && isLifeless) found.push({ kind: 'figure', path: figure.path, where });
    if (picture && !assets.hasPixels([picture])) found.push({ kind: 'picture', path: picture, where });
    return found;
  });
}
