import type { NodeSpec } from '#engine/view/build';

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
  outline: { color: toneInk[tone], width: Math.max(3, fontSize / 8) },
});

/** What dims and blocks everything below a popup. */
export const mask = (opacity = 165): NodeSpec => ({
  name: 'Mask',
  size: [10, 10],
  opacity,
  sprite: { frame: 'common/white', color: '#241408' },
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
  const shift = icon ? size[1] * 0.28 : 0;
  return {
    name,
    size,
    sprite: `common/button_${tone}`,
    button: true,
    ...more,
    children: [
      ...(icon
        ? [
            {
              name: 'Icon',
              x: -size[0] * 0.5 + size[1] * 0.55,
              y: 2,
              size: [size[1] * 0.6, size[1] * 0.6],
              sprite: icon,
            } as const,
          ]
        : []),
      {
        name: 'Label',
        x: shift,
        y: 2,
        size: [size[0] - 44 - 2 * shift, size[1] - 20],
        label: { ...onTone(text, tone, fontSize), overflow: 'shrink' },
      },
      ...(more.children ?? []),
    ],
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
  return {
    name: 'Content',
    size: [width, height],
    sprite: 'common/window',
    blocksTouch: true,
    ...more,
    children: [
      ...children,
      {
        name: 'Ribbon',
        y: height / 2 - 4,
        sprite: `common/ribbon_${tone}`,
        children: [
          {
            name: 'TitleLabel',
            y: 14,
            size: [340, 70],
            label: { ...onTone(title, tone, 46), overflow: 'shrink' },
          },
        ],
      },
      ...(close
        ? [
            {
              name: 'BtnClose',
              x: width / 2 - 14,
              y: height / 2 - 14,
              sprite: 'common/close',
              button: true,
            } as const,
          ]
        : []),
    ],
  };
}
