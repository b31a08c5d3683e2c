import { clear, colour, grey, type Tone, tone } from '#art/colours';
import { people, portrait } from '#art/faces';
import { ball, glow, recoloured } from '#art/paint';
import * as prop from '#art/props';
import { type PictureRecipe, picture, type Shapes, type Slice } from '#art/recipes';
import { at, box, circle } from '#art/shapes';
import { sign, signNames } from '#art/signs';
import { sounds as kit } from '#art/sounds';
import * as ui from '#art/ui';

/** One picture for each entry of a record. */
const family = <T>(prefix: string, items: Record<string, T>, make: (item: T) => PictureRecipe) =>
  Object.fromEntries(Object.entries(items).map(([name, item]) => [prefix + name, make(item)]));

/** A picture that stretches in its middle. */
const stretching = (width: number, height: number, slice: Slice, draw: () => Shapes) =>
  picture(width, height, draw, { slice });

const tones = {
  green: tone.leaf,
  gold: tone.gold,
  blue: tone.blue,
  red: tone.red,
  pink: tone.pink,
  violet: tone.violet,
} satisfies Record<string, Tone>;

const buttonTones = { ...tones, cream: tone.cream };

const button = (draw: () => Shapes) => stretching(160, 92, [44, 42, 44, 46], () => at(0, -3, draw()));

const icon = (draw: () => Shapes) => picture(96, 96, () => at(0, 0, draw(), 0.92));

const icons = {
  coin: prop.coin,
  coins: prop.coins,
  red_packet: prop.redPacket,
  star: prop.star,
  heart: prop.heart,
  lock: prop.lock,
  gift: prop.gift,
  clock: prop.clock,
  hammer: prop.hammer,
  leaf: prop.leafSign,
  watering_can: prop.wateringCan,
  basket: prop.basket,
  trophy: prop.trophy,
  crown: prop.crown,
  letter: prop.letter,
  bell: prop.bell,
  magnifier: prop.magnifier,
  tick: prop.tick,
  sparkle: prop.sparkle,
  pointer: prop.pointer,
};

export const pictures: Record<string, PictureRecipe> = {
  'common/window': stretching(240, 250, [64, 64, 64, 74], () => at(0, -5, ui.panel(232, 232))),
  'common/card': stretching(96, 100, [36, 36, 36, 42], () => at(0, -2, ui.card(90, 90))),
  'common/hollow': stretching(90, 90, [36, 36, 36, 36], () => ui.hollow(86, 86)),
  'common/pill': stretching(110, 64, [32, 28, 32, 34], () => at(0, -2, ui.pill(104, 54))),
  'common/field': stretching(90, 60, [28, 28, 28, 28], () => ui.hollow(86, 56, 18)),
  'common/bubble': stretching(110, 88, [58, 32, 34, 50], () => ui.bubble(104, 68)),
  'common/disc': picture(96, 96, () => circle(0, 0, 48, colour.white)),
  'common/plate': picture(132, 132, () =>
    circle(0, 0, 62, ball('#fff3d2', '#ffe3a4', '#f8c977'), [clear('#e0a44e', 0.55), 3]),
  ),
  'common/white': stretching(8, 8, [3, 3, 3, 3], () => box(0, 0, 8, 8, 0, colour.white)),
  'common/glow': picture(160, 160, () => circle(0, 0, 80, glow('#ffffffe0', '#fff6c870', '#fff6c800')), {
    resolution: 1,
  }),
  'common/rays': picture(420, 420, () => ui.rays(208), { resolution: 1 }),

  ...family('common/ribbon_', tones, (of) => picture(488, 148, () => at(0, 4, ui.ribbon(of)))),
  ...family('common/button_', buttonTones, (of) => button(() => ui.slab(152, 78, of))),
  ...family('common/button_pressed_', buttonTones, (of) => button(() => ui.pressedSlab(152, 78, of))),
  'common/button_off': button(() => recoloured(ui.slab(152, 78, tone.stone), grey)),
  ...family('common/tab_', { on: tone.leaf, off: tone.cream }, (of) =>
    stretching(120, 74, [40, 34, 40, 38], () => at(0, -2, ui.slab(112, 62, of, 28, 5))),
  ),
  ...family('common/tag_', buttonTones, (of) =>
    stretching(72, 36, [18, 17, 18, 17], () => ui.tag(68, 32, of)),
  ),
  ...family('common/knob_', buttonTones, (of) => picture(104, 110, () => at(0, -3, ui.knob(46, of)))),

  'common/bar': stretching(60, 28, [14, 13, 14, 13], () => ui.barTrack(56, 24)),
  ...family('common/bar_', tones, (of) => stretching(44, 18, [9, 8, 9, 8], () => ui.barFill(42, 16, of))),

  'common/close': picture(84, 88, () => at(0, -2, ui.signButton('cross', tone.red, 37))),
  'common/dot': picture(28, 28, () => ui.dot(12)),
  'common/badge': stretching(40, 36, [17, 17, 17, 17], () => ui.badge(36, 32)),
  'common/check_on': picture(52, 52, () => ui.checkBox(true)),
  ...Object.fromEntries(
    signNames.map((name) => [`common/sign_${name}`, picture(56, 56, () => at(0, 0, sign(name), 1.1))]),
  ),

  ...family('common/', icons, icon),

  ...Object.fromEntries(
    people.map((who, i) => [`common/avatar_${i + 1}`, picture(120, 120, () => portrait(who))]),
  ),
  'common/avatar_ring': picture(136, 136, () => at(0, -1, ui.ring(60))),
};

export const sounds = Object.fromEntries(Object.entries(kit).map(([name, make]) => [`common/${name}`, make]));
