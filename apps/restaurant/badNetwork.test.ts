import { shortRuns } from '#apps/host/testing/soak/shortRuns';
import { soak } from './restaurant.soak';

// From every start.
shortRuns(soak, { network: [1, 2, 3, 4, 5, 6], damage: [1, 2, 3, 4, 5, 6] });
