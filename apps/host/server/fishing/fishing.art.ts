/*
 * Builds a picture recipe for each kind of fish by adding bands, patches or stars to a common fish
 * shape. The helpers return shapes that are joined with +, and the last statement names the
 * results by their position.
 */
import { colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, each, ellipse, path } from '#art/shapes';

/** The pictures of the fish, which a real server would keep. Their colours are those of the pond's models. */

const bands = (paint: string): Shapes =>
  path('M0 -26 Q10 -26 13 -23 Q22 0 13 24 Q8 26 2 26 Q11 0 0 -26Z', paint) +
  path('M24 -17 Q30 -12 32 -8 V8 Q29 14 24 17 Q28 0 24 -17Z', paint);

const patches = (paint: string): Shapes =>
  ellipse(-24, -19, 11, 5.5, paint) + ellipse(6, -16, 13, 9, paint) + ellipse(25, 2, 7, 9, paint);

/**
 * Each place is x, y and size, measured from the fish's middle: [-44, -34, 0.7] is a smaller star
 * up and to the left.
 */
const stars = (...places: [x: number, y: number, size: number][]): Shapes =>
  each(places, ([x, y, size]) =>
    at(x, y, path('M0 -10 Q1 -1 10 0 Q1 1 0 10 Q-1 1 -10 0 Q-1 -1 0 -10Z', '#fff6b8'), size),
  );

const starlit: Tone = ['#8a86ff', '#4436b8', '#251a70'];
const pearl: Tone = [colour.white, '#fff3ea', '#c9806f'];

/**
 * In the same order as the catalogue's rows, because only the position links a drawing to its
 * fish: index 0 becomes fish_1.
 */
const kinds: (() => Shapes)[] = [
  () => fish(tone.orange, tone.gold, bands('#fffaf0')),
  () => fish(tone.pink, tone.pink),
  () => fish(tone.gold, tone.orange, bands('#ff8a2e')),
  () => fish(pearl, tone.red, patches(tone.red[1])),
  () => fish(tone.blue, tone.gold) + stars([-44, -34, 0.7]),
  () => fish(tone.violet, tone.pink) + stars([-44, -34, 0.8], [40, 38, 0.6]),
  () =>
    fish(starlit, tone.blue) +
    stars([-44, -34, 0.9], [40, 38, 0.7], [-4, -16, 0.5], [22, -8, 0.6], [16, 14, 0.4]),
];

export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  kinds.map((draw, i) => [`fishing/fish_${i + 1}`, picture(240, 200, () => at(0, 0, draw(), 2))]),
);
