/*
 * Builds the table of shared pictures, from names under `common/` to the recipes that draw them.
 * Single pictures are written out in place, with fixed edges where they have to stretch. `family`
 * turns a record of tones or icons into one entry for each key, and the results are spread into
 * the same table. Other code asks for these pictures by plain strings, such as the `common/tab_on`
 * of `tabs`, so a renamed key has to be changed there too.
 */
import { clear, colour, grey, type Tone, tone } from '#art/colours';
import { people, portrait } from '#art/faces';
import { ball, glow, recoloured } from '#art/paint';
import * as prop from '#art/props';
import { type PictureRecipe, picture, type Shapes, type Slice } from '#art/recipes';
import { at, box, circle } from '#art/shapes';
import { type SignName, sign } from '#art/signs';
import * as ui from '#art/ui';

/** One picture for each entry of a record. */
const family = <T>(prefix: string, items: Record<string, T>, make: (item: T) => PictureRecipe) =>
  Object.fromEntries(Object.entries(items).map(([name, item]) => [prefix + name, make(item)]));

/** A picture that stretches in its middle. */
const stretching = (width: number, height: number, slice: Slice, draw: () => Shapes) =>
  picture(width, height, draw, { slice });

/**
 * Each key becomes the end of a picture name in four families: `gold` gives `common/ribbon_gold`,
 * `common/button_gold`, `common/tag_gold` and `common/bar_gold`. `progressBar` puts such a name
 * together from its tone, so dropping a key here takes away its fill.
 */
const tones = {
  green: tone.leaf,
  gold: tone.gold,
  blue: tone.blue,
  red: tone.red,
  pink: tone.pink,
  violet: tone.violet,
} satisfies Record<string, Tone>;

/**
 * Shared by the coloured buttons and `common/button_off`, so that a button keeps its size and
 * edges when it changes between them. Opposite edges add up to 88, less than both 160 and 92,
 * which leaves a middle to stretch.
 */
const button = (draw: () => Shapes) => stretching(160, 92, [44, 42, 44, 46], () => at(0, -3, draw()));

/**
 * These keys follow `common/` directly, without a word between. A key such as `dot` would replace
 * the picture of that name, since the icons are spread in after it.
 */
const icons = {
  coin: prop.coin,
  star: prop.star,
  heart: prop.heart,
  lock: prop.lock,
  gift: prop.gift,
  crown: prop.crown,
};

/** What round buttons say. */
const signs: SignName[] = ['home', 'left', 'mic', 'minus', 'people', 'plus', 'question', 'right', 'tick'];

/**
 * Where two entries have the same name, the later one wins without an error.
 */
export const pictures: Record<string, PictureRecipe> = {
  'common/window': stretching(240, 250, [64, 64, 64, 74], () => at(0, -5, ui.panel(232, 232))),
  'common/card': stretching(96, 100, [36, 36, 36, 42], () => at(0, -2, ui.card(90, 90))),
  'common/hollow': stretching(90, 90, [36, 36, 36, 36], () => ui.hollow(86, 86)),
  'common/pill': stretching(110, 64, [32, 28, 32, 34], () => at(0, -2, ui.pill(104, 54))),
  'common/field': stretching(90, 60, [28, 28, 28, 28], () => ui.hollow(86, 56, 18)),
  'common/disc': picture(96, 96, () => circle(0, 0, 48, colour.white)),
  'common/plate': picture(132, 132, () =>
    circle(0, 0, 62, ball('#fff3d2', '#ffe3a4', '#f8c977'), [clear('#e0a44e', 0.55), 3]),
  ),
  'common/white': stretching(8, 8, [3, 3, 3, 3], () => box(0, 0, 8, 8, 0, colour.white)),
  'common/glow': picture(160, 160, () => circle(0, 0, 80, glow('#ffffffe0', '#fff6c870', '#fff6c800')), {
    resolution: 1,
  }),
  'common/rays': picture(420, 420, () => ui.rays(208), { resolution: 1 }),

  ...family('common/ribbon_', tones, (of) => picture(488, 148, () => at(0, 4, ui.ribbon(of)))),
  ...family('common/button_', tones, (of) => button(() => ui.slab(152, 78, of))),
  'common/button_off': button(() => recoloured(ui.slab(152, 78, tone.stone), grey)),
  ...family('common/tab_', { on: tone.leaf, off: tone.cream }, (of) =>
    stretching(120, 74, [40, 34, 40, 38], () => at(0, -2, ui.slab(112, 62, of, 28, 5))),
  ),
  ...family('common/tag_', { ...tones, cream: tone.cream }, (of) =>
    stretching(72, 36, [18, 17, 18, 17], () => ui.tag(68, 32, of)),
  ),
  ...family('common/knob_', { green: tone.leaf, gold: tone.gold, blue: tone.blue }, (of) =>
    picture(104, 110, () => at(0, -3, ui.knob(46, of))),
  ),

  'common/bar': stretching(60, 28, [14, 13, 14, 13], () => ui.barTrack(56, 24)),
  ...family('common/bar_', tones, (of) => stretching(44, 18, [9, 8, 9, 8], () => ui.barFill(42, 16, of))),

  'common/close': picture(84, 88, () => at(0, -2, ui.signButton('cross', tone.red, 37))),
  'common/dot': picture(28, 28, () => ui.dot(12)),
  ...Object.fromEntries(
    signs.map((name) => [`common/sign_${name}`, picture(56, 56, () => at(0, 0, sign(name), 1.1))]),
  ),

  ...family('common/', icons, ui.icon),

  'common/avatar_1': picture(120, 120, () => portrait(people[0]!)),
  'common/avatar_ring': picture(136, 136, () => at(0, -1, ui.ring(60))),
};
