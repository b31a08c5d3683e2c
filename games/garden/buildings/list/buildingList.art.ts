/*
 * Draws the backdrop of a building's card and registers it under its resource path. Sky, clouds,
 * hill and grass are clipped to a rounded box, and the border is laid on top afterwards.
 */
import { colour, mix, tone } from '#art/colours';
import { cloud, grass } from '#art/nature';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, clipped, each, ellipse } from '#art/shapes';

/** Sky and a hill, on which a card's building stands. */
const lawn = () =>
  clipped(
    box(0, 0, 276, 200, 18, colour.white),
    box(0, 0, 276, 200, 0, down('#bfe8fc', '#eefaff')) +
      at(-92, -58, cloud(), 0.36) +
      at(98, -34, cloud(), 0.28) +
      ellipse(0, 110, 230, 104, down(tone.leaf[0], mix(tone.leaf[0], tone.leaf[1], 0.8))) +
      each([-116, 112], (x, i) => at(x, 70 + 16 * i, grass(), 0.7)),
  ) + box(0, 0, 276, 200, 18, 'none', ['#e5be84', 3]);

/**
 * The canvas is 4 units larger each way than the 276 by 200 box, which leaves its 3 wide border
 * room at the edge.
 */
export const pictures: Record<string, PictureRecipe> = {
  'daduzaru/buildingshop/garden_building_card_lawn': picture(280, 204, lawn),
};
