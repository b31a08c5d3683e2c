import { expect, test } from 'vitest';
import type { ClimateName } from './climates';
import { Run } from './Run';
import type { SoakGame } from './SoakGame';

/**
 * For `npm test`: plays a game for two rounds with each of these seeds, which also choose the start. A game has two
 * files of them, since a file is played by one worker.
 */
export function shortRuns(soak: SoakGame, seeds: Partial<Record<ClimateName, number[]>>): void {
  const runs = Object.entries(seeds).flatMap(([climate, own]) => own.map((seed) => ({ climate, seed })));
  test.each(runs)('random play, $climate $seed', { timeout: 120_000 }, async ({ climate, seed }) => {
    const { findings } = await Run.improvise(soak, seed, 120, climate as ClimateName);
    expect(findings.texts).toEqual([]);
    expect(findings.comparisons).toBeGreaterThan(0);
  });
}
