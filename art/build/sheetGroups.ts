import path from 'node:path';
import type { GameArt } from './collectArt';
import type { SheetGroup } from './layOutSheets';

/** The art files whose pictures many screens show. */
const SHARED = /^\/(framework|games\/[^/]+\/ui)\//;

/**
 * A picture goes with the others of its art file, and a part with the others of its skeleton, unless the first screen
 * claims it.
 */
export function groupOf(picture: string, { origins, firstScreen, skeletons }: GameArt): SheetGroup {
  if (firstScreen.some((start) => picture.startsWith(start))) return { name: 'first', preload: 'first' };
  const file = origins[picture];
  // A real file that stands for no recipe goes with the others of its folder.
  if (!file) return { name: `resources/${path.posix.dirname(picture)}`.replace(/\/\.$/, '') };
  const skeleton = Object.keys(skeletons).find((path) => picture.startsWith(`${path}/`));
  const name = skeleton ?? file.replace(/\.art\.ts$/, '');
  return { name, preload: SHARED.test(file) ? 'shared' : undefined };
}
