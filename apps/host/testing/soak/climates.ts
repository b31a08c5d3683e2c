import type { Act } from './script';
import type { State } from './Weather';

/** What a run has to put up with. */
export interface Climate {
  /** Each round has one of these states. */
  weather: State[];
  /** Acts that are more or less frequent than in `ACTS`. */
  acts?: Partial<Record<Act, number>>;
}

/** The values of the setting FAULTS. */
export const CLIMATES = {
  network: { weather: ['fine', 'slow', 'slow', 'bad', 'bad', 'bad'] },
  slow: { weather: ['slow'] },
  late: { weather: ['late'] },
  damage: { weather: ['damage'] },
  host: { weather: ['moody', 'moody', 'silent'] },
  clean: { weather: ['fine'], acts: { expireTokens: 0 } },
} satisfies Record<string, Climate>;

export type ClimateName = keyof typeof CLIMATES;
