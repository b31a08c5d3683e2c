/*
 * Paints the settlement's own pictures from shapes, props and the mine's ores, and exports them as
 * recipes under their resource paths. The haul mirrors its crystals by multiplying place and tilt
 * by a side of -1 or 1, while ores, coins and gems are set by hand. Nothing is painted on loading
 * the haul's function itself; its recipe holds the function.
 */
import { clear, colour, tone } from '#art/colours';
import { across, down } from '#art/paint';
import { coin, gem, heart, sparkle } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, box, circle, each, sticker } from '#art/shapes';
import { tag } from '#art/ui';
import { chest, crystal, ores } from '#games/mining/ui/ores.art';

/** A dark plate on a window's sheet, on which gold and gems shine. */
export const velvet = picture(
  80,
  80,
  () =>
    box(0, 0, 76, 76, 22, down('#54419b', '#33246a'), ['#241a4c', 3]) +
    box(0, 0, 68, 68, 18, 'none', [clear(tone.gold[0], 0.45), 2]),
  { slice: [30, 30, 30, 30] },
);

/** The match's haul, heaped up around a chest. */
const haul = () =>
  each(
    [-1, 1],
    (side) =>
      at(side * 104, 56, crystal(side < 0 ? tone.violet : tone.water), 1.25, side * 20) +
      at(side * 150, 66, crystal(side < 0 ? tone.water : tone.pink), 0.85, side * 36),
  ) +
  at(0, -2, chest(), 1.6) +
  at(-204, 58, ores.copper_large!(), 0.58) +
  at(206, 58, ores.silver_large!(), 0.58) +
  at(-112, 52, ores.gold_large!(), 0.78) +
  at(116, 54, ores.gold_medium!(), 0.78) +
  each([-160, -60, 64, 164], (x, i) => at(x, 72, coin(), 0.36, i * 25)) +
  at(-178, -22, gem(tone.pink), 0.4, -18) +
  at(184, -28, gem(tone.water), 0.46, 16) +
  each([-232, -110, 104, 240], (x, i) => at(x, [6, -62, -66, 2][i]!, sparkle(tone.gold[1]), 0.26));

/**
 * The plate is 80 wide with slices of 30 on either side, so the middle 20 stretch and the rounded
 * corners keep their shape.
 */
const named: Record<string, PictureRecipe> = {
  card_bg: velvet,
  box: picture(520, 190, haul),
  relation_heart: picture(
    128,
    56,
    () => tag(120, 42, tone.pink) + at(-34, 0, sticker(heart(tone.rose)), 0.32),
  ),
  head_line: picture(
    138,
    12,
    () => box(8, 0, 116, 3, 1, across('#c9884a', '#c9884a00')) + circle(-52, 0, 4, colour.line),
  ),
  ore_unknown: picture(64, 64, () => circle(0, 0, 22, '#aaafb9')),
};

/**
 * The keys become the ends of paths: 'ore_unknown' gives
 * 'mining/ui/room/settle/settle_ore_unknown', which the harvest lists name as their last resort.
 * Renaming a key means changing its users too.
 */
export const pictures = Object.fromEntries(
  Object.entries(named).map(([name, recipe]) => [`mining/ui/room/settle/settle_${name}`, recipe]),
);
