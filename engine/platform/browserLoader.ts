import type { AssetLoader } from '#engine/assets/AssetLoader';

export const browserLoader: AssetLoader = {
  async image(address, signal) {
    const image = new Image();
    // Without it, a picture from another server could be shown but never drawn by WebGL.
    image.crossOrigin = 'anonymous';
    image.src = address;
    signal?.addEventListener('abort', () => image.removeAttribute('src'));
    await image.decode();
    return { width: image.naturalWidth, height: image.naturalHeight, image };
  },
  text: async (address, signal) => (await download(address, signal)).text(),
  bytes: async (address, signal) => (await download(address, signal)).arrayBuffer(),
};

async function download(address: string, signal?: AbortSignal): Promise<Response> {
  const answer = await fetch(address, { signal });
  if (!answer.ok) throw new Error(`${address} answered ${answer.status}`);
  return answer;
}
