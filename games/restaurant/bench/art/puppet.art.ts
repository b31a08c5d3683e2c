import type { AnimationRecipe, Key, Part, SkeletonRecipe } from '#art/skeleton';

/** Skeletons whose motions are formulas: bubbles and steam are too many to key by hand. y points up. */

export const SPINES = 'restaurant/spine/cook';
export const SIDES = [-1, 1] as const;

/** Seen from the actor's own place. `size` scales both ways, `wide` and `tall` one each. */
export interface Pose {
  x?: number;
  y?: number;
  turn?: number;
  size?: number;
  wide?: number;
  tall?: number;
  opacity?: number;
}

/** The pose at a share of the animation's length, 0 to 1. */
export type Motion = (t: number) => Pose;

/** A bone, with a slot of the same name if it shows something. */
export interface Actor {
  shows?: string;
  holds?: string[];
  /** The actor that it hangs on, which itself hangs on none or comes earlier. */
  on?: string;
  x?: number;
  y?: number;
  /** By animation. An actor that has some is unseen in all others. */
  plays?: Record<string, Motion>;
}

/** From back to front. */
export type Cast = Record<string, Actor>;

interface Play {
  parts: Record<string, Part>;
  skins?: SkeletonRecipe['skins'];
  /** Each animation's length. */
  seconds: Record<string, number>;
  keysPerSecond?: number;
  cast: Cast;
  usedByCode?: SkeletonRecipe['usedByCode'];
}

export function puppet(play: Play): SkeletonRecipe {
  const { parts, skins, seconds, keysPerSecond = 24, cast, usedByCode } = play;
  const actors = Object.entries(cast);
  const parentsFirst = [...actors.filter(([, { on }]) => !on), ...actors.filter(([, { on }]) => on)];
  const animate = (animation: string, length: number): AnimationRecipe => {
    const recipe: Required<Pick<AnimationRecipe, 'bones' | 'slots'>> = { bones: {}, slots: {} };
    const steps = Math.round(length * keysPerSecond);
    for (const [name, { plays, shows }] of actors) {
      if (!plays) continue;
      const motion: Motion = plays[animation] ?? (() => ({ opacity: 0 }));
      const poses = Array.from({ length: steps + 1 }, (_, i) => motion(i / steps));
      recipe.bones[name] = {
        move: keyed(poses, length, ({ x = 0, y = 0 }): [number, number] => [x, y]),
        turn: keyed(poses, length, ({ turn = 0 }): [number] => [turn]),
        scale: keyed(poses, length, ({ size = 1, wide = 1, tall = 1 }): [number, number] => [
          size * wide,
          size * tall,
        ]),
      };
      if (shows)
        recipe.slots[name] = { fade: keyed(poses, length, ({ opacity = 1 }): [number] => [opacity]) };
    }
    return recipe;
  };
  return {
    parts,
    skins,
    usedByCode,
    bones: Object.fromEntries(parentsFirst.map(([name, { on, x, y }]) => [name, { parent: on, x, y }])),
    slots: Object.fromEntries(
      actors
        .filter(([, { shows }]) => shows)
        .map(([name, { shows, holds }]) => [name, { bone: name, shows, holds }]),
    ),
    animations: Object.fromEntries(
      Object.entries(seconds).map(([name, length]) => [name, animate(name, length)]),
    ),
  };
}

/** A key for each pose, except inside a stretch where nothing changes. */
function keyed<Values extends number[]>(
  poses: Pose[],
  length: number,
  read: (pose: Pose) => Values,
): Key<Values>[] {
  const rows = poses.map((pose) => read(pose).map((value) => Number(value.toFixed(2))));
  return rows.flatMap((values, i) => {
    if (`${rows[i - 1]}` === `${values}` && `${rows[i + 1]}` === `${values}`) return [];
    const time = Number(((i * length) / (rows.length - 1)).toFixed(3));
    return [[time, ...(values as Values), 'steady'] as Key<Values>];
  });
}

/** So many actors of one sort, named "steam0", "steam1" and so on. */
export const crowd = (name: string, count: number, actor: (index: number) => Actor): Cast =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}${i}`, actor(i)]));

/** 0 until `from`, 1 from `to` on. */
export const span = (t: number, from: number, to: number) =>
  Math.min(1, Math.max(0, (t - from) / (to - from)));
export const smooth = (t: number) => t * t * (3 - 2 * t);
export const braking = (t: number) => 1 - (1 - t) ** 3;
/** From 0 up to 1 and back. */
export const hump = (t: number) => Math.sin(Math.PI * t);
/** Between -1 and 1. A whole number of `rounds` makes it loop. */
export const wave = (t: number, rounds: number, phase = 0) => Math.sin(2 * Math.PI * (t * rounds + phase));
/** Fades in and out quickly, and is solid between. */
export const solid = (t: number) => Math.min(1, hump(t) * 3);
/** Fixed but uneven numbers from 0 to 1. */
export const spread = (index: number, step = 0.618034) => ((index + 1) * step) % 1;

/** A particle's age from 0 to 1, again and again. It rests at both ends, so that it goes back to its start unseen. */
export function life(t: number, rounds: number, phase: number): number {
  const share = (t * rounds + phase) % 1;
  return share < 0.88 ? Math.min(1, share / 0.76) : 0;
}
