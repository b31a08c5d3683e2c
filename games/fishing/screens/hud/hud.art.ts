import { clear, colour, type Tone, tone } from '#art/colours';
import { fish } from '#art/fish';
import { across, ball, down, glow } from '#art/paint';
import { pointer, sparkle, starForm } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { around, at, box, circle, each, faded, path, stroke } from '#art/shapes';
import type { SkeletonRecipe } from '#art/skeleton';
import { barFill, knob } from '#art/ui';

/** The HUD's panels, buttons and prompts: dark glass with light rims, which stands out from water and boat. */

const NAVY = '#1d4f8c';
const SEA: Tone = ['#9fe4ff', '#2f9bea', '#1d62b0'];

const glass = (w: number, h: number, rim: number): Shapes =>
  box(0, 0, w - rim, h - rim, h / 2, down(clear('#2a69b0', 0.9), clear('#173f75', 0.9)), ['#d6f5ff', rim]);

const rod = (): Shapes =>
  stroke('M34 -34 V2', colour.white, 2.5) +
  stroke('M-36 32 Q-14 -26 34 -34', '#b8590c', 12) +
  stroke('M-36 32 Q-14 -26 34 -34', colour.white, 6) +
  stroke('M-36 32 L-29 15', NAVY, 13) +
  circle(34, 10, 11, colour.white, [tone.red[2], 3]) +
  path('M23 10 A11 11 0 0 1 45 10Z', tone.red[1], [tone.red[2], 3]);

const wheel = (): Shapes =>
  circle(0, 0, 35, ball(...tone.gold), [NAVY, 3]) +
  circle(0, 0, 27, colour.cream, [tone.gold[2], 2]) +
  around(6, circle(0, -17, 5, SEA[1]), 30) +
  stroke('M0 0 L0 -33', tone.gold[2], 10) +
  stroke('M0 0 L0 -33', tone.gold[0], 5) +
  circle(0, 0, 7, tone.gold[1], [tone.gold[2], 2]) +
  circle(0, -34, 9, ball(...tone.red), [tone.red[2], 2.5]);

/** A ribbon that rises to the right and fades out at its ends. */
function turnBanner([light, full, deep]: Tone): Shapes {
  const fading = (of: string) => across(clear(of, 0), ...Array<string>(6).fill(of), clear(of, 0));
  const rims = each([-32, 32], (y) => box(0, y, 590, 4, 0, fading(colour.white)));
  const body = box(0, 0, 590, 64, 0, fading(full)) + faded(0.4, box(0, 22, 590, 20, 0, fading(deep)));
  const gloss = faded(0.45, box(0, -19, 590, 22, 0, fading(light)));
  return at(0, 0, body + gloss + rims + at(228, -12, sparkle(), 0.3), 1, -4.54);
}

export const pictures: Record<string, PictureRecipe> = {
  'fishing/ui/hud/hp_panel_bg': picture(96, 60, () => glass(96, 60, 3), { slice: [32, 0, 32, 0] }),
  'fishing/ui/hud/hp_track': picture(48, 24, () => box(0, 0, 48, 24, 12, '#0d2a52'), {
    slice: [12, 0, 12, 0],
  }),
  'fishing/ui/hud/hp_fill': picture(48, 24, () => barFill(48, 24, tone.red), { slice: [12, 0, 12, 0] }),
  'fishing/ui/hud/legend_bg': picture(60, 29, () => glass(60, 29, 1.5), { slice: [16, 0, 16, 0] }),
  'fishing/ui/hud/dot_white': picture(20, 20, () => circle(0, 0, 9, colour.white)),
  'fishing/ui/hud/cast_button': picture(176, 176, () =>
    at(0, -3, knob(78, tone.orange) + at(0, -15, rod(), 0.8)),
  ),
  'fishing/ui/hud/turn_tip_cast': picture(600, 116, () => turnBanner(tone.orange), { resolution: 1 }),
  'fishing/ui/hud/turn_tip_reel': picture(600, 116, () => turnBanner(tone.indigo), { resolution: 1 }),
  'fishing/ui/marquee/avatar_default': picture(
    90,
    90,
    () => box(0, 0, 90, 90, 0, down(...tone.water)) + at(0, 2, fish(tone.orange), 0.62),
  ),
};

export const skeletons: Record<string, SkeletonRecipe> = {
  'fishing/spine/button_blue': {
    parts: {
      halo: picture(180, 180, () =>
        circle(0, 0, 90, glow('#ffffff00', '#ffffff00', '#ffffff00', '#ffffffe0', '#ffffff00')),
      ),
      face: picture(176, 176, () => at(0, -3, knob(78, SEA))),
      wheel: picture(92, 92, wheel),
    },
    bones: { halo: {}, face: {}, wheel: { parent: 'face', y: 27, scale: 0.86 } },
    slots: {
      halo: { bone: 'halo', shows: 'halo' },
      face: { bone: 'face', shows: 'face' },
      wheel: { bone: 'wheel', shows: 'wheel' },
    },
    animations: {
      idle: {
        bones: {
          halo: {
            scale: [
              [0, 1, 1, 'fast'],
              [1.4, 1.45, 1.45],
            ],
          },
          face: {
            scale: [
              [0, 1, 1],
              [0.7, 1.03, 1.03],
              [1.4, 1, 1],
            ],
          },
          wheel: {
            turn: [
              [0, -30],
              [0.7, -50],
              [1.4, -30],
            ],
          },
        },
        slots: {
          halo: {
            fade: [
              [0, 1],
              [1.4, 0],
            ],
          },
        },
      },
      push: {
        bones: {
          halo: {
            scale: [
              [0, 1.5, 1.5, 'steady'],
              [0.4, 1, 1],
            ],
          },
          face: {
            scale: [
              [0, 0.96, 0.96],
              [0.4, 0.96, 0.96],
            ],
          },
          wheel: {
            turn: [
              [0, 0, 'steady'],
              [0.4, -360],
            ],
          },
        },
        slots: {
          halo: {
            fade: [
              [0, 0],
              [0.4, 1],
            ],
          },
        },
      },
    },
  },
  // It stands to the right of its node, clear of the gauge and the ripples. Far below, a finger presses the reel button.
  'fishing/spine/pull': {
    parts: {
      finger: { ...picture(110, 110, () => at(0, 0, pointer(), 1.2, -50)), x: 50, y: -4 },
      touch: picture(80, 80, () => circle(0, 0, 34, clear(colour.white, 0.3), [colour.white, 5])),
      burst: picture(140, 110, () =>
        at(0, 0, path(starForm(62, 11, 0.76), ball(...tone.gold), [colour.white, 4]), [1, 0.8]),
      ),
      arrow: picture(52, 64, () =>
        path('M0 -28 L22 -2 H10 V28 H-10 V-2 H-22Z', down(...tone.red), [colour.white, 4]),
      ),
    },
    bones: {
      burst: { x: 56, y: 30 },
      arrow: { x: 140, y: 22 },
      touch: { x: -88, y: -246 },
      finger: { x: -88, y: -246 },
    },
    slots: {
      burst: { bone: 'burst', shows: 'burst' },
      arrow: { bone: 'arrow', shows: 'arrow' },
      touch: { bone: 'touch', shows: 'touch' },
      finger: { bone: 'finger', shows: 'finger' },
    },
    animations: {
      pull: {
        bones: {
          burst: {
            scale: [
              [0, 0.92, 0.92, 'fast'],
              [0.25, 1.08, 1.08],
              [0.7, 0.92, 0.92, 'fast'],
              [0.95, 1.08, 1.08],
              [1.4, 0.92, 0.92],
            ],
          },
          arrow: {
            move: [
              [0, 0, -8, 'fast'],
              [0.25, 0, 12],
              [0.7, 0, -8, 'fast'],
              [0.95, 0, 12],
              [1.4, 0, -8],
            ],
          },
          finger: {
            move: [
              [0, 26, 0],
              [0.3, 0, 0],
              [1.1, 0, 0],
              [1.4, 26, 0],
            ],
            scale: [
              [0, 1.15, 1.15],
              [0.3, 0.95, 0.95],
              [1.1, 0.95, 0.95],
              [1.4, 1.15, 1.15],
            ],
          },
          touch: {
            scale: [
              [0, 0.3, 0.3],
              [0.3, 0.3, 0.3, 'fast'],
              [1.1, 1, 1],
              [1.4, 1.2, 1.2],
            ],
          },
        },
        slots: {
          touch: {
            fade: [
              [0, 0],
              [0.28, 0],
              [0.3, 1],
              [1.1, 1],
              [1.4, 0],
            ],
          },
        },
      },
    },
  },
};
