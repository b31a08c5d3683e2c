/*
 * Makes the pictures for the row of entries: three things on equal glass cards, and two chips that
 * differ in tone alone. The things are passed as functions, so nothing is drawn until a card's
 * recipe runs.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { down } from '#art/paint';
import { redPacket, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, path, stroke } from '#art/shapes';
import { nameplate } from '#games/mining/room/mic/seat/seats.art';

const ART = 'mining/room/entries';

/** A thing on a card of dark glass, with room for a caption below. */
const entry = (thing: () => Shapes) =>
  picture(
    88,
    108,
    () =>
      box(0, 0, 85, 105, 22, clear('#1e1440', 0.68), [clear(colour.white, 0.28), 2]) + at(0, -16, thing()),
  );

/**
 * Painted from back to front: the cap's body, the board over it, then the cord with its tassel.
 */
const graduationCap = (): Shapes =>
  path('M-17 0 V14 Q0 24 17 14 V0Z', down(tone.indigo[1], tone.indigo[2]), [tone.indigo[2], 2]) +
  path('M0 -18 L30 -5 L0 8 L-30 -5Z', down(tone.indigo[0], tone.indigo[1]), [tone.indigo[2], 2]) +
  stroke('M0 -5 L23 0 V12', tone.gold[1], 2.5) +
  circle(23, 15, 4, down(...tone.gold));

/**
 * The slice keeps 26 at the left and right ends unstretched and leaves 44 of the 96 to give way,
 * so the chip can change its width without bending its ends.
 */
const chip = (of: Tone) => picture(96, 44, () => nameplate(92, 36, of), { slice: [26, 0, 26, 0] });

export const pictures: Record<string, PictureRecipe> = {
  [`${ART}/red_packet`]: entry(() => at(0, 0, redPacket(), 0.52)),
  [`${ART}/host_task`]: entry(() => at(0, 0, trophy(), 0.58)),
  [`${ART}/graduation`]: entry(graduationCap),
  [`${ART}/mentor_shoutu`]: chip(tone.orange),
  [`${ART}/mentor_baishi`]: chip(tone.violet),
};
