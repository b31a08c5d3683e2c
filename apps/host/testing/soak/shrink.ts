import { Run } from './Run';
import type { SoakGame } from './SoakGame';
import type { Script, Step } from './script';

/** The test's clock is a fake one. */
export const realSeconds = () => Number(process.hrtime.bigint()) / 1e9;

const without = <T>(list: T[], from: number, count = 1) =>
  list.filter((_, i) => i < from || i >= from + count);

/** Cuts a run's script down to the smallest one with the same fault that is found in so many seconds. */
export async function shrink(soak: SoakGame, run: Run, fault: string, seconds: number): Promise<Script> {
  const end = realSeconds() + seconds;
  let best = { ...run.script, steps: run.script.steps.slice(0, run.findings.faults.get(fault)?.steps) };
  const attempt = async (change: Partial<Script>) => {
    if (realSeconds() > end) return false;
    const script = structuredClone({ ...best, ...change });
    const found = (await Run.replay(soak, script)).findings.faults.get(fault);
    if (found) best = { ...script, steps: script.steps.slice(0, found.steps) };
    return found !== undefined;
  };
  const changeStep = (at: number, change: Partial<Step>) =>
    attempt({ steps: best.steps.map((step, i) => (i === at ? { ...step, ...change } : step)) });

  // Most faults need only their start, or only the last few steps.
  const last = best.steps.at(-1)!;
  if (last.act !== 'calm' || !(await attempt({ steps: [best.steps[0]!, last] })))
    for (let tail = 2; tail < best.steps.length; tail *= 2)
      if (await attempt({ steps: [{ act: 'start', pause: 1 }, ...best.steps.slice(-tail)] })) break;

  // Then ever shorter stretches are left out, but never the first or the last step.
  for (let size = Math.floor(best.steps.length / 2); size >= 1; size = Math.floor(size / 2))
    for (let at = best.steps.length - 1 - size; at >= 1; at -= size)
      if (at + size < best.steps.length) await attempt({ steps: without(best.steps, at, size) });

  // What remains loses its mishaps, many at a time and then one by one, and gestures become taps.
  for (let at = 0; at < best.steps.length; at++) {
    const { act, spots, mishaps = [] } = best.steps[at]!;
    for (let size = mishaps.length; size >= 1; size = Math.floor(size / 2))
      for (let i = (best.steps[at]?.mishaps?.length ?? 0) - size; i > -size; i -= size)
        await changeStep(at, { mishaps: without(best.steps[at]?.mishaps ?? [], Math.max(0, i), size) });
    if (spots && act !== 'tap')
      await changeStep(at, { act: 'tap', spots: spots.slice(0, 1), seconds: undefined });
  }
  for (let at = best.steps.length - 2; at > 0; at--) await attempt({ steps: without(best.steps, at) });
  for (const plain of [{ target: undefined }, { player: 0 }]) await attempt(plain);
  return best;
}
