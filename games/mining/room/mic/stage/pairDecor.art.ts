import { clear, colour, mix, type Tone, tone } from '#art/colours';
import { down, glow } from '#art/paint';
import { crown, gem, heart, sparkle, star } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, gleam, path, stroke } from '#art/shapes';

const ART = 'mining/ui/room/mic';

/** From the first grade up: its colour, and how much finery it has earned. */
const SOFAS: Record<string, readonly [Tone, number]> = {
  primary: [tone.cream, 0],
  mid: [tone.blush, 1],
  senior: [tone.blush, 2],
  luxury: [tone.pink, 3],
  top: [tone.violet, 4],
  grad: [tone.gold, 5],
};
const FRAMES: Record<string, readonly [Tone, number]> = {
  primary: [tone.teal, 0],
  mid: [tone.blue, 1],
  senior: [tone.indigo, 2],
  top: [tone.violet, 4],
  grad: [tone.gold, 5],
};

const bothSides = (shapes: Shapes) => each([1, -1], (side) => at(0, 0, shapes, [side, 1]));

/** What crowns the middle of either decor: it grows, and gains wings, gems and at last a crown. */
function crest(emblem: Shapes, finery: number): Shapes {
  const wing = path(
    'M14 4 Q44 -22 84 -20 Q78 -8 68 -5 Q70 4 56 7 Q52 17 14 16Z',
    down(colour.white, tone.cream[1]),
    [tone.cream[2], 2.5],
  );
  return (
    (finery >= 2 ? bothSides(wing) : '') +
    (finery >= 4 ? bothSides(at(104, 4, gem(tone.water), 0.24) + at(134, -6, sparkle(), 0.2)) : '') +
    at(0, 0, finery >= 5 ? crown() : emblem, 0.36 + 0.03 * finery)
  );
}

/** A love seat with a back for each player. It is pale where the names stand, which are dark on it. */
function sofa([light, full, deep]: Tone, finery: number, height: number): Shapes {
  const [top, foot] = [34 - height / 2, height / 2 - 16];
  const trim = finery >= 3 ? tone.gold[1] : deep;
  const pale = mix(light, colour.white, 0.55);
  const back = `M0 ${top + 34} Q20 ${top} 174 ${top} Q320 ${top} 326 ${top + 80} V${foot - 20} H0Z`;
  const tufts = each([52, 296], (x) => each([96, 146], (y) => circle(x, top + y, 5, mix(full, deep, 0.4))));
  const arm =
    box(328, foot - 62, 50, 120, 25, down(light, full), [deep, 4]) +
    circle(328, foot - 96, 12, pale, [trim, 3]);
  return (
    bothSides(box(290, foot + 3, 30, 20, 6, down(...tone.wood), [tone.wood[2], 3])) +
    bothSides(path(back, down(full, light, pale), [deep, 5])) +
    (finery >= 1
      ? bothSides(
          stroke(
            `M14 ${top + 44} Q34 ${top + 14} 174 ${top + 14} Q306 ${top + 14} 312 ${top + 84}`,
            finery >= 3 ? trim : pale,
            5,
          ),
        )
      : '') +
    bothSides(
      tufts + gleam(`M60 ${top + 34} Q174 ${top + 16} 280 ${top + 40} Q174 ${top + 28} 60 ${top + 34}Z`),
    ) +
    box(0, foot - 20, 640, 40, 16, down(full, mix(full, deep, 0.5)), [deep, 4]) +
    bothSides(box(156, foot - 62, 308, 62, 26, down(colour.white, pale, light), [deep, 3]) + arm) +
    at(0, top + 4, crest(heart(tone.rose), finery))
  );
}

/** One frame of dark glass around both players. */
function frame([light, full, deep]: Tone, finery: number, height: number): Shapes {
  // The low frame ends above the names, which its edge would cross.
  const lift = height < 300 ? 22 : 0;
  const [w, h] = [664, height - 42 - lift];
  const corner = (y: number) => at(w / 2 - 12, y, finery >= 2 ? gem([light, full, deep]) : star(), 0.3);
  return at(
    0,
    13 - lift / 2,
    box(0, 0, w, h, 36, down(clear(deep, 0.6), clear('#1e1440', 0.55)), [deep, 11]) +
      box(0, 0, w, h, 36, 'none', [down(light, full), 6]) +
      box(0, 0, w - 22, h - 22, 26, 'none', [clear(light, 0.45), 2]) +
      (finery >= 1 ? bothSides(corner(12 - h / 2) + corner(h / 2 - 14)) : '') +
      at(0, -h / 2 - 4, crest(star(), finery)),
  );
}

/** The sign between the two avatars: two of a kind on a ribbon of light. */
const bond = (one: Shapes, other: Shapes, of: Tone) =>
  picture(
    168,
    140,
    () =>
      circle(0, 0, 62, glow(clear(of[0], 0.8), clear(of[0], 0))) +
      stroke('M-78 6 Q-56 -14 -34 4 M78 6 Q56 -14 34 4', of[1], 5) +
      at(-14, -4, one, 0.56, -14) +
      at(18, 10, other, 0.44, 14) +
      at(30, -34, sparkle(), 0.22),
  );

/** The low ones are for the time of a match. */
function decors(
  kind: string,
  grades: typeof SOFAS,
  draw: typeof sofa,
  [width, high, low]: [number, number, number],
) {
  return Object.entries(grades).flatMap(([grade, [of, finery]]) =>
    Object.entries({ high, low }).map(([variant, height]) => [
      `${ART}/intimacy/qz_intimacy_${kind}_${grade}_${variant}`,
      picture(width, height, () => draw(of, finery, height), { resolution: 1 }),
    ]),
  );
}

export const pictures: Record<string, PictureRecipe> = {
  ...Object.fromEntries(decors('cp_sofa', SOFAS, sofa, [720, 324, 314])),
  ...Object.fromEntries(decors('cf_frame', FRAMES, frame, [688, 311, 249])),
  [`${ART}/relation/friend_live_intimacy_cp`]: bond(heart(tone.rose), heart(), tone.pink),
  [`${ART}/relation/friend_live_intimacy_guimi`]: bond(heart(tone.violet), heart(tone.blush), tone.violet),
  [`${ART}/relation/friend_live_intimacy_zabuzo`]: bond(star(), star(tone.blue), tone.blue),
  [`${ART}/relation/friend_live_intimacy_zhiji`]: bond(gem(tone.teal), gem(tone.water), tone.teal),
};
