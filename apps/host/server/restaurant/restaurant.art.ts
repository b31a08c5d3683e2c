/*
 * Builds a table of picture recipes, each with a size and a drawing function, for every meat raw
 * and in every way of cooking, and for the fishes and wares of the pantry.
 */
import { dish, helping, MEATS, rawPiece, WAYS } from '#art/dishes';
import { kitchenFishes, pantry } from '#art/pantry';
import { type PictureRecipe, picture } from '#art/recipes';
import { at } from '#art/shapes';

/** The pictures of dishes, fish and wares, which a real server would keep. */

const named: (readonly [string, PictureRecipe])[] = [
  ...MEATS.flatMap((meat) => [
    [`meat_${meat}`, picture(120, 84, () => at(0, -3, rawPiece(meat), 1.2, -6))] as const,
    ...WAYS.flatMap((way) => [
      [`cooked_${meat}_${way}`, picture(200, 140, () => at(0, -2, helping(meat, way), 1.5))] as const,
      [`dish_${meat}_${way}`, picture(200, 160, () => dish(meat, way))] as const,
    ]),
  ]),
  ...Object.entries(kitchenFishes).map(
    ([name, draw]) => [`fish_${name}`, picture(240, 200, () => at(0, 0, draw(), 2))] as const,
  ),
  ...Object.entries(pantry).map(
    ([name, draw]) => [name, picture(200, 200, () => at(0, 0, draw(), 2))] as const,
  ),
];

/**
 * The names are keys: should two entries share one, the later would replace the earlier. Pantry
 * wares come last and carry no prefix of their own.
 */
export const pictures = Object.fromEntries(named.map(([name, recipe]) => [`restaurant/${name}`, recipe]));
