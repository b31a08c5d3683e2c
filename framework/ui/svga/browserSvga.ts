import type { SvgaFacility } from './SvgaFacility';

/** Fetched with the first movie, since no first screen needs it. */
async function library() {
  if (typeof Worker === 'undefined') throw new Error('SVGA needs a browser with workers');
  return import('svga');
}

/** SVGA by the "svga" package, which parses in a worker. */
export const browserSvga: SvgaFacility = {
  createCanvas(size) {
    const canvas = document.createElement('canvas');
    canvas.width = size;
    canvas.height = size;
    Object.assign(canvas.style, { display: 'block', width: `${size}px`, height: `${size}px` });
    return canvas;
  },

  async createParser() {
    const parser = new (await library()).Parser({ isDisableWebWorker: false });
    const addresses = new Set<string>();
    const release = (address: string) => {
      URL.revokeObjectURL(address);
      addresses.delete(address);
    };
    return {
      load(file) {
        const address = URL.createObjectURL(new Blob([file.slice()], { type: 'application/octet-stream' }));
        addresses.add(address);
        return parser.load(address).finally(() => release(address));
      },
      destroy() {
        // A load that was under way never settles now.
        for (const address of addresses) release(address);
        parser.destroy();
      },
    };
  },

  async createPlayer(canvas) {
    return new (await library()).Player({ container: canvas as HTMLCanvasElement, loop: 0 });
  },
};
