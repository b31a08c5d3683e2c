/*
 * Builds the caterpillar's puppet from one head, four equal segments and the effects of its catch.
 * They all hang on one bone without a picture, which carries the crawl, while each limb adds only
 * its own small motion. The catch therefore plays wherever that bone is.
 */
import { colour, tone } from '#art/colours';
import { ball } from '#art/paint';
import { picture } from '#art/recipes';
import { circle, each, ellipse, stroke } from '#art/shapes';
import { bits, burst } from './bits.art';
import {
  type Actor,
  crowd,
  hump,
  type Motion,
  type Pose,
  puppet,
  SPINES,
  solid,
  span,
  wave,
} from './puppet.art';

/** A rival's caterpillar. It crawls far to and fro, since the three start close together. */

const SEGMENTS = 4;
const skin = ball(...tone.lime);

const head = picture(
  40,
  50,
  () =>
    stroke('M-6 -10 l-5 -10 M5 -10 l4 -10', tone.leaf[2], 2) +
    each([-11, 9], (x) => circle(x, -20, 3, tone.rose[1])) +
    circle(0, 2, 15, skin, [tone.leaf[2], 2.2]) +
    each(
      [-7, 5],
      (x) => circle(x, -1, 5, colour.white, [tone.leaf[2], 1]) + circle(x - 1, 0, 2.5, colour.ink),
    ) +
    stroke('M-12 -8 l8 3 M10 -8 l-8 3', tone.leaf[2], 2) +
    ellipse(-1, 10, 5, 3, '#8a2a2a'),
);
const segment = picture(
  28,
  32,
  () =>
    stroke('M-3 9 v4 M4 9 v4', tone.leaf[2], 2.5) +
    circle(0, 0, 11, skin, [tone.leaf[2], 2.2]) +
    circle(1, -4, 3, tone.orange[1]),
);

/** Plucked up by surprise, and gone in a puff. */
const caught = (t: number): Pose => ({
  y: 44 * hump(span(t, 0, 0.9)),
  size: 1 - span(t, 0.4, 0.6),
  opacity: 1 - span(t, 0.5, 0.6),
});

/**
 * Index 0 is the head at x -22, and 4 the last segment at 26. When caught, each limb slides by the
 * opposite of its x, for the last one -26, so they all meet at 0.
 */
const limb = (shows: string, index: number): Actor => {
  // The sideways stretch grows with the index, so the head keeps still and the tail moves most.
  // The lift is shifted by a fifth per limb and so runs along the body; the floor of 0 keeps limbs
  // from sinking.
  const inch: Motion = (t) => ({ x: index * 1.5 * wave(t, 8), y: 8 * Math.max(0, wave(t, 8, -index / 5)) });
  return {
    shows,
    on: 'crawl',
    x: index * 12 - 22,
    y: index ? 0 : 5,
    plays: { appear: inch, disappear: (t) => ({ ...caught(t), x: (22 - index * 12) * span(t, 0.3, 0.6) }) },
  };
};

/**
 * Overrides whatever parent the stars came with, so that they burst around the worm.
 */
const onWorm = (cast: Record<string, Actor>) =>
  Object.fromEntries(Object.entries(cast).map(([name, actor]) => [name, { ...actor, on: 'crawl' }]));

/**
 * `CookBenchBugFx` reads and holds the bone `crawl` by this name, so renaming it here alone would
 * break the catch.
 */
export const skeletons = {
  [`${SPINES}/worm/worm`]: puppet({
    usedByCode: { bones: ['crawl'] },
    seconds: { appear: 5, disappear: 0.6 },
    parts: { head, segment, star: bits.star, steam: bits.steam },
    cast: {
      crawl: {
        plays: {
          // `wide` mirrors the worm, which is drawn facing left. The factor 5 with the clamp makes
          // the turn quick: beyond a wave of 0.2 either way it has its full width.
          appear: (t) => ({
            x: 62 * wave(t, 1),
            y: 22 * wave(t, 1, 0.25) - 2,
            wide: Math.max(-1, Math.min(1, -5 * wave(t, 1, 0.25))),
          }),
          disappear: () => ({}),
        },
      },
      ...crowd('segment', SEGMENTS, (i) => limb('segment', SEGMENTS - i)),
      head: limb('head', 0),
      puff: {
        shows: 'steam',
        on: 'crawl',
        y: 40,
        plays: {
          // The last factor holds the puff back from fading until late: it is still 0.94 at half
          // time, and 0 at the end.
          disappear: (t) => ({ size: 0.3 + 0.6 * t, opacity: solid(span(t, 0.35, 1)) * (1 - t ** 4) }),
        },
      },
      ...onWorm(
        burst('star', { animation: 'disappear', count: 5, from: 0.4, to: 1, reach: 56, size: 0.55, y: 40 }),
      ),
    },
  }),
};
