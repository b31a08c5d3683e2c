import { colour, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { sparkle, starForm } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, each, faded, path, stroke } from '#art/shapes';

const NAVY = '#1d4f8c';
export const YELLOW: Tone = ['#fff7b0', '#ffe14d', '#d9a514'];

/** The marker's way on a gauge 600 wide; see `GAUGE_ARC`. */
const [PIVOT, RADIUS, SWEEP] = [744, 764, 40.04];

/** Each grade's zone by how far it reaches from the middle, the widest first. */
const ZONES: [reach: number, of: Tone][] = [
  [0.35, tone.leaf],
  [0.2, YELLOW],
  [0.08, tone.orange],
];

/** The place of a marker position, so far outside the arc. */
function pointAt(position: number, out = 0): [number, number] {
  const angle = ((position - 0.5) * SWEEP * Math.PI) / 180;
  return [(RADIUS + out) * Math.sin(angle), PIVOT - (RADIUS + out) * Math.cos(angle)];
}

const arc = (reach: number, out = 0) =>
  `M${pointAt(0.5 - reach, out)} A${RADIUS + out} ${RADIUS + out} 0 0 1 ${pointAt(0.5 + reach, out)}`;

function zone([reach, of]: [number, Tone]): Shapes {
  const back = `L${pointAt(0.5 + reach, -14)} A${RADIUS} ${RADIUS} 0 0 0 ${pointAt(0.5 - reach, -14)}Z`;
  return path(`${arc(reach, 14)} ${back}`, of[1], [colour.white, 2]);
}

/** A gauge in a frame of this colour. */
export const gaugePicture = (frame: string): PictureRecipe =>
  picture(
    600,
    112,
    () =>
      stroke(arc(0.5), colour.white, 48) +
      stroke(arc(0.5), frame, 42) +
      stroke(arc(0.5), tone.red[1], 28) +
      each(ZONES, zone) +
      faded(0.45, stroke(arc(0.5, 7), colour.white, 6)) +
      faded(0.15, stroke(arc(0.5, -11), colour.ink, 5)) +
      at(...pointAt(0.5), path(starForm(11), colour.white)),
  );

const marker = (fill: string, line: string) =>
  picture(46, 132, () => path('M0 -36 L-19 -61 H19 L0 -36 L8 -24 V40 L0 62 L-8 40 V-24Z', fill, [line, 5]));

const gradeTip = (of: Tone, points: number, sparkles: number) =>
  picture(
    168,
    103,
    () =>
      at(0, 0, path(starForm(76, points, 0.8), ball(...of), [colour.white, 5]), [1, 0.62]) +
      each([at(-66, -32, sparkle(), 0.32), at(68, 30, sparkle(), 0.26)].slice(0, sparkles), (one) => one),
  );

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/gauge/cast_gauge_01': gaugePicture(NAVY),
  'fishing/ui/gauge/gauge_marker': marker(across(colour.white, colour.white, '#d6f5ff'), NAVY),
  'fishing/ui/gauge/gauge_marker_gold': marker(down(tone.gold[0], tone.gold[1]), '#8a4a08'),
  'fishing/ui/gauge/gauge_tip_perfect': gradeTip(tone.orange, 14, 2),
  'fishing/ui/gauge/gauge_tip_great': gradeTip(YELLOW, 12, 1),
  'fishing/ui/gauge/gauge_tip_normal': gradeTip(tone.leaf, 10, 0),
  'fishing/ui/gauge/gauge_tip_miss': gradeTip(tone.red, 8, 0),
};
