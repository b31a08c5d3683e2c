import { tone } from '#art/colours';
import { down } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, each, path, stroke } from '#art/shapes';
import { velvet } from '#games/mining/popups/settle/settle.art';

const leaf = path('M0 0 Q-10 -14 0 -30 Q10 -14 0 0Z', down(...tone.gold), [tone.gold[2], 2]);

/** Where the stalk bears a pair of leaves, and which way it runs there. */
const JOINTS = [
  [66, 58, 68],
  [86, 44, 46],
  [100, 24, 22],
  [106, 2, 4],
  [105, -20, -10],
] as const;

const branch = () =>
  stroke('M40 64 Q118 52 104 -30', tone.gold[2], 3) +
  each(JOINTS, ([x, y, turn]) => at(x, y, leaf, 0.9, turn + 34) + at(x, y, leaf, 0.75, turn - 38)) +
  at(104, -28, leaf, 0.9, -12);

export const pictures: Record<string, PictureRecipe> = {
  'mining/ui/stack/result_laurel': picture(270, 150, () =>
    each([-1, 1], (side) => at(0, 0, branch(), [side, 1])),
  ),
  'mining/ui/stack/result_card_large': velvet,
};
