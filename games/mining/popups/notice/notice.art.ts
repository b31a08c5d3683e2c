/*
 * Draws the notice dialog's crest and its little ticket.
 */
import { clear, colour, tone } from '#art/colours';
import { ball, down } from '#art/paint';
import { star } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, each, gleam, path, stroke } from '#art/shapes';
import { iron, pickaxe } from '#games/mining/ui/kit.art';

/** A miner's helmet on two pickaxes. */
const crest = () =>
  each([-1, 1], (side) => at(side * 62, 0, pickaxe(), [side * 1.1, 1.1])) +
  path('M-56 36 Q-58 -36 0 -38 Q58 -36 56 36Z', ball(...tone.gold), [tone.gold[2], 3]) +
  gleam('M-44 10 Q-42 -20 -18 -28 Q-34 -12 -36 10Z', 0.7) +
  box(0, 40, 142, 20, 10, down(...tone.gold), [tone.gold[2], 3]) +
  circle(0, 0, 21, down(...iron), [iron[2], 3]) +
  circle(0, 0, 13, ball(colour.white, '#fff3b0'));

/**
 * The two arcs cut a notch of radius 6 into the middle of each short side, and the pale stroke at
 * x 13 marks off the stub.
 */
const ticket = () =>
  path('M-30 -19 H30 V-6 A6 6 0 0 0 30 6 V19 H-30 V6 A6 6 0 0 0 -30 -6Z', down(...tone.orange), [
    tone.orange[2],
    2.5,
  ]) +
  stroke('M13 -13 V13', clear(colour.white, 0.7), 2) +
  at(-6, 0, star(tone.milk), 0.26);

/**
 * The ticket is 60 by 38 but tilted by 10 degrees, which takes about 66 by 48 before the outline;
 * the picture leaves room for that.
 */
export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/room/dialog/notice_crest': picture(260, 136, crest),
  'mining/ui/room/dialog/notice_ticket_chip': picture(72, 56, () => at(0, 0, ticket(), 1, -10)),
};
