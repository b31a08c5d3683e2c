/*
 * Draws the buttons and signs under short names, then turns these into full sprite paths at the
 * end. Button pictures can stretch: for a height of 60 the slice insets are 30, 26, 30 and 30, and
 * the one that is 4 short leaves a thin strip between opposite insets.
 */
import { grey, tone } from '#art/colours';
import { recoloured } from '#art/paint';
import { hammer, heart, leafSign, lock, tick, trophy } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at } from '#art/shapes';
import { slab } from '#art/ui';

// The buttons and small signs that the building list and its dialogs share.

const button = (draw: () => Shapes, height: number) =>
  picture(160, height, () => at(0, -3, draw()), {
    slice: [height / 2, height / 2 - 4, height / 2, height / 2],
  });

/**
 * Brings a prop down to 0.68 of its size, so that the signs share one scale on their square of 72.
 */
const sign = (draw: () => Shapes) => picture(72, 72, () => at(0, 0, draw(), 0.68));

/**
 * Two hearts tilted towards different sides; the gold one comes first and so lies beneath the
 * other.
 */
const closeFriends = () => at(-16, -8, heart(tone.gold), 0.66, -14) + at(14, 10, heart(), 0.72, 12);

/**
 * `lock_icon` becomes `daduzaru/buildingshop/garden_building_lock_icon`, so a search for the full
 * path won't find its entry here.
 */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries(
  Object.entries({
    list_btn_build: button(() => slab(152, 48, tone.leaf), 60),
    list_btn_displaying: button(() => slab(152, 48, tone.cream), 60),
    list_btn_locked: button(() => recoloured(slab(152, 48, tone.stone), grey), 60),
    build_dialog_btn_green: button(() => slab(152, 82, tone.leaf), 96),
    display_button_bg: button(() => slab(152, 82, tone.cream), 96),
    build_hammer_icon: sign(hammer),
    displaying_check_icon: sign(tick),
    lock_icon: sign(lock),
    growth_leaf_icon: sign(leafSign),
    cond_close_friends_icon: sign(closeFriends),
    cond_mentor_task_icon: sign(trophy),
    relation_friends_icon: sign(closeFriends),
    relation_task_icon: sign(trophy),
  }).map(([name, recipe]) => [`daduzaru/buildingshop/garden_building_${name}`, recipe]),
);
