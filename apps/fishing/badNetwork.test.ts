import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './fishing.soak';

// From every start.
shortRuns(soak, { network: [1, 2, 3], damage: [1, 2, 3] });
