import { describe, expect, test } from 'vitest';
import { print } from './Findings';
import { Run } from './Run';
import type { SoakGame } from './SoakGame';
import { realSeconds, shrink } from './shrink';
import { CLIMATES, type Climate } from './Weather';

// Random play; see README.md here. Without SOAK_GAME, which `npm run soak` sets, every game gets a short run.

const {
  SOAK_GAME,
  SOAK_SEEDS = '1-20',
  STEPS = '1200',
  FAULTS = 'network',
  SHRINK = '30',
  REPLAY,
} = process.env;
const NO_LIMIT = { timeout: 2 ** 31 - 1 };
/** A soak of so many steps in all must reach the game's goals. */
const LONG_SOAK = 24_000;

const files = import.meta.glob<SoakGame>('/apps/*/*.soak.ts', { import: 'soak' });
const games = new Map(Object.entries(files).map(([path, load]) => [path.split('/')[2]!, load]));

const faultsOf = ({ findings }: Run) => [...findings.faults].map(([key, { detail }]) => `${key}: ${detail}`);

/** From "7", "1-20" or "4,9-12". */
function seedsOf(text: string): number[] {
  return text.split(',').flatMap((range) => {
    if (!/^[1-9]\d*(-\d+)?$/.test(range)) throw new Error(`"${range}" is no seed and no range of seeds`);
    const [from = 1, to = from] = range.split('-').map(Number);
    return Array.from({ length: to - from + 1 }, (_, i) => from + i);
  });
}

function shortRuns(name: string, soak: SoakGame): void {
  const cases = Object.keys(soak.starts).map((start, i) => ({ start, seed: i + 1 }));
  describe.each(['network', 'damage'] as const)(`${name} with %s faults`, (climate) => {
    test.each(cases)(
      'random play finds nothing from the start $start',
      { timeout: 120_000 },
      async ({ seed }) => {
        const run = await Run.improvise(soak, seed, 120, climate);
        expect(faultsOf(run)).toEqual([]);
        expect(run.findings.comparisons).toBeGreaterThan(0);
      },
    );
  });
}

function longRuns(name: string, soak: SoakGame): void {
  const [seeds, steps] = [seedsOf(SOAK_SEEDS), Number(STEPS)];
  if (!(FAULTS in CLIMATES)) throw new Error(`FAULTS is one of ${Object.keys(CLIMATES).join(', ')}`);
  if (!(steps > 0)) throw new Error('STEPS is a number above 0');
  const [granted, screens, shrunk] = [new Set<string>(), new Set<string>(), new Set<string>()];
  let hours = 0;

  test.each(seeds)(`${name}, ${FAULTS}: seed %i`, NO_LIMIT, async (seed) => {
    const began = realSeconds();
    const run = await Run.improvise(soak, seed, steps, FAULTS as Climate);
    const { findings } = run;
    const took = Math.round(realSeconds() - began);
    print(
      `Seed ${seed} (${run.script.start}): ${steps} steps in ${took} s, ` +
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
      print(`  REPLAY='${JSON.stringify(await shrink(soak, run, fault, Number(SHRINK)))}'`);
    }
    expect(faultsOf(run)).toEqual([]);
  });

  test(`${name}: the random player gets far enough`, ({ skip }) => {
    const missed = soak.goals.filter((route) => !granted.has(route));
    print(`Hours played: ${hours.toFixed(1)}`);
    print(`Screens seen: ${[...screens].sort().join(' ')}\nGoals missed: ${missed.join(' ') || 'none'}`);
    skip(seeds.length * steps < LONG_SOAK);
    expect(missed).toEqual([]);
  });
}

if (SOAK_GAME) {
  const soak = await games.get(SOAK_GAME)?.();
  if (!soak) throw new Error(`Games with a soak file: ${[...games.keys()].join(', ')}`);
  if (REPLAY)
    test('the replay', NO_LIMIT, async () => {
      expect(faultsOf(await Run.replay(soak, JSON.parse(REPLAY)))).toEqual([]);
    });
  else longRuns(SOAK_GAME, soak);
} else {
  for (const [name, load] of games) shortRuns(name, await load());
}
