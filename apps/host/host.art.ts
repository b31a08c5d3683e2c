import { people, portrait } from '#art/faces';
import { basket, hammer, magnifier } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { icon } from '#art/ui';

/** What only the stand-in shows: its people's faces, but for the first, which every game has, and its menus' signs. */
export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(
    people.slice(1).map((who, i) => [`common/avatar_${i + 2}`, picture(120, 120, () => portrait(who))]),
  ),
  'common/basket': icon(basket),
  'common/hammer': icon(hammer),
  'common/magnifier': icon(magnifier),
};
