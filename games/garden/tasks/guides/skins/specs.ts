import { readMarkup } from '#engine/text/markup';
import type { NodeSpec } from '#engine/view/build';
import { ink } from '#framework/ui/kit/specs';

/** The parts that the guides' skins are made of. A skin's (0, 0) is the middle of its target. */

const CAT_WIDTH = 190;

/** The pointing hand, with its fingertip at (x, y), or so far from there where the step places it itself. */
export const gesture = (x = 0, y = 0, [tipX, tipY]: readonly [number, number] = [0, 0]): NodeSpec => ({
  name: 'Gesture',
  x,
  y,
  size: [130, 150],
  anchor: [0.2, 0.85],
  children: [
    { name: 'TapRing', x: tipX - 10, y: tipY + 10, sprite: 'daduzaru/guide_v2/tap_ring' },
    { name: 'Hand', x: tipX + 38, y: tipY - 52, sprite: 'daduzaru/guide_v2/hand' },
  ],
});

const cat = (name: string, x: number, y: number): NodeSpec => ({
  name,
  x,
  y,
  sprite: 'daduzaru/guide_v2/cat',
});

const bubble = (name: string, markup: string, width: number, x: number, y: number): NodeSpec => ({
  name,
  x,
  y,
  size: [width, 128],
  sprite: 'daduzaru/guide_v2/bubble',
  children: [
    {
      name: 'DialogText',
      x: 10,
      y: 4,
      richText: {
        runs: readMarkup(markup),
        maxWidth: width - 70,
        fontSize: 36,
        lineHeight: 42,
        bold: true,
        color: ink.text,
      },
    },
  ],
});

/** The cat with a "Bubble" of this width, into which the step writes; the two stand around (x, y). */
export const catWithBubble = (markup: string, width: number, x: number, y: number): NodeSpec[] => [
  cat('DecorationRoot', x - width / 2, y),
  bubble('Bubble', markup, width, x + CAT_WIDTH / 2, y + 24),
];

/** The cat with words that never change. */
export const catDialog = (text: string, y: number, width = 460): NodeSpec => ({
  name: 'DecorationRoot',
  y,
  size: [width + CAT_WIDTH, 250],
  children: [cat('Cat', -width / 2, 0), bubble('BubbleBg', text, width, CAT_WIDTH / 2, 24)],
});

/** Sparkles around a hole of this size. */
export const sparkles = (width: number, height: number): NodeSpec => ({
  name: 'GlowOuter',
  children: (
    [
      [-0.5, 0.36, 46],
      [0.46, 0.44, 34],
      [-0.42, -0.42, 28],
    ] as const
  ).map(([x, y, size]) => ({
    name: 'Sparkle',
    x: x * width,
    y: y * height,
    size: [size, size],
    sprite: 'common/sparkle',
  })),
});

export const skin = (...children: NodeSpec[]): NodeSpec => ({ name: 'GuideSkin', children });
