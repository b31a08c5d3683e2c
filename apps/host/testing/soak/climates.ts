import type { Act } from './script';
import { STORAGE_TROUBLES, type StorageTrouble } from './storage';
import { TEXTS, type Texts } from './texts';
import type { State } from './Weather';

/** What a run has to put up with. */
export interface Climate {
  /** Each round has one of these states. */
  weather: State[];
  /** Acts that are more or less frequent than in `ACTS`. */
  acts?: Partial<Record<Act, number>>;
  /** One of each list holds for the whole run. */
  texts?: Texts[];
  storage?: StorageTrouble[];
  /** The run ends with a restart. */
  reopens?: true;
}

/** The values of the setting FAULTS. */
export const CLIMATES = {
  network: { weather: ['fine', 'slow', 'slow', 'bad', 'bad', 'bad'] },
  slow: { weather: ['slow'], reopens: true },
  late: { weather: ['late'], reopens: true },
  damage: { weather: ['damage'] },
  host: { weather: ['moody'] },
  files: { weather: ['patchy'] },
  rooms: { weather: ['fine', 'slow'], acts: { away: 8 } },
  clock: { weather: ['fine', 'slow'], acts: { clock: 5 } },
  texts: { weather: ['fine'], texts: Object.keys(TEXTS) as Texts[] },
  storage: { weather: ['fine'], storage: [...STORAGE_TROUBLES] },
  clean: { weather: ['fine'], acts: { expireTokens: 0 }, reopens: true },
} satisfies Record<string, Climate>;

export type ClimateName = keyof typeof CLIMATES;
