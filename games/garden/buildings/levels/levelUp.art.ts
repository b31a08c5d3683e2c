/*
 * Draws the level badge and describes its movement as a skeleton: parts hold the pictures, bones
 * their places, slots tie a picture to a bone, and animation_atk moves the bones and fades the
 * sparks. The entries for stars and sparks are generated from two small tables, so their names
 * must agree between bones, slots and animation. The level-up popup plays this animation by name
 * and hangs its own labels on the bones tage_Level and tage_number.
 */
import { clear, colour, tone } from '#art/colours';
import { petals } from '#art/flowers';
import { pop } from '#art/motion';
import { down, glow } from '#art/paint';
import { leaf } from '#art/plants';
import { sparkle, star } from '#art/props';
import { picture } from '#art/recipes';
import { at, circle, each } from '#art/shapes';
import type { Key, SkeletonRecipe } from '#art/skeleton';
import { rays, ribbon } from '#art/ui';

/** A golden blossom, with room for the number in its middle. */
const medal = () =>
  at(0, 6, petals(12, 116, 54, [tone.gold[2], tone.gold[2], tone.bark[2]])) +
  petals(12, 116, 54, tone.gold) +
  circle(0, 4, 74, tone.pink[2]) +
  circle(0, 0, 74, down(...tone.pink), [colour.white, 8]) +
  circle(0, -4, 62, 'none', [clear(colour.white, 0.35), 4]);

/** Half a wreath, from the foot of the medal up its right side. */
const branch = (side: 1 | -1) =>
  at(
    0,
    0,
    each([0, 1, 2, 3, 4], (i) => {
      // Counted in radians from the foot of the medal. The first pair of leaves, at 0.35, lies at
      // about (40, 111), and the fifth, at 2.03, at about (106, -52), with y growing downwards.
      const angle = 0.35 + i * 0.42;
      const [x, y] = [Math.sin(angle) * 118, Math.cos(angle) * 118];
      // This 118 is an angle in degrees, unlike the radius above. The leaves turn with the arc,
      // from about 98 degrees for the first pair to about 2 for the last, and the two leaves of a
      // pair spread apart from that.
      const turn = 118 - (angle * 180) / Math.PI;
      return (
        at(x, y, leaf(66 - i * 5, 32 - i * 2), 1, turn - 40) +
        at(x, y, leaf(60 - i * 5, 30 - i * 2, tone.pine), 1, turn + 30)
      );
    }),
    [side, 1],
  );

/**
 * Keys that keep a picture unseen up to the given time and then bring it in within 0.1: for 0.35
 * the value is 0 until 0.35 and 1 at 0.45.
 */
const unseenUntil = (time: number): Key<[number]>[] => [
  [0, 0, 'steady'],
  [time, 0],
  [time + 0.1, 1],
];

/**
 * Each row is x, y, scale and angle. The order matters too, as the index sets the start of the
 * pop: 0.6, 0.74 and 0.88, so the large star in the middle comes last.
 */
const stars = [
  [-92, 138, 0.62, 16],
  [92, 138, 0.62, -16],
  [0, 172, 0.92, 0],
] as const;

const sparks = Array.from({ length: 10 }, (_, i) => {
  // Ten sparks stand 36 degrees apart, and the 0.3 shifts the whole ring by 10.8 degrees.
  const angle = ((i + 0.3) / 10) * 2 * Math.PI;
  // Near and far sparks alternate, so they don't end on one plain circle.
  const reach = i % 2 ? 230 : 180;
  // x and y are how far the spark flies from its bone, which starts at the medal's height. The
  // start times 0.35, 0.41 and 0.47 repeat in turn.
  return {
    name: `spark ${i}`,
    from: 0.35 + (i % 3) * 0.06,
    x: Math.cos(angle) * reach,
    y: Math.sin(angle) * reach,
  };
});

/**
 * Light and medal start at once, the branches follow at 0.3, the ribbon at 0.45 and the stars from
 * 0.6. The branches swing in from opposite turns of 50 degrees. A spark flies for 0.9, begins to
 * fade 0.5 after its start and is gone when it arrives. The number's bone hangs on the medal and
 * the level's on the ribbon, so each text moves with its part. The bones under usedByCode carry no
 * picture here; the popup looks them up by name.
 */
const badge: SkeletonRecipe = {
  usedByCode: { bones: ['tage_Level', 'tage_number'] },
  parts: {
    rays: picture(560, 560, () => rays(276), { resolution: 1 }),
    glow: picture(360, 360, () => circle(0, 0, 180, glow('#fff6c8c0', '#ffe27a60', '#ffe27a00')), {
      resolution: 1,
    }),
    right: picture(380, 380, () => branch(1)),
    left: picture(380, 380, () => branch(-1)),
    medal: picture(250, 260, medal),
    ribbon: picture(250, 80, () => at(0, 0, ribbon(tone.leaf), 0.5)),
    star: picture(104, 104, () => star()),
    spark: picture(60, 60, () => at(0, 0, sparkle('#fff2ae'), 0.64)),
  },
  bones: {
    light: { y: 35 },
    medal: { y: 35 },
    tage_number: { parent: 'medal', scale: 1.4 },
    right: { y: 35 },
    left: { y: 35 },
    ribbon: { y: -62 },
    tage_Level: { parent: 'ribbon', y: 7 },
    ...Object.fromEntries(stars.map(([x, y, scale, angle], i) => [`star ${i}`, { x, y, scale, angle }])),
    ...Object.fromEntries(sparks.map(({ name }) => [name, { y: 35 }])),
  },
  slots: {
    rays: { bone: 'light', shows: 'rays' },
    glow: { bone: 'light', shows: 'glow' },
    ...Object.fromEntries(sparks.map(({ name }) => [name, { bone: name, shows: 'spark' }])),
    right: { bone: 'right', shows: 'right' },
    left: { bone: 'left', shows: 'left' },
    ...Object.fromEntries(stars.map((_, i) => [`star ${i}`, { bone: `star ${i}`, shows: 'star' }])),
    medal: { bone: 'medal', shows: 'medal' },
    ribbon: { bone: 'ribbon', shows: 'ribbon' },
  },
  animations: {
    animation_atk: {
      bones: {
        light: {
          scale: [
            [0, 0.2, 0.2, 'fast'],
            [0.6, 1, 1],
          ],
          turn: [
            [0, 0, 'fast'],
            [6, 90],
          ],
        },
        medal: { scale: pop(0, 1, 0.6) },
        right: {
          scale: pop(0.3, 1, 0.5),
          turn: [
            [0.3, -50, 'fast'],
            [0.75, 0],
          ],
        },
        left: {
          scale: pop(0.3, 1, 0.5),
          turn: [
            [0.3, 50, 'fast'],
            [0.75, 0],
          ],
        },
        ribbon: { scale: pop(0.45, 1, 0.45) },
        ...Object.fromEntries(stars.map((_, i) => [`star ${i}`, { scale: pop(0.6 + i * 0.14, 1, 0.4) }])),
        ...Object.fromEntries(
          sparks.map(({ name, from, x, y }) => [
            name,
            {
              move: [
                [from, 0, 0, 'fast'],
                [from + 0.9, x, y],
              ],
              turn: [
                [from, 0],
                [from + 0.9, 120],
              ],
            },
          ]),
        ),
      },
      slots: Object.fromEntries(
        sparks.map(({ name, from }) => [
          name,
          { fade: [...unseenUntil(from), [from + 0.5, 1], [from + 0.9, 0]] },
        ]),
      ),
    },
  },
};

/**
 * The key must equal BADGE in GardenBuildingLevelUpPopup.ts, which loads the skeleton by it.
 */
export const skeletons = { 'spine/daduzaru/effects/level_badge/level': badge };
