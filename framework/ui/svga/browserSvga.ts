import type { MovieAnswer } from './movieWorker';
import type { SvgaFacility } from './SvgaFacility';

/** SVGA on 2D canvases. What reads and plays movies is fetched with the first one, since no first screen needs it. */
export const browserSvga: SvgaFacility = {
  createCanvas(size) {
    const canvas = document.createElement('canvas');
    canvas.width = size;
    canvas.height = size;
    Object.assign(canvas.style, { display: 'block', width: `${size}px`, height: `${size}px` });
    return canvas;
  },

  async createParser() {
    if (typeof Worker === 'undefined') throw new Error('SVGA needs a browser with workers');
    let worker: Worker | null = null;
    return {
      load(file) {
        worker ??= new Worker(new URL('./movieWorker.ts', import.meta.url), { type: 'module' });
        const reader = worker;
        return new Promise((resolve, reject) => {
          reader.onmessage = ({ data }: MessageEvent<MovieAnswer>) =>
            'movie' in data ? resolve(data.movie) : reject(new Error(data.error));
          // The worker's script couldn't be loaded. The next movie makes a new worker.
          reader.onerror = () => {
            worker = null;
            reject(new Error('The program that reads movies could not be loaded'));
          };
          reader.postMessage(file);
        });
      },
      destroy: () => worker?.terminate(),
    };
  },

  async createPlayer(canvas) {
    const { MoviePlayer } = await import('./MoviePlayer');
    return new MoviePlayer(canvas as HTMLCanvasElement);
  },
};
