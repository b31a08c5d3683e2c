import { helping, MEATS, rawPiece, WAYS } from '#art/dishes';
import { type PictureRecipe, picture } from '#art/recipes';
import { at } from '#art/shapes';

/** The game's own pictures of the fish. A server's dish is compared with them to tell its cut, so they are framed alike. */

const BENCH = 'restaurant/ui/cook/bench';

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  MEATS.flatMap((meat) => [
    [`${BENCH}/img_bench_meat_${meat}`, picture(120, 84, () => at(0, -3, rawPiece(meat), 1.2, -6))],
    ...WAYS.map((way) => [
      `${BENCH}/dish/img_bench_dish_${meat}_${way}`,
      picture(200, 140, () => at(0, -2, helping(meat, way), 1.5)),
    ]),
  ]),
);
