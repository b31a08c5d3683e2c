import { tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, each } from '#art/shapes';
import { slab } from '#art/ui';
import { pickaxe, rivet, timber } from '#games/mining/ui/kit.art';

/** A gold ingot set in timber, with a pickaxe before the place of its word. */
const prepareButton = () =>
  box(0, 6, 330, 108, 40, timber[2]) +
  box(0, 0, 330, 108, 40, down(timber[0], timber[1]), [timber[2], 3]) +
  each([-1, 1], (side) => rivet(side * 153, 0, 5)) +
  at(0, -3, slab(282, 84, tone.gold, 32, 6)) +
  at(-90, -1, pickaxe(), 0.62);

export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/room/btn/btn_main_action': picture(340, 124, () => at(0, -2, prepareButton())),
};
