/** A parsed movie. Only the facility that made it looks inside. */
export type SvgaMovie = object;

/** As much of a page's canvas as the games need. */
export interface SvgaCanvas {
  width: number;
  height: number;
  remove(): void;
}

/** Answers one load at a time. */
export interface SvgaParser {
  load(file: Uint8Array): Promise<SvgaMovie>;
  destroy(): void;
}

/** Draws a movie into its canvas, in an endless loop and by its own clock. */
export interface SvgaPlayer {
  readonly currentFrame: number;
  /** Gives the canvas the movie's size. */
  mount(movie: SvgaMovie): Promise<void>;
  start(): void;
  stop(): void;
  clear(): void;
  destroy(): void;
}

/** The adapter for what decodes and draws SVGA movies: a worker and a 2D canvas in the browser, a fake in Node. */
export interface SvgaFacility {
  createCanvas(size: number): SvgaCanvas;
  createParser(): Promise<SvgaParser>;
  createPlayer(canvas: SvgaCanvas): Promise<SvgaPlayer>;
}
