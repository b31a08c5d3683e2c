import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './garden.soak';

shortRuns(soak, {
  network: [1, 2, 3, 4],
  slow: [2],
  late: [1, 2],
  damage: [1, 2, 3, 4],
  host: [1, 2],
  files: [1],
  rooms: [1],
  clock: [1],
  texts: [1],
  storage: [1],
  clean: [1],
});
