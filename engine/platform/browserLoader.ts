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
  async copy(address, signal, onPart) {
    const answer = await download(address, signal);
    const parts: BlobPart[] = [];
    const reader = answer.body?.getReader();
    for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
      parts.push(part.value);
      onPart();
    }
    // Safari draws a picture from memory only if its kind is said.
    const type = answer.headers.get('content-type') ?? '';
    const copy = URL.createObjectURL(new Blob(parts, { type }));
    return { address: copy, free: () => URL.revokeObjectURL(copy) };
  },
};

async function download(address: string, signal?: AbortSignal): Promise<Response> {
  const answer = await fetch(address, { signal });
  if (!answer.ok) throw new Error(`${address} answered ${answer.status}`);
  return answer;
}
