// npm run soak -- garden 1-20    plays a game at random with these seeds; see apps/host/testing/soak/README.md
import { startVitest } from 'vitest/node';

const [game = 'garden', seeds = '1-20'] = process.argv.slice(2);
Object.assign(process.env, { SOAK_GAME: game, SOAK_SEEDS: seeds });
const root = `${import.meta.dirname}/..`;
await startVitest('test', [], {
  root,
  config: false,
  watch: false,
  include: ['apps/host/testing/soak/longRuns.ts'],
});
