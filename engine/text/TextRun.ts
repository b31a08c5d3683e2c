import type { SpriteFrame } from '#engine/assets/SpriteFrame';

/** Text in one look; what it leaves open comes from the whole text's style. */
export interface WordsRun {
  text: string;
  color?: string;
  bold?: boolean;
  italic?: boolean;
  size?: number;
  underline?: boolean;
  strike?: boolean;
  /** Makes it tappable under this name. */
  tap?: string;
}

/** A picture between the words, centred on its line. Without a picture its room stays empty. */
interface PictureRun {
  picture: SpriteFrame | string | null;
  width: number;
  height: number;
  tap?: string;
}

export type TextRun = WordsRun | PictureRun;
