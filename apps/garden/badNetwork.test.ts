import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './garden.soak';

// From every start.
shortRuns(soak, { network: [1, 2, 3, 4], damage: [1, 2, 3, 4] });
