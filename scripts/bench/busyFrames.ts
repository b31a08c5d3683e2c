/*
 * Measures what a frame of a game's busy scenes costs. Each scene is reached in a browser started
 * just for it, its next 120 frames are watched from inside the page, and the medians are returned.
 * Page errors make the run throw instead.
 */
import type { BusyScene } from '#apps/host/testing/BusyScene';
import { startBrowser } from '#apps/host/testing/browser';
import type { FrameCost } from './watchFrames';

const FRAMES = 120;

const files = import.meta.glob<Record<string, BusyScene>>('/apps/*/*.busy.ts', {
  import: 'scenes',
  eager: true,
});

export const scenesOf = (game: string) => files[`/apps/${game}/${game}.busy.ts`] ?? {};

/**
 * Sorts the given array in place; of 120 values it takes index 60, the upper of the middle two.
 */
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!;

/** The median frame of a scene, on a server of its own. Leaves a screenshot that shows what was measured. */
export async function busyFrames(game: string, name: string, scene: BusyScene): Promise<FrameCost> {
  const browser = await startBrowser();
  try {
    const open = () => browser.open(game, { width: 390, height: 844, alwaysDrawn: true });
    const { frame, errors, shoot } = await scene.reach(open, browser.standIn);
    const costs = await frame.evaluate<FrameCost[]>(
      `import('/scripts/bench/watchFrames.ts').then((m) => m.watchFrames(${FRAMES}))`,
    );
    await shoot(`bench-${game}-${name}`);
    // Comes after the screenshot, so a failed run leaves its picture too.
    if (errors.length > 0) throw new Error(errors.join('\n'));
    return { ms: median(costs.map(({ ms }) => ms)), calls: median(costs.map(({ calls }) => calls)) };
  } finally {
    await browser.close();
  }
}
