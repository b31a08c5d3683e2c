import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './restaurant.soak';

shortRuns(soak, {
  network: [1, 2, 3, 4, 5, 6],
  slow: [2],
  late: [1, 2],
  damage: [1, 2, 3, 4, 5, 6],
  host: [1, 2],
  clean: [1],
});
