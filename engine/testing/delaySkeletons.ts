import type { SkeletonData } from '@esotericsoftware/spine-core';
import { vi } from 'vitest';
import type { Assets } from '#engine/assets/Assets';
import { Supply } from '#engine/assets/Supply';

/** Lets each figure that is asked for from now on take so many seconds to arrive; null for one that can't be had. */
export function delaySkeletons(assets: Assets, secondsOf: (path: string) => number | null): void {
  const find = assets.skeleton.bind(assets);
  const supplies = new Map<string, Supply<SkeletonData>>();
  vi.spyOn(assets, 'skeleton').mockImplementation((path) => {
    const load = async () => {
      const seconds = secondsOf(path);
      if (seconds === null) return null;
      await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
      return (await find(path)?.ask()) ?? null;
    };
    const supply = supplies.get(path) ?? new Supply(load);
    supplies.set(path, supply);
    return supply;
  });
}
