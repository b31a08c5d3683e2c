import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './mining.soak';

// From every start.
shortRuns(soak, { network: [1, 2, 3], damage: [1, 2, 3] });
