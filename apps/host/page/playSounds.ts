import type { Traffic } from '#apps/host/bridge/HostStandIn';
import { firstOf, numberOf, textOf, toFlag } from '#framework/core/helpers/record';

const playing = new Map<string, HTMLAudioElement>();

/** The room games leave their sounds to the host: plays and stops what such a message names. */
export function playSounds({ from, type, data }: Traffic, page: string): void {
  if (from !== 'game' || !/^PL_(Play|Stop)(Effect|Music)$/.test(type)) return;
  const url = new URL(textOf(data, 'url'), page).href;
  if (type.startsWith('PL_Stop')) {
    playing.get(url)?.pause();
    playing.delete(url);
    return;
  }
  const isLoop = toFlag(firstOf(data, 'loop'));
  // Asked again, a loop goes on at the new volume.
  const audio = (isLoop && playing.get(url)) || new Audio(url);
  audio.loop = isLoop;
  audio.volume = Math.min(1, numberOf(data, 'volume', 100) / 100);
  playing.set(url, audio);
  // Browsers keep silent until the player has touched the page.
  audio.play().catch(() => {});
}
