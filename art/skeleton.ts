import type { PictureRecipe } from './recipes';

/** Times in seconds, angles counter-clockwise in degrees, distances in design units with y up. */
export interface SkeletonRecipe {
  /** What slots can show. Each joins the game's pictures as "<path of the skeleton>/<name>". */
  parts: Record<string, Part>;
  /** By name, each after its parent. "root" is there from the start, and the parent where none is named. */
  bones?: Record<string, Bone>;
  /** Transform constraints by name, in order: each draws a bone towards another by the share that an animation gives. */
  pulls?: Record<string, { bone: string; towards: string }>;
  /** By name, from back to front. */
  slots: Record<string, Slot>;
  /** By skin: which part to show under a name that slots use. */
  skins?: Record<string, Record<string, string>>;
  animations: Record<string, AnimationRecipe>;
  /** What the game's code asks for by name, besides animations and skins. A real skeleton must have it, too. */
  usedByCode?: { bones?: string[]; slots?: string[] };
}

export interface Part extends PictureRecipe {
  /** Where the picture's centre lies, seen from the bone. */
  x?: number;
  y?: number;
}

export interface Bone {
  parent?: string;
  x?: number;
  y?: number;
  angle?: number;
  scale?: number;
}

export interface Slot {
  bone?: string;
  /** The part that it shows until an animation or the game's code says otherwise. */
  shows?: string;
  /** Further parts that the game's code puts here. */
  holds?: string[];
  /** Adds its light to what lies below, for sparks and rays. */
  glows?: boolean;
}

export interface AnimationRecipe {
  bones?: Record<
    string,
    { turn?: Key<[number]>[]; move?: Key<[number, number]>[]; scale?: Key<[number, number]>[] }
  >;
  slots?: Record<string, { show?: [time: number, part: string | null][]; fade?: Key<[opacity: number]>[] }>;
  pulls?: Record<string, Key<[share: number]>[]>;
}

/** A time, the values then, and how they go on to the next key: smoothly where nothing is said. */
export type Key<Values extends number[]> = [time: number, ...values: Values, ease?: Ease];
export type Ease = 'steady' | 'fast' | 'slow';

/** A part that stands on its bone: its drawing's (0, 0) is the foot, in the middle of the lower edge. */
export const standing = (width: number, height: number, draw: () => string, below = 0): Part => ({
  width,
  height,
  y: height / 2 - below,
  draw: () => `<g transform="translate(0 ${height / 2 - below})">${draw()}</g>`,
});

/** Bezier handles of each ease, as shares of the way in time and value. */
const eases: Record<Ease | 'smooth', [number, number, number, number] | null> = {
  smooth: [0.4, 0, 0.6, 1],
  fast: [0.1, 0.6, 0.4, 1],
  slow: [0.6, 0, 0.9, 0.4],
  steady: null,
};

/** Keys as the file format wants them, with the curves in absolute times and values. */
function timeline<Values extends number[]>(keys: Key<Values>[], names: string[]): object[] {
  const read = keys.map((key) => {
    const ease = typeof key.at(-1) === 'string' ? (key.at(-1) as Ease) : 'smooth';
    return { time: key[0], values: key.slice(1, 1 + names.length) as number[], ease: eases[ease] };
  });
  return read.map(({ time, values, ease }, i) => {
    const next = read[i + 1];
    const key: Record<string, unknown> = { time };
    names.forEach((name, k) => {
      key[name] = values[k];
    });
    if (next && ease)
      key.curve = values.flatMap((value, k) => {
        const [t1, v1, t2, v2] = ease;
        const [span, rise] = [next.time - time, next.values[k]! - value];
        return [time + span * t1, value + rise * v1, time + span * t2, value + rise * v2].map(round);
      });
    return key;
  });
}

/** The format has a curve for each of six mixes. Only those of x and y are in use. */
function pullTimeline(keys: Key<[number]>[]): object[] {
  const mixes = ['mixRotate', 'mixX', 'mixY', 'mixScaleX', 'mixScaleY', 'mixShearY'];
  return timeline(
    keys.map(([time, share, ease]): Key<number[]> => {
      const shares = mixes.map(() => share);
      return ease ? [time, ...shares, ease] : [time, ...shares];
    }),
    mixes,
  );
}

const round = (value: number) => Math.round(value * 1000) / 1000;

const mapValues = <A, B>(
  record: Record<string, A>,
  change: (value: A, key: string) => B,
): Record<string, B> =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value, key)]));

/** The skeleton's file. `path` is its resource path, under which its parts are found. */
export function skeletonJson(path: string, recipe: SkeletonRecipe): object {
  const animations = Object.values(recipe.animations);
  const attachments = mapValues(recipe.slots, (slot, name) => {
    const shown = animations.flatMap(
      (animation) => animation.slots?.[name]?.show?.map(([, part]) => part) ?? [],
    );
    return new Set([slot.shows, ...(slot.holds ?? []), ...shown].filter((part) => part != null));
  });
  const attachment = (name: string) => {
    const part = recipe.parts[name];
    if (!part) throw new Error(`${path} has no part "${name}"`);
    const { x = 0, y = 0, width, height } = part;
    return { path: `${path}/${name}`, x, y, width, height };
  };
  const skins = recipe.skins ?? {};
  const onlyInSkins = (part: string) =>
    !recipe.parts[part] && Object.values(skins).some((swaps) => swaps[part]);
  const skin = (name: string, partOf: (name: string) => string | undefined) => ({
    name,
    attachments: mapValues(attachments, (names) =>
      Object.fromEntries([...names].filter(partOf).map((name) => [name, attachment(partOf(name)!)])),
    ),
  });
  return {
    skeleton: { spine: '4.3' },
    bones: [
      { name: 'root' },
      ...Object.entries(recipe.bones ?? {}).map(
        ([name, { parent = 'root', x = 0, y = 0, angle = 0, scale = 1 }]) => ({
          ...{ name, parent, x, y, rotation: angle, scaleX: scale, scaleY: scale },
        }),
      ),
    ],
    constraints:
      recipe.pulls &&
      Object.entries(recipe.pulls).map(([name, { bone, towards }]) => ({
        ...{ type: 'transform', name, bones: [bone], source: towards, mixX: 0 },
        properties: { x: { to: { x: {} } }, y: { to: { y: {} } } },
      })),
    slots: Object.entries(recipe.slots).map(([name, { bone = 'root', shows, glows }]) => ({
      ...{ name, bone, attachment: shows, blend: glows ? 'additive' : undefined },
    })),
    skins: [
      skin('default', (name) => (onlyInSkins(name) ? undefined : name)),
      ...Object.entries(skins).map(([skinName, swaps]) => skin(skinName, (name) => swaps[name])),
    ],
    animations: mapValues(recipe.animations, ({ bones = {}, slots = {}, pulls }) => ({
      transform: pulls && mapValues(pulls, pullTimeline),
      bones: mapValues(bones, ({ turn, move, scale }) => ({
        rotate: turn && timeline(turn, ['value']),
        translate: move && timeline(move, ['x', 'y']),
        scale: scale && timeline(scale, ['x', 'y']),
      })),
      slots: mapValues(slots, ({ show, fade }) => ({
        attachment: show?.map(([time, name]) => ({ time, name })),
        alpha: fade && timeline(fade, ['value']),
      })),
    })),
  };
}
