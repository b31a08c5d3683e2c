/*
 * Builds the pond's water as a shader material with a fixed set of numbers. `waterParameters`
 * packs the settings of `WATER` into vectors, and `waterMaterial` hands these to both shader
 * stages with the picture, the clock and `stir`. The vertex stage lifts the surface and passes on
 * the texture and ground coordinates; the fragment stage works out distances from the bank, boat
 * and line, and lays colour, foam, rings and a fish's shadow by them. What moves depends on
 * `time`, which starts at 0.
 */
import { type Texture, Vector4 } from 'three';
import { shader } from '#games/fishing/pond/scene/materials';

/** Lengths are in world units. */
export const WATER = {
  /** The size of the waves and of the net of light. */
  patternMeters: 250,
  waveHeight: 40,
  /** How much more the water swells at the shore. */
  surgeHeight: 20,
  /** The water turns deep about here, over a few times `depthRange`. */
  shoreZ: 1700,
  depthRange: 500,
  foamBand: 150,
  alpha: 0.95,
};
/**
 * The radius is taken off in `islandCenter.y` and added back in the fragment stage, so where the
 * water turns deep depends on `shoreZ` alone.
 */
const ISLAND_RADIUS = 2600;

/** The settings as the shader takes them, in pattern units. */
export function waterParameters({
  patternMeters,
  waveHeight,
  surgeHeight,
  shoreZ,
  depthRange,
  foamBand,
  alpha,
}: typeof WATER) {
  // World lengths times `r` give pattern units: with 250, `shoreZ` 1700 becomes 6.8.
  // `patternMeters` must not be zero. `worldSpace` carries both factors, so the shader can convert
  // either way.
  const r = 1 / patternMeters;
  const radius = ISLAND_RADIUS * r;
  return {
    worldSpace: new Vector4(r, patternMeters, 0, 0),
    islandCenter: new Vector4(0, shoreZ * r - radius, radius, radius),
    depthParams: new Vector4(Math.max(depthRange, 1) * r, 2, waveHeight * r, 0),
    shoreParams: new Vector4(surgeHeight * r, 1, -1.8, 2.4),
    islandFoam: new Vector4(2, Math.max(foamBand, 1) * r, 0, 0),
    pbrParams: new Vector4(0.1, 0.9, 0, alpha),
  };
}

/**
 * Put before both stages, so that their declarations agree. The uniform names must match the keys
 * given to `shader`; `at` and `world` are written per vertex and read per pixel.
 */
const SHARED = `
  uniform float time;
  uniform vec4 worldSpace, islandCenter, depthParams, shoreParams, islandFoam, pbrParams;
  varying vec2 at, world;`;

/**
 * Waves are reckoned in pattern units and turned back at the end: a `waveHeight` of 40 moves the
 * surface by at most 20 either way, as two sines share a quarter of it. The surge adds up to 10,
 * in full where z is -900 or less and not at all from z 0 on.
 */
const VERTEX = `${SHARED}
  void main() {
    vec4 p = modelMatrix * vec4(position, 1.);
    at = uv;
    world = p.xz;
    vec2 pattern = world * worldSpace.x;
    float waves = .25 * depthParams.z * (sin(pattern.x + time) + sin(pattern.y * 1.3 - time * 1.3));
    float surge = .5 * shoreParams.x * sin(time * .8) * (1. - smoothstep(-900., 0., world.y));
    p.y += (waves + surge) * worldSpace.y;
    gl_Position = projectionMatrix * viewMatrix * p;
  }`;

/**
 * Each effect turns a distance into a soft mask with `below`, whose edge `fwidth` keeps about a
 * pixel wide. In `net`, one cell outweighs the rest at its middle, giving nearly 0; between two
 * equal cells it gives 0.5, which passes the 0.41 limit and foams. At x 0, before the ripple,
 * `deep` starts at z 900 and is full at 2700. The foams add up, so the sum is clamped before
 * `pow`; its unequal powers tint thin foam blue, as half foam takes 0.35 of white in red but 0.59
 * in blue.
 */
const FRAGMENT = `${SHARED}
  uniform sampler2D mainTexture;
  uniform vec4 stir;

  vec2 dice(vec2 p) { return fract(917.3 * sin(p * 61.7 + p.yx * vec2(23.9, 47.3) + 2.)); }

  // 1 where x is below the limit, with a smooth edge.
  float below(float limit, float x) {
    float w = fwidth(x);
    return 1. - smoothstep(limit - w, limit + w, x);
  }

  // Rises from the middle of each cell of light to its rounded border.
  float net(vec2 p) {
    float sum = 0., most = 0.;
    for (int i = 0; i < 9; i++) {
      vec2 cell = floor(p) + vec2(i % 3, i / 3) - 1.;
      float near = exp(-9. * distance(p, cell + .5 + .35 * sin(time * .6 + 6.28 * dice(cell))));
      sum += near;
      most = max(most, near);
    }
    return 1. - most / sum;
  }

  void main() {
    vec2 w = world + 20. * sin(world.yx / 95. + time * vec2(.9, 1.2));
    // Distances from the bank, the bow and the line.
    float bank = world.y + 860. - world.x * world.x * .00016 + 45. * sin(world.x / 260.) + 22. * sin(world.x / 90. + time);
    float boat = (2490. + .42 * abs(w.x) + w.x * w.x * .0009 - w.y) / (1. + abs(w.x) * .001);
    float line = distance(mix(world, w, .25), stir.xy);
    float beyondShallows = (w.y + w.x * w.x * .0002) * worldSpace.x - islandCenter.y - islandCenter.w;
    float deep = smoothstep(-1.6, 2., beyondShallows / depthParams.x);
    float cells = net(w * worldSpace.x / vec2(1.32, 1.08));

    vec3 c = texture2D(mainTexture, at).rgb * mix(vec3(1.), vec3(.44, .64, .85), deep);
    float mirroredTrees = 420. + 900. * smoothstep(500., 1900., abs(w.x)) + 130. * sin(w.x / 170.) + 150. * sin(w.y / 42. + time);
    c *= mix(vec3(1.), vec3(.72, .9, .78), below(mirroredTrees, bank) * .7);
    c *= 1. - .2 * below(0., boat) - .07 * (1. - smoothstep(0., .25, cells));

    float foam = (1. - below(.41, cells)) * .24 * smoothstep(300., 1400., bank) * (1. - .8 * deep);
    // Along the shore.
    float band = islandFoam.y * worldSpace.y;
    foam += below(.63 * band, bank) * .9 + below(20., abs(bank - 1.5 * band - 50. * sin(time))) * below(.45, sin(w.x / 130.)) * .6;
    // At the bow.
    foam += below(6. + 3. * sin(w.x / 40. + time), abs(boat)) * .7;
    foam += below(4. * sin(w.x / 50. + 2.), abs(boat - 45. - 10. * sin(time * 1.4))) * .4;
    // Rings around the line.
    float rings = below(.09, abs(fract(line / (60. + stir.z * .12) - time * .6) - .5));
    foam += rings * (1. - smoothstep(stir.z * .2, stir.z + 1., line)) * .8 + below(stir.z * .3 - 9., line) * .3;
    // A fish fights there: its shadow circles the line, in water that boils.
    float round = time * 2.1;
    vec2 ahead = normalize(vec2(-sin(round) * 1.5, cos(round)));
    vec2 off = world - stir.xy - vec2(cos(round) * 165., sin(round) * 110. + 30.);
    vec2 fish = vec2(dot(off, ahead), dot(off, vec2(-ahead.y, ahead.x)));
    fish.y += 22. * sin(time * 13. + fish.x / 45.) * smoothstep(60., -170., fish.x);
    float body = below(1., length(fish / vec2(135., 46.)));
    float tail = below(-.55 * fish.x - 50., abs(fish.y)) * below(190., -fish.x);
    c *= 1. - max(body, tail) * stir.w * vec3(.9, .8, .6);
    float froth = sin(world.x / 19. + time * 7.) * sin(world.y / 15. - time * 9. + 2. * sin(world.x / 37.));
    foam += below(150. * stir.w - 25., line + 70. * froth) * .7;
    // Sparkles.
    vec2 spot = world / vec2(330., 420.), luck = dice(floor(spot));
    vec2 star = abs(fract(spot) - .25 - .5 * luck) * vec2(7., 5.5);
    foam += below(sin(time * 2. + luck.x * 40.) * 1.2 - .15, sqrt(star.x) + sqrt(star.y)) * step(world.y, 2300.) * step(500., bank);

    vec3 colour = mix(c, vec3(1.), pow(vec3(clamp(foam, 1e-5, 1.)), vec3(1.5, .85, .75)));
    // The backdrop ends below the boat, so the water may be seen through only near the bank.
    gl_FragColor = vec4(colour, mix(pbrParams.w, 1., smoothstep(0., 900., bank)) * (1. - below(0., bank)));
    #include <colorspace_fragment>
  }`;

/** The full water. `stir` holds x, z and reach of the rings around the line, and how hard a fish fights there. */
export const waterMaterial = (mainTexture: Texture, stir: Vector4) =>
  shader({ mainTexture, stir, time: 0, ...waterParameters(WATER) }, VERTEX, FRAGMENT, { depthWrite: false });
