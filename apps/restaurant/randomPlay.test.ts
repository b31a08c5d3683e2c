import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './restaurant.soak';

shortRuns(soak, {
  slow: [1],
  late: [2],
  host: [2, 4],
  files: [4],
  rooms: [3],
  clock: [6],
  texts: [4, 11],
  storage: [3, 5],
  clean: [5],
});
