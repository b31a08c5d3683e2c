import { clear, colour, grey, type Tone, tone } from '#art/colours';
import { cookedPiece } from '#art/dishes';
import { down, recoloured } from '#art/paint';
import { pantry } from '#art/pantry';
import { clock } from '#art/props';
import { type PictureRecipe, picture, type Shapes } from '#art/recipes';
import { at, box, circle, each, path, stroke } from '#art/shapes';
import { type SignName, sign } from '#art/signs';
import { dot, knob } from '#art/ui';
import { cash, chefHat, ladle, spatula, steel, tomato } from '#games/restaurant/ui/kit.art';

const deepened = ([, full, deep]: Tone): Tone => [full, deep, deep];

/** A round button with its picture, and across its foot the plate for its caption. */
const medal = (of: Tone, inside: Shapes, plate: Tone, plateY = 36): Shapes =>
  circle(0, -7, 48, of[2]) +
  at(0, -8, knob(43, of) + inside) +
  box(0, plateY, 108, 28, 14, down(plate[0], plate[1]), [
    plate === tone.cream ? plate[2] : colour.white,
    2.5,
  ]);

const button = (draw: () => Shapes) => picture(122, 112, draw);
const signOn = (name: SignName, of: Tone) =>
  medal(of, at(0, -3, sign(name, of), 1.35), name === 'mic' ? tone.cream : deepened(of));

export const hatAndTools = (): Shapes =>
  at(-20, 0, spatula(), 0.66, -42) + at(20, 0, ladle(), 0.66, 42) + at(0, -4, chefHat(), 0.66);

const sizzlingPan = (): Shapes =>
  each([-16, 0, 16], (x) =>
    path(`M${x} 12 q10 10 6 17 q-6 6 -12 0 q-4 -7 6 -17Z`, down(...tone.gold), [tone.gold[2], 1.5]),
  ) +
  stroke('M26 2 L46 -8', tone.bark[2], 9) +
  stroke('M26 2 L46 -8', tone.bark[0], 4) +
  at(-2, -10, cookedPiece('red', 'pan'), 0.52, -8) +
  path('M-34 -2 H30 Q28 17 12 17 H-16 Q-32 17 -34 -2Z', down(...tone.slate), [tone.slate[2], 2.5]) +
  each([-14, 0, 14], (x) => stroke(`M${x - 2} -27 q-4 -4 0 -7 q4 -3 0 -6`, clear(colour.white, 0.9), 3));

export const orderPad = (): Shapes =>
  box(0, 0, 52, 64, 7, down(...tone.wood), [tone.wood[2], 2.5]) +
  box(0, 2, 40, 50, 3, '#fffdf6') +
  box(0, -30, 24, 11, 4, down(...steel), [steel[2], 2]) +
  each([-11, 1, 13], (y) => circle(-12, y, 3, tomato[1]) + stroke(`M-4 ${y} H13`, colour.line, 3));

export const pictures: Record<string, PictureRecipe> = {
  'restaurant/ui/float/btn_float_cook': button(() => medal(tone.orange, hatAndTools(), tone.cream)),
  'restaurant/ui/float/btn_float_visit': button(() => signOn('mic', tone.teal)),
  'restaurant/ui/float/btn_float_switch': button(() => signOn('refresh', tone.blue)),
  'restaurant/ui/float/btn_float_chatting': button(() => signOn('chat', tone.violet)),
  'restaurant/ui/float/btn_float_cooking': button(() => medal(tomato, sizzlingPan(), deepened(tomato))),
  'restaurant/ui/float/btn_float_no_order': button(() =>
    recoloured(medal(tomato, hatAndTools(), deepened(tomato)), grey),
  ),
  'restaurant/ui/float/btn_float_order': button(() =>
    medal(tone.teal, at(0, 0, orderPad(), 1, -8), tone.cream, 40),
  ),
  'restaurant/ui/float/btn_float_bug': button(
    () => circle(0, 1, 52, tone.violet[2]) + knob(47, tone.violet) + at(0, 0, pantry.bug_jar(), 0.74),
  ),
  'restaurant/ui/float/img_float_order_badge': picture(26, 26, () => dot(11)),
  'restaurant/ui/float/img_float_status': picture(168, 32, () =>
    box(0, 0, 165, 29, 14.5, down('#5a2f1a', '#3f1e10'), ['#ffe2b0', 1.5]),
  ),
  'restaurant/ui/float/ic_float_cash': picture(24, 24, () => at(0, 0, cash(), 0.23), { resolution: 2 }),
  'restaurant/ui/float/ic_float_timer': picture(24, 24, () => at(0, 0, clock(), 0.2), { resolution: 2 }),
};
