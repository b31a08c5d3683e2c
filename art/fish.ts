import { clear, colour, type Tone, tone } from './colours';
import { ball, down } from './paint';
import type { Shapes } from './recipes';
import { circle, each, ellipse, faded, path, stroke } from './shapes';

/**
 * A fish that swims to the left, 110 units long around (0, 0). `fins` is the tone of fins and tail;
 * `marks` go on its skin.
 */
export const fish = (of: Tone = tone.blue, fins: Tone = tone.gold, marks: Shapes = ''): Shapes =>
  path('M30 0 Q44 -30 54 -28 Q48 0 54 28 Q44 30 30 0Z', down(fins[0], fins[1]), [fins[2], 3]) +
  path('M-14 -22 Q4 -46 30 -18Z', down(fins[0], fins[1]), [fins[2], 3]) +
  path('M-4 24 Q8 42 22 20Z', down(fins[1], fins[2]), [fins[2], 3]) +
  path('M-54 2 Q-38 -32 4 -28 Q30 -24 38 0 Q30 24 2 28 Q-38 32 -54 2Z', ball(...of), [of[2], 3]) +
  marks +
  faded(0.4, path('M-46 8 Q-30 26 2 25 Q26 22 35 4 Q24 14 0 15 Q-28 17 -46 8Z', colour.white)) +
  stroke('M-20 -25 Q-9 0 -20 26', clear(of[2], 0.6), 3) +
  each(
    [
      [2, -8],
      [16, -4],
      [4, 8],
      [18, 9],
    ] as const,
    ([x, y]) => stroke(`M${x} ${y - 4} Q${x + 6} ${y} ${x} ${y + 4}`, clear(of[2], 0.55), 2.4),
  ) +
  path('M-8 0 Q8 -6 10 9 Q-2 13 -8 0Z', down(fins[0], fins[1]), [fins[2], 2.4]) +
  circle(-34, -6, 7.5, colour.white, [of[2], 2]) +
  circle(-35.5, -5, 4, '#33303a') +
  circle(-37, -7, 1.5, colour.white) +
  ellipse(-30, 7, 4, 2.6, clear('#ff7d7d', 0.45)) +
  stroke('M-50 8 Q-45 13 -39 10', of[2], 2.6);
