import { clear, colour, mix, type Tone, tone } from './colours';
import { down, glow } from './paint';
import { tick } from './props';
import { type PictureRecipe, picture, type Shapes } from './recipes';
import { around, at, box, circle, each, path, stroke } from './shapes';
import { type SignName, sign } from './signs';

/** A thing of `props` as a picture. */
export const icon = (draw: () => Shapes): PictureRecipe => picture(96, 96, () => at(0, 0, draw(), 0.92));

/** The fill of a glossy face: bright at the top, with a hint of shade at its foot. */
const face = ([light, full, deep]: Tone) => down(light, mix(light, full, 0.75), full, mix(full, deep, 0.18));

/** A thick glossy slab about (0, 0), lying on its own deep edge: the body of buttons and plates. */
export function slab(w: number, h: number, of: Tone, r = h / 2, depth = 6): Shapes {
  const gloss = h * 0.36;
  return (
    box(0, depth, w, h, r, of[2], [mix(of[2], colour.ink, 0.25), 3]) +
    box(0, 0, w, h, r, face(of), [of[2], 3]) +
    box(0, 0, w - 6, h - 6, r - 3, 'none', [clear(colour.white, 0.35), 2]) +
    box(
      0,
      -h / 2 + 6 + gloss / 2,
      w - Math.min(r, h / 2) * 0.9,
      gloss,
      gloss / 2,
      down('#ffffffa0', '#ffffff28'),
    )
  );
}

/** A cream capsule for numbers and names. */
export const pill = (w: number, h: number): Shapes =>
  box(0, 4, w, h, h / 2, mix(colour.line, colour.ink, 0.2)) +
  box(0, 0, w, h, h / 2, down('#fffdf6', '#ffeccb'), [colour.line, 3]) +
  box(0, 0, w - 7, h - 7, h / 2, 'none', [clear(colour.white, 0.8), 2]);

/** A window: a wooden rim around a cream sheet. */
export function panel(w: number, h: number, rim = 14): Shapes {
  const [light, full, deep] = tone.wood;
  return (
    box(0, 8, w, h, 44, clear('#3a2413', 0.22)) +
    box(0, 0, w, h, 44, down(light, full, mix(full, deep, 0.5)), [deep, 4]) +
    box(0, 0, w - 9, h - 9, 40, 'none', [clear('#fff0cf', 0.65), 3]) +
    box(0, 0, w - rim * 2, h - rim * 2, 32, down('#fffdf5', '#ffefcd'), [mix(full, deep, 0.6), 4]) +
    box(0, 0, w - rim * 2 - 12, h - rim * 2 - 12, 27, 'none', ['#f3d7a4', 2.5])
  );
}

/** A white card on a window's sheet. */
export const card = (w: number, h: number, r = 24): Shapes =>
  box(0, 5, w, h, r, '#dcb67c') + box(0, 0, w, h, r, down('#ffffff', '#fff3d6'), ['#e7c28c', 3]);

/** A hollow in a window's sheet, for lists and long texts. */
export const hollow = (w: number, h: number, r = 24): Shapes =>
  box(0, 0, w, h, r, down('#f6dcae', '#fbe8c6'), ['#e5be84', 3]) +
  box(0, 3, w - 6, h - 6, r - 3, 'none', [clear('#c9955a', 0.18), 4]);

/** The arched ribbon that carries a window's title, 480 units wide. */
export function ribbon(of: Tone): Shapes {
  const [light, full, deep] = of;
  const dark = mix(deep, colour.ink, 0.3);
  const tail = path('M-238 -16 L-176 -26 L-176 50 L-238 60 L-216 21Z', down(mix(full, deep, 0.5), deep), [
    dark,
    3.5,
  ]);
  const fold = path('M-204 34 L-176 50 L-176 26Z', dark);
  return (
    each([1, -1], (side) => at(0, 0, tail + fold, [side, 1])) +
    path('M-204 -40 Q0 -72 204 -40 L204 38 Q0 6 -204 38Z', down(light, full, full), [deep, 4]) +
    path('M-197 -33 Q0 -64 197 -33 L197 -12 Q0 -44 -197 -12Z', down('#ffffff90', '#ffffff30')) +
    stroke('M-194 27 Q0 -3 194 27', clear(colour.white, 0.45), 2.5)
  );
}

/** A round button face, for signs and small pictures on top. */
export const knob = (r: number, of: Tone): Shapes =>
  circle(0, r * 0.12, r, of[2], [mix(of[2], colour.ink, 0.25), 3]) +
  circle(0, 0, r, face(of), [colour.white, r * 0.11]) +
  path(
    `M${-r * 0.66} ${-r * 0.3} A${r * 0.74} ${r * 0.74} 0 0 1 ${r * 0.66} ${-r * 0.3} Q0 ${-r * 0.02} ${-r * 0.66} ${-r * 0.3}Z`,
    down('#ffffff90', '#ffffff20'),
  );

/** A round button with a sign on it. */
export const signButton = (name: SignName, of: Tone, r = 34): Shapes =>
  knob(r, of) + at(0, 0, sign(name, of), r / 36);

/** The red dot that says "something new here". */
export const dot = (r = 12): Shapes =>
  circle(0, 0, r, down(...tone.red), [colour.white, r * 0.25]) +
  circle(-r * 0.3, -r * 0.35, r * 0.22, clear(colour.white, 0.8));

/** Rays of light behind a prize. */
export const rays = (r: number, of = '#fff3b0', count = 12): Shapes =>
  around(count, path(`M0 0 L${-r * 0.14} ${-r} L${r * 0.14} ${-r}Z`, down(clear(of, 0), clear(of, 0.8)))) +
  circle(0, 0, r * 0.8, glow(clear(of, 0.9), clear(of, 0.3), clear(of, 0)));

/** A small coloured label for a word or two. */
export const tag = (w: number, h: number, of: Tone): Shapes =>
  box(0, 0, w, h, h / 2, face(of), [of[2], 2.5]) +
  box(0, -h * 0.22, w - h * 0.8, h * 0.24, h, clear(colour.white, 0.4));

/** The red plate behind a count of new things. */
export const badge = (w: number, h: number): Shapes =>
  box(0, 0, w - 3, h - 3, h / 2, down(...tone.red), [colour.white, 3]);

/** A speech bubble. Its tip hangs 14 units down near the left end, where it keeps its form when stretched. */
export const bubble = (w: number, h: number): Shapes => {
  const [x, y, r] = [w / 2, h / 2, 22];
  const tip = `H${-x + 50} L${-x + 38} ${y + 14} L${-x + 26} ${y}`;
  const form = `M${-x + r} ${-y} H${x - r} Q${x} ${-y} ${x} ${-y + r} V${y - r} Q${x} ${y} ${x - r} ${y} ${tip} H${-x + r} Q${-x} ${y} ${-x} ${y - r} V${-y + r} Q${-x} ${-y} ${-x + r} ${-y}Z`;
  return at(0, -7, path(form, down('#ffffff', '#fff3d6'), [colour.line, 3]));
};

/** The groove of a progress bar. */
export const barTrack = (w: number, h: number): Shapes =>
  box(0, 0, w, h, h / 2, down('#c79a63', '#e6c593'), ['#a97640', 2.5]);

/** What fills the groove. */
export const barFill = (w: number, h: number, of: Tone): Shapes =>
  box(0, 0, w, h, h / 2, down(...of)) + box(0, -h * 0.2, w - h * 0.7, h * 0.24, h, clear(colour.white, 0.55));

export const checkBox = (): Shapes =>
  box(0, 0, 46, 46, 13, down('#f6dcae', '#fff6e2'), [colour.line, 3]) + at(0, -2, tick(), 0.5);

/** The frame around a round portrait of radius `r`. */
export const ring = (r: number): Shapes =>
  circle(0, 2, r, 'none', [clear(colour.ink, 0.25), 9]) +
  circle(0, 0, r, 'none', [colour.white, 8]) +
  circle(0, 0, r + 4, 'none', ['#e7c28c', 2]);
