/** What is known of a game's resources without loading them. Sizes are in design units. */
export interface Manifest {
  sheets: SheetInfo[];
  pictures: Record<string, PictureInfo>;
  /** Skeleton files; the regions of their atlas name pictures. */
  skeletons: Record<string, { json: string; atlas: string }>;
  sounds: Record<string, { file: string; seconds: number }>;
  /** Json, text, model, font and video files by path. */
  data: Record<string, string>;
}

/** A picture file, with its size in pixels. */
export interface SheetInfo {
  file: string;
  width: number;
  height: number;
  /** Why it is worth fetching before anybody asks: the first screen shows it, or many screens do. */
  preload?: 'first' | 'shared';
}

export interface PictureInfo {
  width: number;
  height: number;
  /** Where its pixels are: the sheet's number and the rectangle in the sheet's pixels. */
  sheet: number;
  x: number;
  y: number;
  w: number;
  h: number;
  /** Nine-slice borders: left, top, right, bottom. */
  slice?: [number, number, number, number];
}
