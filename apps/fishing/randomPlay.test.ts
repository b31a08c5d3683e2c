/*
 * Hands the fishing soak to shortRuns, with the numbers to use under each condition.
 */
import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './fishing.soak';

shortRuns(soak, {
  slow: [1],
  late: [4],
  host: [2, 4],
  files: [4],
  rooms: [2],
  clock: [4],
  texts: [4, 11],
  storage: [5],
  clean: [1],
});
