// npm run soak -- garden 1-20    plays a game at random with these seeds; see apps/host/testing/soak/README.md
import { spawnSync } from 'node:child_process';

const [game = 'garden', seeds = '1-20'] = process.argv.slice(2);
const { status } = spawnSync(
  process.execPath,
  ['node_modules/vitest/vitest.mjs', 'run', '--project', 'node', 'apps/host/testing/soak/soak.test.ts'],
  {
    cwd: `${import.meta.dirname}/..`,
    env: { ...process.env, SOAK_GAME: game, SOAK_SEEDS: seeds },
    stdio: 'inherit',
  },
);
process.exit(status ?? 1);
