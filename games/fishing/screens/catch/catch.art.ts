/*
 * Draws the bubble and a sample fish, and describes the bursts of light behind a catch. `effect`
 * makes one skeleton with rays and a full set of star bones; `burst` makes an animation that moves
 * as many of them as it is told. The result card asks for animations by name, so `high_level` and
 * the rare levels must stay keys here.
 */
import { clear, colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { glow } from '#art/paint';
import { sparkle, star } from '#art/props';
import { type PictureRecipe, picture } from '#art/recipes';
import { at, circle, scattered, stroke } from '#art/shapes';
import type { AnimationRecipe, SkeletonRecipe } from '#art/skeleton';
import { rays } from '#art/ui';

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/catch_result/catch_result_fish_bubble': picture(
    300,
    300,
    () =>
      circle(0, 0, 144, glow('#ffffffb0', '#d8f6ff70', '#c5f3ff80'), [clear(colour.white, 0.9), 4]) +
      stroke('M-112 -52 A124 124 0 0 1 -44 -116', clear(colour.white, 0.85), 11) +
      stroke('M112 56 A126 126 0 0 1 70 104', clear(colour.white, 0.45), 7),
  ),
  'fishing/ui/catch_result/fish_xinghe_huanying': picture(170, 136, () => {
    const stars = scattered(6, 40, 30, () => at(6, 0, sparkle(), 0.12));
    return at(0, 2, fish(tone.night, tone.violet, stars), 1.45);
  }),
};

/**
 * The most stars a burst may ask for. With more, `slice` would run out of names while the angles
 * were still spread over the larger number, leaving a gap in the circle.
 */
const STARS = 20;
const starNames = Array.from({ length: STARS }, (_, i) => `star_${i}`);
const SECONDS = 3;

/** Rays that open and turn, and so many stars that fly so far. */
function burst(stars: number, reach: number): AnimationRecipe {
  // The rays grow with the reach: 260 gives scale 1, 430 about 1.65. They open in half a second
  // but turn through all of `SECONDS`.
  const bones: AnimationRecipe['bones'] = {
    rays: {
      scale: [
        [0, 0.3, 0.3, 'fast'],
        [0.5, reach / 260, reach / 260],
      ],
      turn: [
        [0, 0, 'steady'],
        [SECONDS, -50],
      ],
    },
  };
  const slots: AnimationRecipe['slots'] = {};
  starNames.slice(0, stars).forEach((name, i) => {
    // The half step keeps stars off the axis to the right: ten stars are 36° apart and start at
    // 18°.
    const angle = ((i + 0.5) * 2 * Math.PI) / stars;
    // Every second star flies three quarters as far, so a reach of 300 gives an outer circle of
    // 300 and an inner one of 225.
    const way = reach * (i % 2 ? 0.75 : 1);
    const [x, y] = [way * Math.cos(angle), way * Math.sin(angle)];
    // After the quick flight a star drifts 5% further out and sinks by 70, while its slot fades
    // from 1.2 to 2 seconds.
    bones[name] = {
      move: [
        [0, 0, 0, 'fast'],
        [0.8, x, y, 'slow'],
        [2, x * 1.05, y - 70],
      ],
      turn: [
        [0, 0, 'steady'],
        [2, i % 2 ? 200 : -200],
      ],
    };
    slots[name] = {
      show: [[0, i % 2 ? 'sparkle' : 'star']],
      fade: [
        [1.2, 1],
        [2, 0],
      ],
    };
  });
  return { bones, slots };
}

/**
 * Star slots name no picture of their own; `burst` sets one at time 0. Those that a smaller burst
 * leaves out therefore have nothing to show.
 */
const effect = (of: Tone, animations: Record<string, AnimationRecipe>): SkeletonRecipe => ({
  parts: {
    rays: picture(420, 420, () => rays(208, of[0]), { resolution: 0.5 }),
    star: picture(48, 48, () => at(0, 0, star(of), 0.44)),
    sparkle: picture(48, 48, () => at(0, 0, sparkle(), 0.6)),
  },
  bones: Object.fromEntries(['rays', ...starNames].map((name) => [name, {}])),
  slots: {
    rays: { bone: 'rays', shows: 'rays' },
    ...Object.fromEntries(starNames.map((name) => [name, { bone: name }])),
  },
  animations,
});

export const skeletons: Record<string, SkeletonRecipe> = {
  'fishing/spine/low_level': effect(tone.water, { low_level: burst(6, 220) }),
  'fishing/spine/high_level': effect(tone.gold, { high_level: burst(10, 260) }),
  'fishing/spine/rare_window': effect(tone.gold, {
    A: burst(10, 300),
    S: burst(12, 340),
    SS: burst(16, 380),
    SSS: burst(STARS, 430),
  }),
};
