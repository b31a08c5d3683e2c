import { Files } from '#engine/assets/Files';
import type { Manifest } from '#engine/assets/Manifest';
import { untilDone } from '#engine/assets/retried';
import { browserLoader } from '#engine/platform/browserLoader';
import { bootPageLog, since } from './BootTiming';
import { tellError, watchFirstFiles } from './launch';
import { DEFAULT_BUNDLE } from './resources/Bundle';

/** A build names it after its content, so that no cache pairs new code with an old manifest. */
const MANIFEST: string = import.meta.env.ART_MANIFEST ?? 'manifest.json';

/** The list of a game's files. Without it there is no game, so the host hears while it doesn't come. */
export async function loadManifest(base: string, loader = browserLoader): Promise<Manifest> {
  const start = performance.now();
  bootPageLog(`开始加载资源包 ${DEFAULT_BUNDLE}（preloadBundles）`);
  const files = new Files(loader, base);
  watchFirstFiles(files);
  const read = () =>
    files.read(MANIFEST, async (address, signal) => JSON.parse(await loader.text(address, signal)));
  const manifest = await read().catch((error) => {
    bootPageLog(`资源包加载失败 ${DEFAULT_BUNDLE}`, `${since(start)}, 错误: ${error.message}`);
    tellError(error);
    return untilDone(read);
  });
  bootPageLog(`资源包加载完成 ${DEFAULT_BUNDLE}`, since(start));
  return manifest;
}
