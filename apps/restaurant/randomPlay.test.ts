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
  // A blocked storage (seed 5) still keeps the map from starting.
  storage: [3],
  clean: [5],
});
