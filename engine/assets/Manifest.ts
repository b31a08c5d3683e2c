/** What is known of a game's resources without loading them. Sizes are in design units. */
export interface Manifest {
  /** Sheet files, with how many pixels each holds per design unit. */
  sheets: { file: string; width: number; height: number; resolution: number }[];
  pictures: Record<string, PictureInfo>;
  /** Skeleton files; the regions of their atlas name pictures. */
  skeletons: Record<string, { json: string; atlas: string }>;
  sounds: Record<string, { file: string; seconds: number }>;
  /** Json and text files by path. */
  data: Record<string, string>;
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
