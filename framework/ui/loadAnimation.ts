import type { Skeleton } from '#engine/view/Skeleton';

/**
 * Loads a skeleton and gives the name of the animation to play: the first of those wanted that it has, else its own
 * first. Empty if there is nothing to play. A studio's file may name its animations otherwise, so it only warns.
 * One that takes longer than two seconds is given up, since the moment of its effect is over then.
 */
export async function loadAnimation(
  skeleton: Skeleton,
  path: string,
  wanted: readonly string[],
  logTag: string,
): Promise<string> {
  await skeleton.loadInTime(path);
  if (!skeleton.isValid) return '';
  const name = skeleton.animationOrFirst(...wanted);
  if (!skeleton.skeleton) {
    console.warn(`[${logTag}] load spine fail`, path);
    void skeleton.load('');
  } else if (!name) console.warn(`[${logTag}] no animation in ${path}`);
  else if (!wanted.includes(name)) console.warn(`[${logTag}] ${wanted[0]} missing, fallback ${name}`);
  return name;
}
