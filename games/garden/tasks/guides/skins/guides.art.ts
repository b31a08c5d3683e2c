/*
 * Draws the pictures of the guides from vector shapes. Each drawing is a chain of shapes joined
 * with `+`, and what comes later is painted over what came before, so the order of the parts
 * matters. Helpers build the cat, the bubble and the medals; `pictures` gives each picture its
 * name and size and keeps the drawing in a function. The origin is the middle of a picture and y
 * grows downwards.
 */
import { catHead } from '#art/cat';
import { clear, colour, grey, type Tone, tone } from '#art/colours';
import { flowers } from '#art/flowers';
import { ball, down, recoloured } from '#art/paint';
import { leaf, plant } from '#art/plants';
import { basket, coin, hammer, pointer, redPacket, sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, circle, each, ellipse, faded, path, sticker, stroke } from '#art/shapes';

/**
 * Brim, crown, band and flower, from back to front. The band's lower curve repeats the crown's,
 * from (-22, -36) through the same bend to (22, -36), so the two end flush.
 */
const strawHat =
  ellipse(0, -33, 46, 11, down(...tone.gold), [tone.gold[2], 2.5]) +
  path('M-22 -36 Q-22 -60 0 -60 Q22 -60 22 -36 Q0 -29 -22 -36Z', ball(...tone.gold), [tone.gold[2], 2.5]) +
  path('M-22 -36 Q0 -29 22 -36 L21 -44 Q0 -37 -21 -44Z', tone.pink[1], [tone.pink[2], 1.5]) +
  at(17, -41, flowers.calendula(), 0.2);

/** The cat that shows newcomers around: the butler's kin, in a straw hat, waving. */
function guideCat(): Shapes {
  const fur = tone.orange;
  const line = [fur[2], 3] as const;
  // The dark stroke is 6 wider than the fur on top of it, which leaves an outline of 3 on either
  // side.
  const limb = (d: string, width: number) => stroke(d, fur[2], width + 6) + stroke(d, fur[1], width);
  // The limbs come first so that the body hides their inner ends, and the head comes last so that
  // it covers the top of the body.
  return (
    limb('M-28 -12 Q-58 -14 -53 -42 Q-49 -56 -39 -51', 11) +
    limb('M20 -46 Q44 -50 52 -72', 14) +
    circle(53, -76, 11, '#fff8ec', line) +
    circle(53, -75, 4.5, colour.blush) +
    path('M-32 0 Q-38 -62 0 -70 Q38 -62 32 0 Q0 10 -32 0Z', ball(...fur), line) +
    path('M-19 -46 H19 L25 -8 Q0 0 -25 -8Z', down(...tone.leaf), [tone.leaf[2], 2.5]) +
    path('M-10 -28 H10 Q10 -14 0 -14 Q-10 -14 -10 -28Z', tone.leaf[0], [tone.leaf[2], 2]) +
    each([-16, 16], (x) => ellipse(x, 0, 13, 9, '#fff8ec', line)) +
    ellipse(-25, -34, 9, 10, '#fff8ec', line) +
    at(0, -94, catHead(fur, tone.pink) + at(0, 1, strawHat, 0.86, 4), 0.92, -5)
  );
}

/** A speech bubble whose tip points left. Only its width stretches, so the tip keeps its form. */
function bubble(): Shapes {
  const form =
    'M-22 -60 H36 Q74 -60 74 -22 V16 Q74 54 36 54 H-22 Q-54 54 -58 22 L-77 10 L-58 -6 V-22 Q-58 -60 -22 -60Z';
  // The lower copy is the shadow. Its edge comes down to 54 + 6 + 2 = 62, within the 64 that the
  // picture has below its middle.
  return (
    at(0, 6, path(form, tone.cream[2], [tone.cream[2], 4])) +
    path(form, down('#ffffff', '#fff3d6'), [colour.line, 4])
  );
}

/**
 * The disc at the back sits 3 lower and reaches 51 down, within the 53 that a picture 106 high has
 * below its middle.
 */
const medal = (of: Tone, inside: Shapes): Shapes =>
  circle(0, 3, 48, of[2]) +
  circle(0, 0, 47, ball(...of), [of[2], 3]) +
  circle(0, 0, 38, down('#ffffff', '#fff0d2')) +
  inside;

/**
 * The keys become part of the picture names, as in `guide_v2_progress_icon_plant_active`. Each
 * drawing also serves for the grey twin, so the two keep the same form.
 */
const medals = {
  plant: () => medal(tone.leaf, at(0, 30, plant('tulip', 'bloom'), 0.42)),
  harvest: () => medal(tone.gold, at(0, -1, basket(), 0.6)),
  build: () => medal(tone.blue, at(0, 0, hammer(), 0.6)),
};

/**
 * Prefabs name their sprites with this prefix, as in `daduzaru/guide_v2/window_tip`, so both have
 * to change together.
 */
const PATH = 'daduzaru/guide_v2/';

export const pictures: Record<string, PictureRecipe> = {
  [`${PATH}hand`]: picture(
    160,
    176,
    () =>
      at(
        5,
        7,
        faded(
          0.25,
          recoloured(pointer(), () => colour.ink),
        ),
        1.5,
      ) + at(0, 0, pointer(), 1.5),
  ),
  [`${PATH}tap_ring`]: picture(
    92,
    92,
    () =>
      circle(0, 0, 42, clear(colour.white, 0.2), [clear(tone.gold[0], 0.7), 4]) +
      circle(0, 0, 24, clear(colour.white, 0.35), [tone.gold[0], 5]),
  ),
  // The white rim lifts it off the dim.
  [`${PATH}cat`]: picture(210, 250, () => at(-3, 102, sticker(at(0, 0, guideCat(), 1.42), 5))),
  [`${PATH}bubble`]: picture(160, 128, bubble, { slice: [64, 62, 48, 62] }),
  [`${PATH}window_tip`]: picture(72, 56, () =>
    path('M-30 -24 H30 L4 22 Q0 27 -4 22Z', down(tone.wood[1], tone.wood[2]), [tone.wood[2], 3]),
  ),
  [`${PATH}red_packets`]: picture(
    160,
    150,
    () =>
      at(-24, 0, redPacket(), 0.9, -18) +
      at(16, -4, redPacket(), 1.12, 12) +
      at(-34, 44, coin(), 0.42) +
      at(44, 48, coin(), 0.34) +
      at(-54, -48, sparkle(), 0.34) +
      at(64, -54, sparkle(), 0.24),
  ),
  [`${PATH}sprig`]: picture(
    72,
    52,
    () =>
      each([60, 115], (turn) => at(-10, 2, leaf(40, 16), 1, turn)) + at(-12, 0, flowers.calendula(), 0.38),
  ),
  [`${PATH}done`]: picture(
    46,
    46,
    () =>
      circle(0, 0, 20, ball(...tone.leaf), [colour.white, 4]) + stroke('M-9 0 L-3 7 L10 -7', colour.white, 5),
  ),
  ...Object.fromEntries(
    Object.entries(medals).flatMap(([name, draw]) => [
      [`${PATH}guide_v2_progress_icon_${name}_active`, picture(104, 106, draw)],
      [`${PATH}guide_v2_progress_icon_${name}_grey`, picture(104, 106, () => recoloured(draw(), grey))],
    ]),
  ),
};
