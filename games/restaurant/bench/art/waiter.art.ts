/*
 * Draws the waiter in pieces and gives them out in two forms: one still drawing, and a puppet that
 * can move and idle. Each piece is drawn around its joint with y pointing down, while the cast
 * hangs it on its parent with y pointing up, so the sign of y flips wherever the two meet. The
 * same piece names key the drawings, the cast and the bounds. The order of the cast is also the
 * order of painting.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { across, ball, down } from '#art/paint';
import { picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, ellipse, gleam, path, stroke } from '#art/shapes';
import { steel, tomato } from '#games/restaurant/ui/kit.art';
import { bits } from './bits.art';
import { type Actor, hump, life, type Motion, puppet, SIDES, SPINES, span, wave } from './puppet.art';

/** The waiter: round, proud of his moustache, and never without his tray. He faces left; the counter hides his legs. */

const skin: Tone = ['#fff0e2', '#ffd6b4', '#c9855a'];
/**
 * The pupils and the outline of the moustache take the darkest entry too, so a new hair colour
 * changes the face as well.
 */
const hair: Tone = ['#8a5a3c', '#5d3722', '#3d2214'];
/**
 * Only the outline: the sleeves and the shirt front are filled with white.
 */
const SHIRT = '#a89a9a';

/**
 * The same line twice: white 15 wide over grey 20 wide, which leaves a border of 2.5 on either
 * side.
 */
const limb = (d: string) => stroke(d, SHIRT, 20) + stroke(d, colour.white, 15);
const glove = (x: number, y: number) => circle(x, y, 10, ball(skin[0], skin[1]), [skin[2], 2.5]);

/** Each around the joint that it turns about. */
const drawn = {
  body: (): Shapes =>
    box(2, 44, 74, 46, 16, down(tone.slate[1], tone.slate[2]), [tone.slate[2], 3]) +
    path('M-26 -48 H28 Q46 -10 43 30 Q0 44 -42 30 Q-48 -10 -26 -48Z', ball(...tomato), [tomato[2], 3]) +
    path('M-20 -48 H14 L-6 -4Z', colour.white, [SHIRT, 2]) +
    each([4, 16, 28], (y) => circle(-7, y, 3.2, tone.gold[0], [tone.gold[2], 1.4])) +
    at(
      -4,
      -37,
      each(SIDES, (side) => path(`M0 0 L${side * 16} -8 V8Z`, tone.slate[2], [tone.slate[2], 3])) +
        circle(0, 0, 4.5, tone.slate[1]),
    ),
  head: (): Shapes =>
    circle(37, -32, 9, skin[1], [skin[2], 2.5]) +
    ellipse(0, -35, 39, 37, ball(skin[0], skin[1]), [skin[2], 2.5]) +
    path(
      'M-37 -46 Q-46 -70 -24 -78 Q-30 -90 -12 -88 Q28 -84 38 -58 Q42 -46 35 -34 Q26 -44 24 -58 Q-6 -54 -20 -64 Q-32 -58 -37 -46Z',
      down(hair[0], hair[1]),
      [hair[2], 2.5],
    ) +
    stroke('M-14 -78 Q8 -78 22 -68', clear(colour.white, 0.35), 3) +
    each([-28, 18], (x) => ellipse(x, -27, 7, 5, clear(colour.blush, 0.8))),
  eyes: (): Shapes =>
    each([-12, 12], (x) => ellipse(x, 0, 4.2, 5.6, hair[2]) + circle(x - 1.4, -2, 1.7, colour.white)),
  brows: (): Shapes => stroke('M-19 1 Q-13 -4 -6 -1 M6 -1 Q13 -4 19 1', hair[1], 3.6),
  mouth: (): Shapes =>
    path('M-9 0 H9 Q8 13 0 13 Q-8 13 -9 0Z', '#8a2a2a', [skin[2], 1.5]) +
    ellipse(0, 9.5, 4.5, 2.8, colour.blush),
  // One half is drawn and mirrored by a scale of `side`. The nose belongs to this piece and is
  // painted last, so it covers the seam and moves with the moustache.
  moustache: (): Shapes =>
    each(SIDES, (side) =>
      at(
        0,
        0,
        path('M0 -3 Q10 -7 17 0 Q24 2 27 -7 Q31 9 17 10 Q6 10 0 3Z', down(hair[0], hair[1]), [hair[2], 1.8]),
        [side, 1],
      ),
    ) + ellipse(-1, -6, 7.5, 6, ball('#ffd6c0', '#f5a088'), [skin[2], 1.8]),
  arm: (): Shapes =>
    limb('M0 0 Q20 18 8 38') +
    path('M4 18 L28 22 L27 54 L6 50Z', across(colour.white, '#e4eefa'), [tone.blue[2], 2]) +
    stroke('M7 43 L26 47', tone.blue[1], 3) +
    glove(-1, 42),
  trayArm: (): Shapes =>
    limb('M0 0 Q-28 14 -30 -14') +
    glove(-30, -20) +
    ellipse(-28, -30, 36, 7, down(...steel), [steel[2], 2.5]) +
    ellipse(-28, -35, 17, 6, tone.orange[1], [tone.orange[2], 2]),
  cloche: (): Shapes =>
    circle(0, -32, 4.5, tone.gold[1], [tone.gold[2], 2]) +
    path('M-28 0 C-28 -38 28 -38 28 0 Q0 5 -28 0Z', ball(...steel), [steel[2], 2.5]) +
    gleam('M-20 -5 Q-18 -21 -5 -24 Q-13 -16 -14 -4Z', 0.9),
};
/**
 * A new drawing widens this type, and the compiler then asks for its entry in `cast` and in
 * `bounds`.
 */
type Piece = keyof typeof drawn;

/**
 * Never negative, so whatever uses it rises from its place and doesn't sink below it.
 */
const step = (t: number) => Math.abs(wave(t, 2));
/**
 * The eyes keep at least a tenth of their height, so a blink leaves a thin line and not a gap in
 * the face.
 */
const blink: Motion = (t) => ({ tall: 1 - 0.9 * hump(span(t, 0.8, 0.92)) });
/**
 * The factor 1.5 with the cap makes a plateau: once the hump passes two thirds the result stays 1,
 * so the lid is held open for a while and doesn't drop at once.
 */
const peek = (t: number) => Math.min(1, 1.5 * hump(span(t, 0.15, 0.8)));

/** From back to front; y points up. */
const cast: Record<Piece, Actor> = {
  body: {
    plays: {
      // The 2 is a steady lean that the sway swings around. The other pieces hang on the body,
      // directly or through another piece, and take this motion along.
      move: (t) => ({ y: 6 * step(t), turn: 2 + 2.5 * wave(t, 2) }),
      idle: (t) => ({ tall: 1 + 0.02 * wave(t, 2) }),
    },
  },
  arm: {
    on: 'body',
    x: 28,
    y: 34,
    plays: { move: (t) => ({ turn: 14 * wave(t, 2) }), idle: (t) => ({ turn: 26 + 18 * wave(t, 3) }) },
  },
  head: {
    on: 'body',
    y: 42,
    plays: {
      // The shift of -0.1 keeps the nod out of step with the body's sway, so the two don't turn as
      // one stiff block.
      move: (t) => ({ turn: -4 - 3 * wave(t, 2, -0.1) }),
      idle: (t) => ({ turn: 5 * wave(t, 2), y: 1.5 * wave(t, 4) }),
    },
  },
  eyes: { on: 'head', x: -6, y: 41, plays: { move: blink, idle: blink } },
  brows: { on: 'head', x: -6, y: 51, plays: { move: () => ({}), idle: (t) => ({ y: 2 + 2 * wave(t, 2) }) } },
  mouth: {
    on: 'head',
    x: -6,
    y: 17,
    plays: { move: () => ({ tall: 0.55 }), idle: (t) => ({ tall: 0.75 + 0.45 * wave(t, 6) }) },
  },
  moustache: {
    on: 'head',
    x: -6,
    y: 24,
    plays: {
      move: (t) => ({ turn: 5 * wave(t, 2) }),
      idle: (t) => ({ y: wave(t, 6), wide: 1 + 0.06 * wave(t, 6) }),
    },
  },
  trayArm: {
    on: 'body',
    x: -30,
    y: 22,
    plays: { move: (t) => ({ turn: -2 - 3.5 * wave(t, 2) }), idle: (t) => ({ turn: 2 * wave(t, 1) }) },
  },
  cloche: {
    on: 'trayArm',
    x: -28,
    y: 32,
    plays: {
      // The lid makes the body's hop 0.04 later. It comes on top of the hop that it already
      // inherits through the tray arm, so the lid seems to rattle on the tray.
      move: (t) => ({ y: 4 * step(t - 0.04) }),
      idle: (t) => ({ y: 16 * peek(t), turn: -14 * peek(t) }),
    },
  },
};
/**
 * String keys keep the order in which they are written, so moving an entry of `cast` changes what
 * covers what.
 */
const PIECES = Object.keys(cast) as Piece[];

/**
 * Adds up the offsets along the chain of `on`, still with y up. The cloche is at -28, 32 on the
 * tray arm, which is at -30, 22 on the body: together -58, 54. A loop in the chain would never
 * end.
 */
function placeOf(name: Piece): { x: number; y: number } {
  const { on, x = 0, y = 0 } = cast[name];
  const from = on ? placeOf(on as Piece) : { x: 0, y: 0 };
  return { x: from.x + x, y: from.y + y };
}

/** The same figure as one drawing. */
export const standingWaiter = (): Shapes =>
  each(PIECES, (name) => at(placeOf(name).x, -placeOf(name).y, drawn[name]()));

/** Left, top, right and bottom of each drawing. */
const bounds: Record<Piece, [number, number, number, number]> = {
  body: [-50, -52, 50, 72],
  head: [-46, -94, 50, 6],
  eyes: [-20, -8, 20, 8],
  brows: [-24, -8, 24, 6],
  mouth: [-12, -4, 12, 16],
  moustache: [-32, -16, 32, 14],
  arm: [-16, -14, 34, 58],
  trayArm: [-68, -44, 14, 18],
  cloche: [-32, -40, 32, 8],
};

/**
 * Moves the drawing so that the middle of its bounds is the picture's origin, and returns that
 * middle as the offset from the joint. The tray arm's bounds, -68 to 14 and -44 to 18, give a
 * picture of 82 by 62 with its middle at -27, -13, returned as -27, 13 since y points up there.
 * The size comes from `bounds` alone, so a drawing that grows needs new bounds.
 */
function partOf(name: Piece) {
  const [left, top, right, bottom] = bounds[name];
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  return { ...picture(right - left, bottom - top, () => at(-x, -y, drawn[name]())), x, y: -y };
}

/**
 * Height and opacity run on the same life, so the wisp's fading stays tied to how far it has
 * risen.
 */
const aroma: Motion = (t) => ({ y: 26 * life(t, 2, 0), size: 0.4, opacity: hump(life(t, 2, 0)) });

/**
 * The wisp is added here and not in `cast`, so the still drawing has no steam. It plays in idle
 * only, while the lid lifts, and hangs on the tray arm to follow the tray.
 */
export const skeletons = {
  [`${SPINES}/server/server`]: puppet({
    seconds: { move: 1.5, idle: 1.5 },
    parts: { ...Object.fromEntries(PIECES.map((name) => [name, partOf(name)])), wisp: bits.wisp },
    cast: {
      ...Object.fromEntries(PIECES.map((name) => [name, { ...cast[name], shows: name }])),
      wisp: { shows: 'wisp', on: 'trayArm', x: -52, y: 50, plays: { idle: aroma } },
    },
  }),
};
