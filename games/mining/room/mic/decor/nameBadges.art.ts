/*
 * Draws the small pictures that stand beside names: tags with a row of signs, and two plain
 * ornaments. The badges' widths are repeated in BADGE_WIDTHS of namePieces.ts for the same height
 * of 28, so both have to change together.
 */
import { type Tone, tone } from '#art/colours';
import { crown, heart, leafSign, star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, each } from '#art/shapes';
import { sign } from '#art/signs';
import { tag } from '#art/ui';

const ART = 'mining/room/chat';

/** A tag with small signs in a row. A sprout stands for a newcomer. */
const badge = (width: number, of: Tone, signs: readonly Shapes[]) =>
  picture(
    width,
    28,
    () => tag(width - 3, 24, of) + each(signs, (one, i) => at(24 * (i - (signs.length - 1) / 2), 0, one)),
  );

const sprout = at(0, 0, leafSign(), 0.2);
const smallStar = at(0, 0, star(), 0.18);

/**
 * Signs in a badge stand 24 apart around its middle: three at -24, 0 and 24, two at -12 and 12, a
 * single one at 0.
 */
export const pictures: Record<string, PictureRecipe> = {
  [`${ART}/ic_mentor_can_accept_student`]: badge(78, tone.violet, [
    at(0, 0, crown(), 0.2),
    at(0, 0, sign('people', tone.violet), 0.44),
  ]),
  [`${ART}/ic_fishing_meng_new`]: badge(89.25, tone.blue, [smallStar, sprout, smallStar]),
  [`${ART}/public_live_ic_new_flag`]: badge(38.8, tone.cream, [sprout]),
  [`${ART}/ic_naming_cp_decoration`]: picture(36, 36, () => at(0, 0, heart(), 0.3)),
  [`${ART}/ic_naming_friend_decoration`]: picture(36, 36, () => at(0, 0, star(tone.blue), 0.3)),
};
