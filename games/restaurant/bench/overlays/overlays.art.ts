import { clear, colour, tone } from '#art/colours';
import { down } from '#art/paint';
import { kitchenFishes, pantry } from '#art/pantry';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, stroke } from '#art/shapes';
import { card, knob, tag } from '#art/ui';

const ADD = 'restaurant/ui/cook/add/img_cook_';

const ware = (draw: () => Shapes) => picture(140, 140, () => at(0, 0, draw(), 1.36));
const fish = (draw: () => Shapes) => picture(144, 112, () => at(0, 2, draw(), 1.15));
const stretching = (draw: () => Shapes) => picture(84, 88, draw, { slice: [34, 34, 34, 38] });

export const pictures: Record<string, PictureRecipe> = {
  [`${ADD}plate_blue_grid`]: ware(pantry.plate_grid),
  [`${ADD}plate_flower`]: ware(pantry.plate_flower),
  [`${ADD}plate_ornate`]: ware(pantry.plate_gold),
  [`${ADD}season_butter`]: ware(pantry.butter),
  [`${ADD}season_wasabi`]: ware(pantry.wasabi),
  [`${ADD}season_rosemary`]: ware(pantry.rosemary),
  [`${ADD}fish_supreme`]: fish(kitchenFishes.supreme),
  [`${ADD}fish_rainbow`]: fish(kitchenFishes.rainbow),
  [`${ADD}add_card_normal`]: stretching(() => at(0, -2, card(76, 76))),
  [`${ADD}add_card_selected`]: stretching(
    () =>
      box(0, 2, 78, 78, 25, tone.orange[2]) +
      box(0, -2, 76, 76, 24, down('#fffbe4', '#ffe9a8'), [tone.orange[1], 6]),
  ),
  [`${ADD}add_badge_green`]: picture(92, 40, () => tag(88, 36, tone.leaf)),
  [`${ADD}add_badge_orange`]: picture(92, 40, () => tag(88, 36, tone.orange)),
  [`${ADD}add_check`]: picture(56, 58, () =>
    at(0, -2, knob(22, tone.leaf) + stroke('M-10 0 L-3 8 L11 -8', colour.white, 5.5)),
  ),
  [`${ADD}add_info`]: picture(
    28,
    28,
    () =>
      circle(0, 0, 12, tone.orange[1], [clear(tone.orange[2], 0.8), 2]) +
      stroke('M0 -1 V6', colour.white, 3.5) +
      circle(0, -6, 2.2, colour.white),
  ),
};
