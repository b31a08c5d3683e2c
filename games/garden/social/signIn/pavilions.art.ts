/*
 * Draws the two pavilions of the map, the sign-in badge, the fishing ticket and a shaking red
 * packet. A drawing is a string of shapes joined with +, and what comes later covers what came
 * before, so the order of the terms is the depth. As in SVG, y grows downwards here, while in the
 * prefabs a greater y is higher up. The pavilion prefab asks for its sprites by the keys of
 * pictures, so both must change together.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { flowers } from '#art/flowers';
import { roof } from '#art/house';
import { sway } from '#art/motion';
import { across, ball, down, glow } from '#art/paint';
import { heart, redPacket } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, shade, stroke } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { knob } from '#art/ui';
import { FOUNDATION } from '#games/garden/scene/map/places.art';

/** An open pavilion on (0, 0) with something under its roof. */
export const pavilion = (tiles: Tone, inside: Shapes): Shapes => {
  // The foot stands on the given point, and the shaft rises from there to 94 above it.
  const post = (x: number, y: number) =>
    at(
      x,
      y,
      box(0, -46, 11, 96, 4, across(...tone.milk), [tone.milk[2], 2.6]) +
        box(0, 0, 19, 9, 3, tone.stone[0], [tone.stone[2], 2.2]),
    );
  // A rhombus twice as wide as it is high, on a rim 11 thick: w = 100 gives 200 by 100. The rim is
  // painted first and the top over it.
  const step = (w: number, y: number) =>
    at(
      0,
      y,
      path(
        `M${-w} 0 L0 ${w / 2} L${w} 0 V11 L0 ${w / 2 + 11} L${-w} 11Z`,
        across(tone.stone[0], tone.stone[1]),
        [tone.stone[2], 3],
      ) +
        path(`M${-w} 0 L0 ${-w / 2} L${w} 0 L0 ${w / 2}Z`, down('#ffffff', tone.stone[0]), [
          tone.stone[2],
          3,
        ]),
    );
  // Painted from back to front: shadow and steps, the rear post, the two at the sides, what is
  // inside, the front posts, then the roof over their upper ends. If the inside came after the
  // front posts, it would cover them.
  return (
    shade(112, 46) +
    step(100, 0) +
    step(84, -12) +
    post(0, -48) +
    each([-72, 72], (x) => post(x, -13)) +
    at(0, -2, inside) +
    each([-42, 42], (x) => post(x, 4)) +
    at(0, -13, roof({ a: 76, b: 76, eaves: 100, height: 52, of: tiles, over: 9, shape: 'tent' })) +
    circle(0, -170, 8, ball(...tone.gold), [tone.gold[2], 2.6]) +
    each(
      [
        [-54, -118, 0.2],
        [-27, -104, 0.22],
        [27, -104, 0.22],
        [54, -118, 0.2],
      ] as const,
      ([x, y, size], i) => at(x, y, flowers[i % 2 ? 'daisy' : 'pinkRose'](), size),
    )
  );
};

/** A calendar on an easel. */
const calendar =
  stroke('M-18 22 L-8 -34 M18 22 L8 -34', tone.wood[2], 6) +
  box(0, -22, 50, 54, 6, down('#ffffff', '#fff0dc'), [tone.rose[2], 3]) +
  box(0, -43, 50, 14, 5, down(...tone.rose), [tone.rose[2], 3]) +
  each([-12, 12], (x) => stroke(`M${x} -53 V-44`, tone.stone[2], 4)) +
  at(0, -17, heart(), 0.3);

/**
 * The glow comes first, to lie behind the microphone.
 */
const microphone =
  circle(0, -40, 40, glow('#fff2a0c0', '#ffe98000')) +
  stroke('M0 20 V-22', tone.slate[1], 6) +
  ellipse(0, 20, 17, 7, tone.slate[1], [tone.slate[2], 2.5]) +
  path('M-9 -34 H9 L6 -12 H-6Z', across(...tone.gold), [tone.gold[2], 2.6]) +
  circle(0, -48, 17, ball(...tone.stone), [tone.stone[2], 3]) +
  stroke('M-14 -55 H14 M-16 -47 H16 M-14 -40 H14 M-7 -62 V-33 M7 -62 V-33', clear(tone.stone[2], 0.6), 2) +
  circle(-6, -55, 4, clear(colour.white, 0.9));

/** A ticket with a notch at each end. */
const fishingTicket = (): Shapes =>
  path(
    'M-58 -38 H58 Q64 -38 64 -32 V-11 A11 11 0 0 0 64 11 V32 Q64 38 58 38 H-58 Q-64 38 -64 32 V11 A11 11 0 0 0 -64 -11 V-32 Q-64 -38 -58 -38Z',
    down(tone.gold[0], tone.gold[1]),
    [tone.gold[2], 3],
  ) +
  box(0, 0, 96, 60, 10, down('#ffffff', tone.water[0]), [tone.gold[2], 2, '5 5']) +
  at(0, 0, fish(), 0.72);

/**
 * Both pavilions share one size and one foundation, so they stand alike on the map.
 */
const building = (draw: () => Shapes) => picture(232, 250, () => at(0, FOUNDATION, draw()));

export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/map/sign_pavilion': building(() => pavilion(tone.rose, calendar)),
  'daduzaru/map/mic_pavilion': building(() => pavilion(tone.violet, microphone)),
  'daduzaru/map/sign_badge': picture(76, 80, () =>
    at(0, -2, knob(33, tone.gold) + at(0, 0, redPacket(), 0.5, 10)),
  ),
  'daduzaru/signin/fishing_ticket': picture(140, 96, () => at(0, 0, fishingTicket(), 1, -5)),
};

/**
 * The last key, 0 at 2.4, keeps the packet at rest for about 1.4 seconds after the shaking.
 */
export const skeletons: Record<string, SkeletonRecipe> = {
  // Shakes for a second, then rests for longer.
  'spine/daduzaru/effects/mic_red_packet/red_packet': {
    parts: { packet: picture(56, 60, () => at(0, 0, redPacket(), 0.54)) },
    bones: { packet: {} },
    slots: { packet: { bone: 'packet', shows: 'packet' } },
    animations: { redPacket: { bones: { packet: { turn: [...sway(14, 0, 1, 0.3), [2.4, 0]] } } } },
  },
};
