import { clear, colour, type Tone, tone } from '#art/colours';
import { bush } from '#art/nature';
import { ball, down, glow } from '#art/paint';
import { sparkle } from '#art/props';
import type { Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, path, shade, stroke } from '#art/shapes';

// The grounds tell a building's level from afar: grass at first, then a brick terrace between bushes, then marble
// with a golden rim between lamps.

/** How wide the pictures of each level are. */
export const WIDTHS = [240, 280, 310];

const terrace = (r: number, y: number, top: Tone, side: Tone): Shapes =>
  path(`M${-r} ${y} v9 A${r} ${r * 0.46} 0 0 0 ${r} ${y + 9} v-9Z`, down(side[0], side[1]), [side[2], 3]) +
  ellipse(0, y, r, r * 0.46, down(top[0], top[1]), [side[2], 3]) +
  ellipse(0, y, r - 9, r * 0.46 - 6, 'none', [clear(side[2], 0.35), 3, '14 8']);

const lamp = (x: number): Shapes =>
  at(
    x,
    14,
    circle(0, -80, 21, glow('#fff2a0e0', '#ffe98000')) +
      stroke('M0 0 V-70', tone.gold[2], 7) +
      stroke('M0 0 V-70', tone.gold[0], 3) +
      box(0, 0, 18, 9, 3, tone.gold[1], [tone.gold[2], 2.4]) +
      circle(0, -80, 11, ball(colour.white, '#fff2a0', tone.gold[1]), [tone.gold[2], 2.4]),
  );

const SPARKLES = [
  [-122, -124, 0.26],
  [118, -146, 0.32],
  [134, -108, 0.16],
] as const;

/** A building on the grounds of its level. */
export function onGrounds(level: number, building: Shapes): Shapes {
  if (level === 1) return building;
  if (level === 2)
    return (
      shade(136, 66, 0.14) +
      terrace(128, 0, tone.cream, tone.wood) +
      building +
      each([-110, 110], (x) => at(x, 44, bush(tone.leaf, 'daisy'), 0.36))
    );
  return (
    shade(152, 74, 0.14) +
    terrace(148, 6, tone.milk, tone.gold) +
    terrace(126, -2, tone.milk, tone.blush) +
    building +
    each([-132, 132], lamp) +
    each([-106, 106], (x) => at(x, 64, bush(tone.pine, 'redRose'), 0.4)) +
    each(SPARKLES, ([x, y, size]) => at(x, y, sparkle('#ffe98f'), size))
  );
}
