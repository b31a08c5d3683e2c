/*
 * Draws the rivals' pictures from SVG shapes, so no image files are needed for them. Shapes are
 * joined with +, and later ones cover earlier ones; they are drawn about 0,0 with y growing
 * downwards. The larger motifs come first as constants, and the exported record then pairs picture
 * paths with a size and a function that draws.
 */
import { clear, colour, grey, tone } from '#art/colours';
import { cookedPiece } from '#art/dishes';
import { door, pane } from '#art/house';
import { ball, down, recoloured } from '#art/paint';
import { pantry } from '#art/pantry';
import { sparkle, star, tick } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, faded, gleam, path, stroke } from '#art/shapes';
import { cookers } from '#games/restaurant/ui/cookers.art';
import { awning, chefHat, honey } from '#games/restaurant/ui/kit.art';
import { ratedCat, sadStar } from './moods.art';

const SIDES = [-1, 1] as const;

/**
 * Mirrored by side: the brows run from y -14 at the outer end to -6 at the inner one, and that
 * slant makes the face angry. The mouth's control point lies above its ends, so its corners turn
 * down.
 */
const angryFace =
  circle(0, 0, 38, ball(...tone.red), [tone.red[2], 3]) +
  gleam('M-29 -12 Q-24 -30 -6 -32 Q-20 -24 -24 -10Z') +
  each(
    SIDES,
    (side) =>
      circle(side * 13, 1, 4.5, colour.ink) + stroke(`M${side * 23} -14 L${side * 7} -6`, colour.ink, 4.5),
  ) +
  stroke('M-13 22 Q0 9 13 22', colour.ink, 4);

/**
 * Three layers: the filled outline, a pale line inside it without a fill, and the white tick.
 */
const shield =
  path('M0 -44 Q18 -32 38 -32 Q42 24 0 46 Q-42 24 -38 -32 Q-18 -32 0 -44Z', ball(...tone.blue), [
    tone.blue[2],
    3.5,
  ]) +
  path('M0 -33 Q14 -25 29 -23 Q30 17 0 35 Q-30 17 -29 -23 Q-14 -25 0 -33Z', 'none', [
    clear(colour.white, 0.7),
    2.5,
  ]) +
  stroke('M-14 0 L-4 11 L15 -12', colour.white, 8);

/** The rivals' shop has a violet awning, like all their mischief. */
const rivalShop =
  box(0, 16, 96, 72, 5, down('#fffcf3', honey[0]), [honey[2], 3]) +
  at(-23, 52, door(), 0.72) +
  at(21, 27, pane(), 0.8) +
  box(0, -30, 88, 22, 6, down(...honey), [honey[2], 3]) +
  at(0, -10, awning(112, 28, 7, tone.violet)) +
  at(0, -43, chefHat(), 0.4);

/**
 * Three wisps, each rising 27 units from y -22. The t command mirrors the curve before it, which
 * gives the S shape.
 */
const steam = each([-24, -6, 12], (x) => stroke(`M${x} -22 q-7 -8 0 -14 t0 -13`, colour.white, 5));

/**
 * For motifs drawn on a square of 104: a size of 128 enlarges them about 1.23 times, and 84
 * shrinks them to about 0.81.
 */
const icon = (size: number, draw: () => Shapes) => picture(size, size, () => at(0, 0, draw(), size / 104));

/**
 * The tip's background has slices of 18, which hold its corners of radius 13 and leave 8 of 44 in
 * the middle to stretch. The clan house does not go through icon: its awning is 112 wide and would
 * be about 138 after scaling, too wide for a picture of 128.
 */
export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/rating/img_rating_tip_bg': picture(
    44,
    44,
    () => box(0, 0, 42, 42, 13, '#fcd1c8', ['#f6a696', 2]),
    {
      slice: [18, 18, 18, 18],
    },
  ),
  'restaurant/ui/rating/img_rating_face': picture(84, 84, () => angryFace),
  'restaurant/ui/rating/img_release_cat_worried': picture(300, 200, () => ratedCat('worried')),
  'restaurant/ui/rating/img_released_cat_happy': picture(300, 200, () => ratedCat('happy')),
  'restaurant/ui/rating/img_release_star': icon(84, () => star() + at(34, -34, sparkle(), 0.26)),
  'restaurant/ui/rating/img_release_clean': icon(
    84,
    () => at(-10, -8, sadStar(), 0.82) + at(22, 22, tick(), 0.56),
  ),
  'restaurant/ui/rating/img_release_shield': icon(84, () => shield),
  'restaurant/ui/revenge/img_cook_pot': icon(128, () =>
    at(3, 8, cookers.pan(cookedPiece('tri', 'pan')) + steam, 0.95),
  ),
  'restaurant/ui/revenge/img_pot_idle': icon(128, () =>
    faded(0.7, at(3, 0, recoloured(cookers.pan(), grey), 0.95)),
  ),
  'restaurant/ui/revenge/img_clan_house': picture(128, 128, () => at(0, 3, rivalShop)),
  'restaurant/ui/revenge/ic_bug_bottle_lg': icon(170, pantry.bug_jar),
  'restaurant/ui/revenge/ic_rating_coupon_lg': icon(170, pantry.coupon),
};
