import type { ComponentClass } from '#engine/scene/Component';
import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';

/** Where a thing's middle stands, and its size. */
export type Place = readonly [x: number, y: number, width: number, height: number];
export type Look = Exclude<NodeSpec['label'], string | undefined>;

/** The `pin` of what fills its parent. */
export const everywhere = { left: 0, right: 0, top: 0, bottom: 0 };

/** The tones that buttons, ribbons and tags come in, each with the deep colour that outlines white words on it. */
export const toneInk = {
  green: '#3f8a35',
  gold: '#b8690c',
  blue: '#2c7dbd',
  red: '#b02c2f',
  pink: '#c93f78',
  violet: '#6b45bd',
} as const;
export type ToneName = keyof typeof toneInk;

export const ink = { text: '#7a4a2a', soft: '#b08a66', warning: '#e0553a' } as const;

/** White words on something coloured. */
export const onTone = (text: string, tone: ToneName, fontSize: number) => ({
  text,
  fontSize,
  bold: true,
  color: '#ffffff',
  outline: { color: toneInk[tone], width: Math.max(3, fontSize / 8) },
});

/** What dims and blocks everything below a popup. */
export const mask = (opacity = 165, color = '#241408'): NodeSpec => ({
  name: 'Mask',
  size: [10, 10],
  opacity,
  sprite: { frame: 'common/white', color },
});

/** The whole prefab of a popup: its class, the mask, and a `panel` or another "Content". */
export const popup = (screen: ComponentClass, content: NodeSpec): NodeSpec => ({
  name: screen.name,
  with: [screen],
  children: [mask(), content],
});

/** A ribbon with its words in the child "TitleLabel". */
export const ribbon = (title: string, tone: ToneName, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name: 'Ribbon',
  sprite: `common/ribbon_${tone}`,
  ...more,
  children: [
    { name: 'TitleLabel', y: 14, size: [340, 70], label: { ...onTone(title, tone, 46), overflow: 'shrink' } },
  ],
});

/** A thick button with its words in the child "Label", and maybe a picture before them. */
export function button(
  name: string,
  text: string,
  options: {
    tone?: ToneName;
    size?: [number, number];
    fontSize?: number;
    icon?: string;
  } & Partial<NodeSpec> = {},
): NodeSpec {
  const { tone = 'green', size = [240, 92], fontSize = size[1] * 0.4, icon, ...more } = options;
  const [width, height] = size;
  const shift = icon ? height * 0.28 : 0;
  const picture: NodeSpec = {
    name: 'Icon',
    x: height * 0.55 - width / 2,
    y: 2,
    size: [height * 0.6, height * 0.6],
    sprite: icon,
  };
  const label: NodeSpec = {
    name: 'Label',
    x: shift,
    y: 2,
    size: [width - 44 - 2 * shift, height - 20],
    label: { ...onTone(text, tone, fontSize), overflow: 'shrink' },
  };
  return {
    name,
    size,
    sprite: `common/button_${tone}`,
    button: true,
    ...more,
    children: [...(icon ? [picture] : []), label, ...(more.children ?? [])],
  };
}

/**
 * The wooden window that popups stand in, as their "Content": a ribbon with the child "TitleLabel" and the round
 * "BtnClose" at its corner. Its children stand in the middle of the sheet.
 */
export function panel(
  width: number,
  height: number,
  title: string,
  children: readonly NodeSpec[],
  options: { tone?: ToneName; close?: boolean } & Partial<NodeSpec> = {},
): NodeSpec {
  const { tone = 'pink', close = true, ...more } = options;
  const closeButton: NodeSpec = {
    name: 'BtnClose',
    x: width / 2 - 14,
    y: height / 2 - 14,
    sprite: 'common/close',
    button: true,
  };
  return {
    name: 'Content',
    size: [width, height],
    sprite: 'common/window',
    blocksTouch: true,
    ...more,
    children: [...children, ribbon(title, tone, { y: height / 2 - 4 }), ...(close ? [closeButton] : [])],
  };
}

/** Brown words that shrink into their box. */
export const words = (name: string, [x, y, ...size]: Place, fontSize: number, look: Look = {}): NodeSpec => ({
  name,
  x,
  y,
  size,
  label: { fontSize, color: ink.text, overflow: 'shrink', ...look },
});

/** A label as large as its text. */
export const text = (name: string, label: Look, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  label,
  ...more,
});

/** A square picture. */
export const icon = (name: string, sprite: string, size: number, more: Partial<NodeSpec> = {}): NodeSpec => ({
  name,
  sprite,
  size: [size, size],
  ...more,
});

/** A thing on a round plate; the picture itself is the child "Icon". */
export const plate = (name: string, x: number, y: number, size: number): NodeSpec => ({
  name,
  x,
  y,
  size: [size, size],
  sprite: 'common/plate',
  children: [{ name: 'Icon', size: [size * 0.8, size * 0.8] }],
});

/** A small round button with a sign of the kit. */
export const roundButton = (
  name: string,
  sign: string,
  [x, y]: readonly [number, number],
  size = 64,
  tone: 'green' | 'gold' | 'blue' = 'green',
): NodeSpec => ({
  name,
  x,
  y,
  size: [size, size * 1.06],
  sprite: `common/knob_${tone}`,
  button: 0.9,
  children: [{ name: 'Sign', y: 2, size: [size * 0.62, size * 0.62], sprite: `common/sign_${sign}` }],
});

/** Minus and plus at the ends of a field that holds the quantity. */
export const stepper = ([x, y, width, knob]: Place, quantity: NodeSpec): NodeSpec => ({
  name: 'Stepper',
  x,
  y,
  size: [width, knob],
  children: [
    { name: 'QuantityBg', size: [width - knob, knob - 14], sprite: 'common/field' },
    quantity,
    roundButton('MinusButton', 'minus', [(knob - width) / 2, 0], knob),
    roundButton('PlusButton', 'plus', [(width - knob) / 2, 0], knob),
  ],
});

/** An amount: a coin or another picture, and after it the label of this name. */
export const coins = (
  name: string,
  x: number,
  y: number,
  width: number,
  fontSize = 30,
  icon = 'common/coin',
): NodeSpec => ({
  name: `${name}Coins`,
  x,
  y,
  size: [width, fontSize * 1.4],
  children: [
    {
      name: 'Coin',
      x: fontSize * 0.7 - width / 2,
      size: [fontSize * 1.3, fontSize * 1.3],
      sprite: icon,
    },
    words(name, [fontSize * 0.8, 0, width - fontSize * 1.7, fontSize * 1.4], fontSize, {
      bold: true,
      align: 'left',
    }),
  ],
});

/** A scrolling list that makes nodes only for the cells in sight. `more` gives it its size or pin. */
export const list = (name: string, values: Partial<ListView>, more: Partial<NodeSpec>): NodeSpec => ({
  name,
  mask: { radius: 22 },
  with: [component(ListView, values)],
  children: [{ name: 'Content' }],
  ...more,
});
