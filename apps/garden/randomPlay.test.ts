import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './garden.soak';

shortRuns(soak, {
  slow: [2],
  late: [1, 3],
  host: [2, 4],
  files: [3],
  rooms: [4],
  clock: [2],
  texts: [4, 21],
  storage: [21],
  clean: [5],
});
