/*
 * Draws the pictures for the seats, their tags, tickets and buttons. Small functions return
 * shapes, and the table at the end wraps them into pictures of a fixed size. Its keys are the
 * paths that seatSpecs.ts and relationButton.ts ask for, so a path must change on both sides
 * together.
 */
import { clear, colour, grey, mix, type Tone, tone } from '#art/colours';
import { down, recoloured } from '#art/paint';
import { star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, path, stroke } from '#art/shapes';
import { sign } from '#art/signs';
import { badge, slab } from '#art/ui';
import { rivet, timber } from '#games/mining/ui/kit.art';

const ART = 'mining/ui/room/mic';
const GLASS = '#1e1440';

/** Dark glass in a thin timber frame, so that the evening sky shows through. */
const card = (): Shapes =>
  box(0, 0, 112, 112, 28, clear(GLASS, 0.42), [timber[2], 7]) +
  box(0, 0, 112, 112, 28, 'none', [down(timber[0], timber[1]), 4]) +
  each([-42, 42], (x) => rivet(x, 42, 3.5));

/** An empty seat: a dashed ring that waits for a face. */
const emptySeat = (r: number): Shapes =>
  circle(0, 0, r, clear(GLASS, 0.4)) +
  circle(0, 0, r - 2, 'none', [clear(colour.white, 0.6), 3, `${r / 8} ${r / 7.1}`]) +
  at(0, 0, sign('mic', tone.night), r / 42) +
  at(r * 0.72, r * 0.72, circle(0, 0, 20, down(...tone.gold), [colour.white, 3]) + plus, r / 74);

/** Deep and without gloss, so that small white words can be read on it. */
export const nameplate = (w: number, h: number, [light, , deep]: Tone): Shapes =>
  box(0, 0, w, h, h / 2, down(deep, mix(deep, GLASS, 0.4)), [light, 2]);

/**
 * emptySeat stands above this constant but runs only for the table below, when the constant has
 * its value.
 */
const plus = stroke('M-9 0 H9 M0 -9 V9', colour.white, 5.5);

/**
 * The two arcs cut a notch of radius 3 into the middle of each short side.
 */
const ticket = (): Shapes =>
  path('M-14 -9 H14 V-3 A3 3 0 0 0 14 3 V9 H-14 V3 A3 3 0 0 0 -14 -3Z', down(...tone.orange), [
    tone.orange[2],
    1.5,
  ]) + at(0, 0, star(tone.milk), 0.13);

/**
 * The size equals that of GUEST_BUTTON in seatSpecs.ts. The whole body passes through draw, so a
 * dimmed button has the same outline as a lit one and covers it exactly.
 */
const guestButton = (draw: (body: Shapes) => Shapes, of: Tone) =>
  picture(264, 68, () => draw(at(0, -2, slab(258, 56, of, 28, 5))));
const lit = (of: Tone) => guestButton((body) => body, of);
/**
 * One grey picture serves both cooldowns, since the lit tone beneath doesn't show in it.
 */
const dimmed = guestButton((body) => recoloured(body, grey), tone.slate);

/**
 * Two kinds in two states give the four names that showRelationAction can build: no suffix,
 * "_unable", "_v2" and "_v2_unable". Each pair of name and picture becomes an entry of the table.
 */
const relationButtons = Object.entries({ '': tone.pink, _v2: tone.violet }).flatMap(([look, of]) => {
  const name = `${ART}/relation/public_live_ic_add_friend6_bg${look}`;
  return [
    [name, picture(96, 28, () => nameplate(92, 25, of))],
    // Its words are faint.
    [`${name}_unable`, picture(96, 28, () => box(0, 0, 92, 25, 13, clear(GLASS, 0.9), [of[2], 1.5]))],
  ];
});

/**
 * The card's slice keeps 44 at each edge unstretched, so corners and rivets hold their shape when
 * it grows to 332 by 280; only the inner 32 stretch. The empty seats derive their dashes from the
 * radius, 8.5 long for 68 and 5.25 for 42, so that both rings look alike.
 */
export const pictures: Record<string, PictureRecipe> = {
  [`${ART}/mic_big_card_bg`]: picture(120, 120, card, { slice: [44, 44, 44, 44] }),
  [`${ART}/mic_icon_off`]: picture(156, 156, () => emptySeat(68)),
  [`${ART}/mic_side_empty`]: picture(95, 95, () => emptySeat(42)),
  [`${ART}/mic_tag_2`]: picture(96, 36, () => nameplate(84, 32, tone.blue)),
  [`${ART}/mic_tag_3`]: picture(96, 36, () => nameplate(84, 32, tone.pink)),
  [`${ART}/mic_ticket_icon`]: picture(32, 32, () => at(0, 0, ticket(), 0.95, -14)),
  [`${ART}/mining_summon_button`]: lit(tone.gold),
  [`${ART}/mining_summon_cooldown`]: dimmed,
  [`${ART}/mining_summon_icon`]: picture(44, 44, () => at(0, 0, sign('sound', tone.gold), 0.9)),
  [`${ART}/find_male_button`]: lit(tone.blue),
  [`${ART}/find_female_button`]: lit(tone.pink),
  [`${ART}/find_guest_cooldown`]: dimmed,
  [`${ART}/find_guest_icon`]: picture(44, 44, () => at(0, 0, sign('search', tone.night), 0.85)),
  [`${ART}/find_score_badge`]: picture(72, 32, () => badge(70, 30)),
  ...Object.fromEntries(relationButtons),
};
