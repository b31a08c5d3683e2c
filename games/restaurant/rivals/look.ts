/** What the rivals' popups share of their look. */
import type { Node } from '#engine/scene/Node';
import { readMarkup } from '#engine/text/markup';
import type { NodeSpec } from '#engine/view/build';
import { RichText } from '#engine/view/RichText';
import { colorRun } from '#framework/core/helpers/richText';
import { componentIn } from '#framework/ui/componentIn';
import { type Place, words } from '#framework/ui/kit/specs';
import type { PanelFit } from '#framework/ui/panelFit';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';

export const rivalInk = { brown: '#915418', dark: '#333333', red: '#E3170C', pink: '#ff488a' } as const;

/** The height leaves room for the sign above the window. */
export const RATING_FIT: PanelFit = { height: 0.86, min: 0.85 };
export const REVENGE_FIT: PanelFit = { height: 0.92, min: 1 };
export const GUEST_FIT: PanelFit = { width: 0.92, height: 0.82, max: 1.1, lift: 0.02 };

export const strong = (text: string, color: string) => `<b>${colorRun(text, color)}</b>`;

/** "给【好味小馆】家族的人放虫" */
export const aimedAtFamily = (clanName: string, deed: string) =>
  strong('给', rivalInk.dark) +
  strong(`【${clanName}】`, rivalInk.pink) +
  strong(`家族的人${deed}`, rivalInk.dark);

/** Brown rich text that wraps at `width`, or stays on one line without it. */
export const richWords = (name: string, x: number, y: number, fontSize: number, width = 0): NodeSpec => ({
  name,
  x,
  y,
  anchor: [0, 0.5],
  richText: { fontSize, lineHeight: fontSize * 1.4, maxWidth: width, align: 'left', color: rivalInk.brown },
});

/** Sets a rich text of one line, in smaller letters if it would be wider than `width`. */
export function writeOnOneLine(
  within: Node,
  name: string,
  markup: string,
  fontSize: number,
  width: number,
): void {
  const line = componentIn(within, name, RichText).set({ fontSize, runs: readMarkup(markup) });
  while (line.node.width > width && line.fontSize > 8)
    line.fontSize = Math.max(8, Math.floor((line.fontSize * width) / line.node.width));
}

/** Red words on a pale red bar, after a warning sign. */
export const warningBar = (
  name: string,
  [x, y, width, height]: Place,
  text: string,
  size: number,
): NodeSpec => ({
  name,
  x,
  y,
  size: [width, height],
  sprite: RestaurantUiPaths.rating.crisisTipBg,
  children: [
    {
      name: 'Warn',
      x: size * 1.3 - width / 2,
      size: [size * 1.5, size * 1.5],
      sprite: RestaurantUiPaths.rating.warn,
    },
    words('TipLab', [size, 0, width - size * 3, height - 6], size, { text, color: '#d83a41', bold: true }),
  ],
});
