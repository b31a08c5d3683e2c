import type { TextStyle } from './TextStyle';

/** Words that are painted in one go, or the room of a picture. Places count from the block's top left, downwards. */
export interface TextPiece {
  /** The index of the run that it belongs to. */
  run: number;
  /** Empty for a picture. */
  text: string;
  x: number;
  y: number;
  width: number;
  height: number;
  baseline: number;
  /** As a canvas takes it. */
  font: string;
  fontSize: number;
  color: string;
  underline: boolean;
  strike: boolean;
  rightToLeft: boolean;
}

/** A laid-out text with all that painting it takes. Its size is that of the lines, whatever box it stands in. */
export interface TextBlock {
  width: number;
  height: number;
  lineCount: number;
  pieces: readonly TextPiece[];
  outline: TextStyle['outline'];
  shadow: TextStyle['shadow'];
  /** Colours from the top of each line to its bottom, in place of the pieces' own. */
  gradient: readonly string[] | null;
  /** How far letters, outline and shadow may reach over the block's edges. */
  margin: number;
}
