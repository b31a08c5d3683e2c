import { describe, expect, test } from 'vitest';
import { CLIMATES, type ClimateName } from './climates';
import { print } from './Findings';
import { Run } from './Run';
import type { SoakGame } from './SoakGame';
import { realSeconds, shrink } from './shrink';

// What `npm run soak` plays; see README.md here.

const { SOAK_GAME = '', SOAK_SEEDS = '', STEPS = '1200', FAULTS, SHRINK = '30', REPLAY } = process.env;
const NO_LIMIT = { timeout: 2 ** 31 - 1 };
/** A soak of so many steps in all must reach the game's goals. */
const LONG_SOAK = 24_000;

const files = import.meta.glob<SoakGame>('/apps/*/*.soak.ts', { import: 'soak' });
const games = new Map(Object.entries(files).map(([path, load]) => [path.split('/')[2]!, load]));
const soak = await games.get(SOAK_GAME)?.();
if (!soak) throw new Error(`Games with a soak file: ${[...games.keys()].join(', ')}`);

/** From "7", "1-20" or "4,9-12". */
function seedsOf(text: string): number[] {
  return text.split(',').flatMap((range) => {
    if (!/^[1-9]\d*(-\d+)?$/.test(range)) throw new Error(`"${range}" is no seed and no range of seeds`);
    const [from = 1, to = from] = range.split('-').map(Number);
    return Array.from({ length: to - from + 1 }, (_, i) => from + i);
  });
}

function longRuns(game: SoakGame): void {
  const [seeds, steps] = [seedsOf(SOAK_SEEDS), Number(STEPS)];
  const climates = (Object.keys(CLIMATES) as ClimateName[]).filter((name) => !FAULTS || name === FAULTS);
  if (climates.length === 0) throw new Error(`FAULTS is one of ${Object.keys(CLIMATES).join(', ')}`);
  if (!(steps > 0)) throw new Error('STEPS is a number above 0');
  const [granted, screens, shrunk] = [new Set<string>(), new Set<string>(), new Set<string>()];
  let hours = 0;

  describe.each(seeds)('seed %i', (seed) => {
    test.each(climates)('%s', NO_LIMIT, async (climate) => {
      const began = realSeconds();
      const run = await Run.improvise(game, seed, steps, climate);
      const { findings, script } = run;
      const setting = [script.start, script.texts, script.storage].filter(Boolean).join(', ');
      const took = Math.round(realSeconds() - began);
      print(
        `Seed ${seed}, ${climate} (${setting}): ${steps} steps in ${took} s, ` +
          `${findings.comparisons} comparisons, ${findings.faults.size} faults`,
      );
      hours += findings.seconds / 3600;
      for (const route of findings.granted) granted.add(route);
      for (const screen of findings.screens) screens.add(screen);
      for (const [fault, { detail }] of findings.faults) {
        print(`  ${fault}: ${detail}`);
        // Growth shows only over a whole run.
        if (shrunk.has(fault) || fault.startsWith('growth') || Number(SHRINK) === 0) continue;
        shrunk.add(fault);
        print(`  REPLAY='${JSON.stringify(await shrink(game, run, fault, Number(SHRINK)))}'`);
      }
      expect(findings.texts).toEqual([]);
    });
  });

  test('the random player gets far enough', ({ skip }) => {
    const missed = game.goals.filter((route) => !granted.has(route));
    print(`Hours played: ${hours.toFixed(1)}`);
    print(`Screens seen: ${[...screens].sort().join(' ')}\nGoals missed: ${missed.join(' ') || 'none'}`);
    skip(seeds.length * climates.length * steps < LONG_SOAK);
    expect(missed).toEqual([]);
  });
}

if (REPLAY)
  test('the replay', NO_LIMIT, async () => {
    expect((await Run.replay(soak, JSON.parse(REPLAY))).findings.texts).toEqual([]);
  });
else longRuns(soak);
