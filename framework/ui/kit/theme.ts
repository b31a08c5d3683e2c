/** Makers of the specs that every room game has in a look of its own. */
import type { NodeSpec } from '#engine/view/build';
import type { Look } from './specs';

/** Makes white bold words with an outline of this colour, which can be read over any picture. */
export const wordsOutlinedIn =
  (color: string) =>
  (text: string, fontSize: number, more: Look = {}): Look => ({
    text,
    fontSize,
    bold: true,
    outline: { color, width: Math.max(2, fontSize / 9) },
    ...more,
  });

/** The same in gold, for titles and prizes. */
export const goldenOutlinedIn =
  (color: string) =>
  (text: string, fontSize: number, more: Look = {}): Look =>
    wordsOutlinedIn(color)(text, fontSize, { gradient: ['#fffbe0', '#ffe27a', '#ffb52e'], ...more });

/** The same in every game, so that players know it at once. */
export const closeButton = (name: string, x: number, y: number): NodeSpec => ({
  name,
  x,
  y,
  size: [76, 80],
  sprite: 'common/close',
  button: true,
});

interface PanelTheme {
  /** A stretching picture. */
  window: string;
  /** Shrinks on a narrow window. */
  header(title: string, more: Partial<NodeSpec>): NodeSpec;
  /** How far the header's middle stands above the window's upper edge. */
  headerLift: number;
}

const HEADER_WIDTH = 530;

/** Makes the windows of a game's popups, as their "Content". `close` names the close button; null for none. */
export const panelOf =
  ({ window, header, headerLift }: PanelTheme) =>
  (
    width: number,
    height: number,
    title: string,
    children: readonly NodeSpec[],
    { close = 'BtnClose', ...more }: { close?: string | null } & Partial<NodeSpec> = {},
  ): NodeSpec => ({
    name: 'Content',
    size: [width, height],
    sprite: window,
    blocksTouch: true,
    ...more,
    children: [
      ...children,
      header(title, { y: height / 2 + headerLift, scale: Math.min(1, (width - 110) / HEADER_WIDTH) }),
      ...(close ? [closeButton(close, width / 2 - 18, height / 2 - 18)] : []),
    ],
  });
