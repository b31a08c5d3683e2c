/*
 * Paints a mine's whole background from the palette of one site. The picture is joined back to
 * front: first the sky with its hills, then soil, walls and floor, and last the turf with the
 * cart, which covers the seam between the two halves. Everything below the horizon is clipped
 * there, so rocks and timber can't stick out into the sky. Distance and shade come from mixing a
 * shape's colours towards the hills or the lower soil, so a site needs to name just a few colours.
 */
import { clear, colour, mix, type Tone, tinted, tone } from '#art/colours';
import { fir, grass, mushroom } from '#art/nature';
import { across, down, glow, recoloured } from '#art/paint';
import { sparkle } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, clipped, each, ellipse, faded, path, scattered, stroke } from '#art/shapes';
import { iron, lantern, plank, rivet, timber } from '#games/mining/ui/kit.art';
import { crystal, ores } from '#games/mining/ui/ores.art';

/**
 * The mine in cross-section, 720 by 1600 units. Seats and names stand before its sky and ores lie in its soil, so
 * both are calm and rather dark; what is bright keeps to the edges, where nobody takes it for an ore.
 */

/** The miners stand 692 units below the top. */
const GROUND = -108;
/**
 * Horizontal scales for the walls: 1 leaves the left wall as it is drawn, -1 flips it over to the
 * right.
 */
const SIDES = [-1, 1] as const;

/**
 * The colours and cart load by which one mine differs from another; the shapes are the same for
 * all. The load must be a key of the ores, since the cart calls that drawing without a check.
 */
interface Site {
  /** From the top down to the horizon. */
  sky: readonly [string, string, string, string];
  /**
   * Colours the near range; the far peaks and the firs are mixed from it too.
   */
  hills: string;
  /**
   * Light and middle fill the turf, the dark one outlines it.
   */
  turf: Tone;
  /**
   * The bottom colour is also the shade into which timber, gems and mushrooms are mixed.
   */
  soil: readonly [top: string, bottom: string];
  /** The crystals in the walls, and the light of the lanterns. */
  vein: Tone;
  lamp: string;
  /** The kind of ore in the cart. */
  load: string;
}

/** From the shallowest mine to the richest. */
export const sites: readonly Site[] = [
  {
    sky: ['#2c2a6e', '#5546a0', '#b868a8', '#ffbe82'],
    hills: '#4b3a86',
    turf: tone.leaf,
    soil: ['#a06a44', '#43262a'],
    vein: tone.orange,
    lamp: '#ffd76a',
    load: 'gold_small',
  },
  {
    sky: ['#163f5c', '#246c7c', '#4ba596', '#ffdf9e'],
    hills: '#1f5a66',
    turf: tone.lime,
    soil: ['#7a6444', '#1f3434'],
    vein: tone.teal,
    lamp: '#ffc87a',
    load: 'copper_small',
  },
  {
    sky: ['#131c4c', '#263c86', '#4a70c0', '#b4d8ff'],
    hills: '#2a3f84',
    turf: ['#ffffff', '#dbe9ff', '#8aa2d4'],
    soil: ['#56618e', '#1b1f42'],
    vein: tone.indigo,
    lamp: '#cfe8ff',
    load: 'silver_small',
  },
  {
    sky: ['#4c1f5a', '#94386a', '#e8705a', '#ffdc7a'],
    hills: '#7a2f58',
    turf: ['#ffe9a0', '#f0b848', '#b06f22'],
    soil: ['#9a4c34', '#3c1622'],
    vein: tone.gold,
    lamp: '#ffd04a',
    load: 'gold_large',
  },
  {
    sky: ['#170f42', '#38207c', '#7a44c0', '#7ce8f0'],
    hills: '#37247c',
    turf: tone.teal,
    soil: ['#5c3c96', '#1a1140'],
    vein: tone.pink,
    lamp: '#b8f4ff',
    load: 'diamond_small',
  },
];

/**
 * Sets finished shapes back into haze or shade: with a share of 0.66 the firs become about two
 * thirds hill colour.
 */
const towards = (shapes: Shapes, to: string, share: number) => recoloured(shapes, (of) => mix(of, to, share));

/** A wavy line across the picture, as the start of a path. */
const ripple = (y: number, height: number, step: number, shift: number) =>
  `M${-400 - shift} ${y} q${step / 2} ${-height} ${step} 0 ${`t${step} 0 `.repeat(Math.ceil((800 + shift) / step))}`;

/** Each is pushed off its even place, or the eye would find rows among them. */
const star = (i: number): Shapes =>
  at(
    ((i * i * 37) % 90) - 45,
    ((i * i * 53) % 70) - 35,
    faded(0.3 + (i % 4) * 0.15, i % 6 ? circle(0, 0, 1.6, colour.white) : at(0, 0, sparkle(), 0.14)),
  );

/**
 * The order is from far to near: stars, glow, clouds, peaks with snow, near hills, firs. The lower
 * half of the glow is later covered by the soil.
 */
function sky({ sky: colours, hills }: Site): Shapes {
  // A little over halfway to the third sky colour, so the far peaks look paler than the near
  // hills.
  const far = mix(hills, colours[2], 0.55);
  // The outline runs to 380 on both sides, 20 past the picture's edge, so its ends stay out of
  // view. The snow caps further down are placed by hand on the two highest summits, so they must
  // move with them.
  const peaks = `M-380 ${GROUND} V-250 L-300 -322 Q-288 -332 -276 -320 L-190 -226 L-128 -268 Q-118 -274 -108 -266 L-10 -182 L84 -250 Q94 -256 104 -248 L170 -206 L278 -336 Q290 -348 302 -334 L380 -250 V${GROUND}Z`;
  // The upper puff is half as wide and off centre: for a width of 190 it is 95 wide and sits 38 to
  // the right.
  const wisp = (x: number, y: number, w: number) =>
    faded(0.16, box(x, y, w, 20, 10, colours[3]) + box(x + w * 0.2, y - 14, w * 0.5, 22, 11, colours[3]));
  // The backdrop ends at y = -100, 8 below the horizon, so no gap opens where the soil begins.
  return (
    box(0, -450, 720, 700, 0, down(colours[0], mix(colours[0], colours[1], 0.5), ...colours.slice(1))) +
    at(0, -590, scattered(46, 690, 380, star)) +
    circle(0, GROUND - 30, 260, glow(clear(colours[3], 0.7), clear(colours[3], 0.15), clear(colours[3], 0))) +
    wisp(-280, -400, 190) +
    wisp(270, -470, 150) +
    wisp(20, -330, 130) +
    path(peaks, down(far, mix(far, colours[3], 0.45))) +
    faded(
      0.3,
      path(
        'M-288 -327 L-322 -300 L-298 -294 L-286 -280 L-274 -298 L-250 -292Z M290 -342 L252 -304 L276 -308 L290 -290 L304 -308 L328 -304Z',
        colour.white,
      ),
    ) +
    path(
      `M-380 ${GROUND} V-196 Q-280 -226 -170 -168 Q-60 -126 40 -150 Q130 -140 220 -184 Q310 -220 380 -190 V${GROUND}Z`,
      down(mix(hills, far, 0.3), hills),
    ) +
    each(
      [
        [-338, 0.74],
        [-296, 0.5],
        [300, 0.52],
        [342, 0.78],
      ] as const,
      ([x, size]) => at(x, GROUND, towards(fir(), hills, 0.66), size),
    )
  );
}

/** A loaded cart on its rails; it stands on (0, 0). */
const cart = (load: string): Shapes =>
  each(
    [
      [-17, -50, -14],
      [17, -50, 18],
      [0, -58, 0],
    ] as const,
    ([x, y, turn]) => at(x, y, ores[load]!(), 0.3, turn),
  ) +
  path('M-35 -44 H35 L28 -12 H-28Z', down(iron[1], mix(iron[1], iron[2], 0.5)), [iron[2], 2.5]) +
  box(0, -44, 78, 9, 4, down(iron[0], iron[1]), [iron[2], 2.5]) +
  each([-20, 0, 20], (x) => rivet(x, -31, 2.2, iron)) +
  each([-17, 17], (x) => circle(x, -11, 9, iron[2]) + rivet(x, -11, 4.5));

/**
 * The grass comes before the turf, which hides its roots, and the shadow is the turf's own outline
 * drawn 9 lower beneath it.
 */
function surface({ turf, load }: Site): Shapes {
  // With a step of 38 and a shift of 10 the wave runs from x = -410 to 464, past both edges, and
  // is then closed upwards along the horizon.
  const fringe = `${ripple(GROUND + 24, 20, 38, 10)} V${GROUND} H-420Z`;
  return (
    at(0, GROUND, cart(load)) +
    each([-318, -70, 62, 290], (x) => at(x, GROUND + 2, grass(turf), 0.7)) +
    at(0, 9, path(fringe, clear('#1c1230', 0.25))) +
    path(fringe, down(turf[0], turf[1], turf[1]), [turf[2], 3]) +
    stroke(`M-360 ${GROUND + 4} H360`, clear(colour.white, 0.4), 2.5)
  );
}

const fishBones = (of: string): Shapes =>
  stroke(
    'M-26 0 H34 M-12 -15 Q-4 0 -12 15 M2 -14 Q10 0 2 14 M16 -10 Q22 0 16 10 M46 -12 L34 0 L46 12',
    of,
    4,
  ) + path('M-24 -15 Q-46 -10 -52 0 Q-46 10 -24 15Z', of);

/**
 * Half circles of radius 4, 9, 15 and 22 swing from side to side, ending at x = 8, -10, 20 and
 * -24, which makes a spiral.
 */
const shell = (of: string): Shapes =>
  stroke('M0 0 a4 4 0 0 1 8 0 a9 9 0 0 1 -18 0 a15 15 0 0 1 30 0 a22 22 0 0 1 -44 0 L-11 -2', of, 4);

/**
 * The plain top colour fills the ground first and shows above the first layer; grit, roots and the
 * faint fossils then lie over all layers.
 */
function soil({ soil: [top, bottom], vein }: Site): Shapes {
  // Has to match the six indices listed below; then the last layer is exactly the bottom colour.
  const STRATA = 6;
  // Each layer fills everything from its edge down, so they must be drawn from the top one to the
  // lowest, or the upper ones would cover the rest.
  const stratum = (i: number) => {
    const shade = mix(top, bottom, (i + 1) / STRATA);
    // The edges lie at y = 22, 154 and so on down to 682. Height, step and shift vary with the
    // index, so that the waves don't run parallel.
    const edge = ripple(GROUND + 130 + i * 132, 30 + (i % 3) * 9, 170 + (i % 2) * 60, i * 67);
    // The fill closes at x = -800, left of the furthest start of an edge, -735 for the last layer.
    return path(`${edge} V820 H-800Z`, shade) + stroke(edge, clear(mix(top, colour.white, 0.3), 0.14), 4);
  };
  // Every third grain is light and the others dark. The two radii follow different remainders, so
  // a size comes back only after 12 grains.
  const grit = (i: number) =>
    ellipse(
      0,
      0,
      3 + (i % 4) * 2,
      2 + (i % 3) * 1.5,
      i % 3 ? clear('#160a14', 0.13) : clear(colour.white, 0.07),
    );
  const root = 'M0 0 q-6 26 6 44 q6 12 0 30 M2 34 q-16 4 -20 22 M-2 14 q16 4 20 20';
  // A negative size mirrors a root sideways only: -0.8 becomes the scales -0.8 and 0.8, so it
  // still hangs down.
  return (
    box(0, (800 + GROUND) / 2, 720, 800 - GROUND, 0, top) +
    each([0, 1, 2, 3, 4, 5], stratum) +
    at(0, 360, scattered(150, 720, 880, grit)) +
    each(
      [
        [-280, 1],
        [-20, -0.8],
        [250, -1],
      ] as const,
      ([x, size]) => at(x, GROUND + 20, stroke(root, clear(bottom, 0.3), 3.5), [size, Math.abs(size)]),
    ) +
    faded(
      0.09,
      at(-170, 230, fishBones(colour.white), 1, -14) +
        at(190, 470, shell(colour.white), 1.2) +
        at(-110, 600, shell(colour.white), 0.8, 80),
    ) +
    ellipse(0, 800, 520, 300, glow(clear(vein[1], 0.34), clear(vein[1], 0)))
  );
}

/**
 * The two leaning crystals come first, so that the larger upright one stands in front and hides
 * where they meet.
 */
const cluster = (of: Tone): Shapes =>
  circle(0, -26, 76, glow(clear(of[1], 0.45), clear(of[1], 0))) +
  at(-12, 0, crystal(of), 0.56, -32) +
  at(13, 0, crystal(of), 0.64, 30) +
  at(0, 2, crystal(of), 0.9);

/** The shaft's left wall with its timbering; the right one is its mirror image, hung a little lower. */
function wall({ soil: [top, bottom], vein, lamp }: Site, lower: number): Shapes {
  const rockFace = mix(mix(top, bottom, 0.75), '#160a14', 0.25);
  // Lanterns and crystals are left out of this, so they stay brighter than the timber around them.
  const inShade = (shapes: Shapes) => towards(shapes, bottom, 0.3);
  // The slanting strut is drawn before the beam, which covers its upper end.
  const bracket = (y: number) =>
    inShade(at(-334, y + 20, plank(52, 10, timber, 3), 1, -44) + at(-330, y, plank(66, 14, timber, 4))) +
    at(-312, y + 6, lantern(lamp), 0.72);
  // The post and its bands ignore the lowering, so they match on both sides, while brackets and
  // crystals hang 90 lower on the right and the rocks 30. Rock widths cycle through 62, 74 and 86
  // and the tilt alternates between -8 and 8 degrees, which hides the repetition.
  return (
    box(-310, 360, 100, 940, 0, across(clear(rockFace, 0.75), clear(rockFace, 0))) +
    each([0, 1, 2, 3, 4, 5, 6, 7, 8], (i) =>
      at(
        -358,
        -30 + i * 100 + lower / 3,
        box(0, 0, 62 + (i % 3) * 12, 92, 28, rockFace, [clear(top, 0.25), 3]),
        1,
        (i % 2) * 16 - 8,
      ),
    ) +
    at(-340, 360 + lower, cluster(tinted(vein, bottom, 0.45)), 0.62, 56) +
    inShade(
      at(-353, 350, plank(930, 20, timber, 3), 1, 90) +
        each([40, 280, 520], (y) => box(-353, y, 24, 14, 3, down(...iron), [iron[2], 2])),
    ) +
    bracket(130 + lower) +
    bracket(450 + lower)
  );
}

/**
 * Gems and mushrooms are drawn before the dark ridge, which buries their feet: the left cluster
 * stands at y = 730, where the ridge is at about 717.
 */
function floor({ soil: [, bottom], vein }: Site): Shapes {
  const dark = mix(bottom, '#160a14', 0.45);
  const gems = tinted(vein, bottom, 0.4);
  return (
    at(-292, 730, cluster(gems), 1.05, 10) +
    at(300, 726, cluster(gems), 1.2, -12) +
    at(90, 764, cluster(gems), 0.5, 6) +
    each(
      [
        [-206, 748, 0.7],
        [-178, 756, 0.45],
        [214, 748, 0.6],
      ] as const,
      ([x, y, size]) => at(x, y, towards(mushroom(vein), bottom, 0.25), size),
    ) +
    path('M-380 820 V700 Q-300 706 -240 738 Q-120 768 0 756 Q140 768 240 736 Q300 704 380 698 V820Z', dark, [
      mix(bottom, vein[1], 0.25),
      3,
    ])
  );
}

/**
 * Only the right wall gets the lowering of 90. The clip starts exactly at the horizon, so it has
 * to move with it.
 */
export const minePicture = (site: Site, more: Pick<PictureRecipe, 'resolution'> = {}): PictureRecipe =>
  picture(
    720,
    1600,
    () =>
      sky(site) +
      clipped(
        box(0, 500 + GROUND, 720, 1000, 0, colour.white),
        soil(site) + each(SIDES, (side) => at(0, 0, wall(site, side > 0 ? 0 : 90), [side, 1])) + floor(site),
      ) +
      surface(site),
    more,
  );

export const pictures: Record<string, PictureRecipe> = {
  'mining/bg/bg_room_full': minePicture(sites[0]!),
};
