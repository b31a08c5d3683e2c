import { colour, type Tone, tone } from './colours';
import { ball, down } from './paint';
import type { Shapes } from './recipes';
import { circle, each, ellipse, path, stroke } from './shapes';

/** The head of the butler, a cat with a bow tie, in a box of 100 units around (0, 0). */
export function catHead(fur: Tone = tone.orange, bow: Tone = tone.rose): Shapes {
  const [, full, deep] = fur;
  const line = [deep, 3] as const;
  return (
    each([-1, 1], (side) =>
      [
        path(`M${side * 36} -2 L${side * 35} -45 Q${side * 16} -42 ${side * 7} -28Z`, down(...fur), line),
        path(`M${side * 30} -18 L${side * 30} -35 Q${side * 20} -32 ${side * 15} -25Z`, colour.blush),
      ].join(''),
    ) +
    ellipse(0, 3, 41, 34, ball(fur[0], full, deep), line) +
    stroke('M-9 -28 V-19 M0 -30 V-17 M9 -28 V-19', deep, 4) +
    ellipse(0, 16, 21, 14, '#fff8ec') +
    each([-1, 1], (side) =>
      [
        ellipse(side * 17, 0, 6, 8, colour.ink),
        circle(side * 17 - 2, -3, 2.4, colour.white),
        ellipse(side * 30, 12, 6, 4, colour.blush),
      ].join(''),
    ) +
    path('M-5 8 H5 L0 14Z', tone.rose[1], [tone.rose[2], 1.5]) +
    stroke('M0 14 Q-3 21 -10 18 M0 14 Q3 21 10 18', colour.ink, 2.6) +
    path('M0 40 L-21 29 Q-26 40 -21 51Z M0 40 L21 29 Q26 40 21 51Z', down(...bow), [bow[2], 2.5]) +
    circle(0, 40, 6, ball(...bow), [bow[2], 2.5])
  );
}
