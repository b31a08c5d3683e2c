import { viewWith } from './View';

export const textValues = {
  fontSize: 24,
  /** 0 stands for 1.25 × the font size. */
  lineHeight: 0,
  color: '#ffffff',
  bold: false,
  italic: false,
  /** A font family; empty for the game's own. */
  font: '',
  align: 'center' as 'left' | 'center' | 'right',
  valign: 'middle' as 'top' | 'middle' | 'bottom',
  outline: null as { color: string; width: number } | null,
  shadow: null as { color: string; x: number; y: number; blur: number } | null,
};

export const labelValues = {
  ...textValues,
  text: '',
  /**
   * `none`: the node takes the text's size. `clamp`: what doesn't fit the box is cut off. `shrink`: the text
   * gets smaller until it fits the box. `grow`: the box keeps its width and takes the height of the lines.
   */
  overflow: 'none' as 'none' | 'clamp' | 'shrink' | 'grow',
  /** Whether lines break at the box's width; `grow` always does, `none` never. */
  wrap: false,
  /** Colours from top to bottom, in place of `color`. */
  gradient: null as string[] | null,
};

/** Plain text. Its node's size is right as soon as the text is set. */
export class Label extends viewWith(labelValues) {}
