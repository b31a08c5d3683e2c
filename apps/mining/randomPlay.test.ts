import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './mining.soak';

shortRuns(soak, {
  slow: [1],
  late: [2],
  host: [2, 4],
  files: [1],
  rooms: [2],
  clock: [1],
  texts: [4, 11],
  storage: [5],
  clean: [1],
});
