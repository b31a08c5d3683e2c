/*
 * Paints the pictures of the hub page as vector shapes: the house front, the wall, the section
 * panel and the buttons. Shapes are strings joined with +, and what comes later is painted over
 * what came before. Most coordinates are measured from the middle of a picture, with y growing
 * downwards, so a picture 340 high spans -170 to 170.
 */
import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { ball, down, glow } from '#art/paint';
import { kitchenFishes } from '#art/pantry';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, path, stroke } from '#art/shapes';
import { sign } from '#art/signs';
import { knob, rays, signButton } from '#art/ui';
import { hatAndTools, orderPad } from '#games/restaurant/shell/float/float.art';
import { awning, honey, tomato } from '#games/restaurant/ui/kit.art';

const WALL = '#ffdfae';

/**
 * The cord starts 120 above the lantern's middle. Placed at y = -76 on the front, it begins at
 * -196, beyond the picture's edge at -170, and so seems to hang from somewhere above.
 */
const lantern = (): Shapes =>
  stroke('M0 -120 V-30', honey[2], 3) +
  ellipse(0, 0, 62, 62, glow('#ffd75a90', '#ffd75a00')) +
  ellipse(0, 0, 32, 28, ball(...tomato), [tomato[2], 2.5]) +
  ellipse(0, 0, 15, 28, 'none', [clear(tone.gold[0], 0.7), 2]) +
  each([-29, 29], (y) => box(0, y, 26, 7, 3, tone.gold[1], [tone.gold[2], 1.5])) +
  stroke('M0 33 V48', tone.gold[1], 4);

/** The front of the house: boards behind the sign, and an awning over the page. */
const front = (): Shapes =>
  box(0, -65, 720, 210, 0, down('#6b3519', '#a3602f')) +
  each([-300, -200, -100, 0, 100, 200, 300], (x) => stroke(`M${x} -170 V30`, clear('#3a1408', 0.22), 3)) +
  at(304, -76, lantern()) +
  box(0, 64, 720, 70, 0, down(clear('#96562a', 0.5), clear('#96562a', 0))) +
  at(0, 42, awning(720, 60, 13)) +
  box(0, 12, 730, 12, 0, down(...honey), [honey[2], 2.5]);

/** The tab lies within the upper left corner, which doesn't stretch. */
const section = (): Shapes =>
  box(0, 3, 334, 130, 26, clear(honey[2], 0.3)) +
  box(0, -2, 334, 130, 26, '#fffaf0', [honey[1], 3]) +
  path('M-167 -41 Q-167 -67 -141 -67 H92 L76 -22 Q71 -9 56 -9 H-167Z', down(tomato[0], tomato[1]), [
    tomato[2],
    3,
  ]);

/**
 * A darker box lies 6 lower than the face and shows as a rim beneath it.
 */
function rankCard(of: Tone): Shapes {
  // Kept in a variable because it serves twice, as the painted face and as the outline that clips
  // the rays.
  const face = box(0, -3, 304, 208, 22, down(mix(of[0], of[1], 0.55), mix(of[0], colour.white, 0.5)), [
    of[2],
    3,
  ]);
  // The rays reach 190 from a point above the middle, far past the card's edges, hence the
  // clipping.
  return box(0, 3, 304, 208, 22, of[2]) + face + clipped(face, at(0, -54, rays(190, colour.white)));
}

/**
 * The drawing is passed as a function, so it is made along with the rest of the button when the
 * picture is painted.
 */
const entry = (of: Tone, thing: () => Shapes) =>
  picture(108, 112, () => circle(0, 2, 50, of[2]) + at(0, -2, knob(46, of) + thing()));

/**
 * The section's slice must cover its tab, which ends 262 from the left and 61 from the top of the
 * picture; the margins of 270 and 66 leave a little room for the outline.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/hub/img_hub_front': picture(720, 340, front),
  'restaurant/ui/hub/img_hub_wall': picture(16, 16, () => box(0, 0, 16, 16, 0, WALL), {
    slice: [6, 6, 6, 6],
  }),
  'restaurant/ui/hub/img_hub_section': picture(340, 140, section, { slice: [270, 66, 40, 40] }),
  'restaurant/ui/hub/btn_hub_back': picture(76, 78, () => at(0, -2, signButton('back', tone.orange, 33))),
  'restaurant/ui/hub/btn_hub_rank_family': picture(310, 220, () => rankCard(tone.gold)),
  'restaurant/ui/hub/btn_hub_rank_personal': picture(310, 220, () => rankCard(tone.blue)),
  'restaurant/ui/hub/btn_hub_rules': entry(tone.violet, () => at(0, 0, sign('question', tone.violet), 1.6)),
  'restaurant/ui/hub/btn_hub_cook': entry(tone.orange, hatAndTools),
  'restaurant/ui/hub/btn_hub_fish': entry(tone.blue, () => at(0, 0, kitchenFishes.salmon(), 0.7, -12)),
  'restaurant/ui/hub/btn_hub_order': entry(tone.teal, () => at(0, 0, orderPad(), 0.95, -8)),
};
