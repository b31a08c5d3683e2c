/*
 * Draws the pictures for choosing a mine: two scene cards in three states each, and the buttons,
 * badge and hint that go with them. A scene is a function that returns shapes. `framed` clips it
 * to the card, `chosen` and `passedOver` make the selected and dimmed states out of that, and
 * `cards` turns the three into recipes. The recipes gather in `named` under short names, and the
 * export puts the folder and prefix before each.
 */
import { clear, colour, grey, mix, type Tone, tone } from '#art/colours';
import { across, down, recoloured } from '#art/paint';
import { gem, sparkle, tick } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, path, scattered } from '#art/shapes';
import { rays, slab, tag } from '#art/ui';
import { iron, lantern, pickaxe, plank, timber } from '#games/mining/ui/kit.art';
import { crystal, ores } from '#games/mining/ui/ores.art';

/**
 * From the bottom block to the top one. `higher` pairs each with a sideways offset by index, so a
 * seventh tone would need a seventh offset. The first block lies at y 66 with a half width of 80,
 * the sixth at -39 with 60.
 */
const LAYERS: Tone[] = [tone.violet, tone.cream, tone.red, tone.pink, tone.blush, tone.gold];

/** A block of the tower, with the middle of its top face at (0, 0). */
const isoBlock = (half: number, thickness: number, [light, full, deep]: Tone): Shapes =>
  path(`M${-half} 0 L0 ${half / 2} v${thickness} L${-half} ${thickness}Z`, full, [deep, 2]) +
  path(`M${half} 0 L0 ${half / 2} v${thickness} L${half} ${thickness}Z`, mix(full, deep, 0.6), [deep, 2]) +
  path(`M0 ${half / 2} L${half} 0 L0 ${-half / 2} L${-half} 0Z`, light, [deep, 2]);

/** The tower, with the diamond that it leads to. */
const higher = () =>
  box(0, 0, 280, 400, 0, down('#3a2a80', '#6a49c0', '#9a6fe0')) +
  at(0, -104, rays(170, '#bfeeff')) +
  scattered(12, 250, 330, (i) => at(0, 0, sparkle(), 0.1 + (i % 3) * 0.06)) +
  path('M-140 96 Q0 50 140 96 V200 H-140Z', down('#54419b', '#2c1d5c')) +
  at(-106, 112, crystal(tone.pink), 0.7, -14) +
  at(108, 112, crystal(tone.water), 0.8, 14) +
  each(LAYERS, (of, i) => at([0, 4, -3, 5, -2, 1][i]!, 66 - i * 21, isoBlock(80 - i * 4, 20, of))) +
  at(0, -108, gem(tone.water), 1.15);

/** The mouth of a gallery, with a cart of plain ore before it. */
const standard = () =>
  box(0, 0, 280, 400, 0, down('#5fb9f0', '#c4ecff', '#ffe7bd')) +
  path('M-150 -60 L-96 -128 L-44 -112 L14 -164 L78 -118 L150 -84 V200 H-150Z', down('#c99a6c', '#8a5c3c'), [
    tone.bark[2],
    3,
  ]) +
  box(0, 14, 150, 170, 10, down('#1f142e', '#4a2f3a')) +
  each([-1, 1], (side) => at(side * 82, 14, plank(176, 24), 1, 90)) +
  at(0, -76, plank(216, 28)) +
  at(-44, -62, lantern(), 0.6) +
  path('M-140 92 H140 V200 H-140Z', down(tone.soil[0], tone.soil[2])) +
  at(34, -6, pickaxe(), 0.72) +
  at(-28, 28, ores.copper_large!(), 0.58) +
  at(30, 30, ores.stone_large!(), 0.56) +
  at(0, 18, ores.gold_medium!(), 0.54) +
  path('M-68 44 H68 L54 102 H-54Z', down(...iron), [iron[2], 3]) +
  box(0, 44, 148, 15, 6, down(...timber), [timber[2], 3]) +
  each([-1, 1], (side) => circle(side * 34, 106, 15, iron[2]) + circle(side * 34, 106, 6, tone.gold[1]));

/**
 * Scenes are drawn 280 by 400 or wider, so they must be clipped to the card's 272 by 392. The rim
 * comes last and covers the cut edge.
 */
const framed = (scene: Shapes, rim: string) =>
  box(0, 5, 272, 392, 26, clear('#3a2413', 0.25)) +
  clipped(box(0, 0, 272, 392, 26, colour.white), scene + box(0, 164, 280, 70, 0, '#1c1230a0')) +
  box(0, 0, 272, 392, 26, 'none', [rim, 6]);

/**
 * The three translucent boxes overlap, so the glow is densest next to the card. The widest is 272
 * + 2 * 14 = 300, which just fits the picture's 304.
 */
const chosen = (scene: Shapes) =>
  each([14, 10, 6], (reach) => box(0, 0, 272 + 2 * reach, 392 + 2 * reach, 26 + reach, '#ffc93c58')) +
  framed(scene, tone.gold[1]) +
  circle(104, -164, 24, colour.white, [tone.leaf[2], 3]) +
  at(104, -164, tick(), 0.36);

/**
 * Takes the finished card, so that frame and shadow fade together with the scene.
 */
const passedOver = (shapes: Shapes) =>
  recoloured(shapes, (of) => mix(mix(of, grey(of), 0.8), '#4a3f55', 0.3));

/**
 * The three states share one size, so swapping them doesn't shift the card. `cards('default',
 * standard)` gives `card_default_off`, `card_default_on` and `card_default_dim`.
 */
const cards = (name: string, scene: () => Shapes) => ({
  [`card_${name}_off`]: picture(304, 424, () => framed(scene(), timber[1])),
  [`card_${name}_on`]: picture(304, 424, () => chosen(scene())),
  [`card_${name}_dim`]: picture(304, 424, () => passedOver(framed(scene(), timber[1])), { resolution: 1 }),
});

const button = (of: Tone) => picture(520, 112, () => at(0, -3, slab(510, 98, of)), { resolution: 1 });
/**
 * A line that fades out to the right from a dot at its left end. The left picture mirrors it,
 * which puts that dot on the right.
 */
const rule = () => box(0, 0, 96, 3, 1, across('#c9884a', '#c9884a00')) + circle(-45, 0, 4, colour.line);

const named: Record<string, PictureRecipe> = {
  ...cards('higher', higher),
  ...cards('default', standard),
  button_on: button(tone.gold),
  button_off: button(tone.wood),
  badge_recommended: picture(88, 44, () => tag(82, 38, tone.red)),
  hint_idle: picture(280, 40, () => box(0, 0, 276, 38, 19, clear(colour.line, 0.16))),
  hint_line_left: picture(101, 12, () => at(0, 0, rule(), [-1, 1])),
  hint_line_right: picture(101, 12, rule),
};

export const pictures = Object.fromEntries(
  Object.entries(named).map(([name, recipe]) => [`mining/ui/room/game-select/game_select_${name}`, recipe]),
);
