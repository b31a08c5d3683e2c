import { type HostTransport, pageTransport } from '#framework/bridge/HostTransport';
import { QUALITY_TUNING, type QualityTuning } from '#framework/core/quality/QualityTuning';

export type Fetch = (address: string, init?: RequestInit) => Promise<Response>;

/** Takes the errors that the logger writes. */
export interface Reporter {
  readonly reportName: string;
  reportError(text: string, name?: string): void;
}

/**
 * Everything in which the games differ for the framework. A game's `profile.ts` names only what isn't as in
 * `DEFAULT_PROFILE`. Whatever else must differ gets a field here; the framework never asks which game runs.
 */
export interface GameProfile {
  /** Stands before every key that the game keeps on the device. */
  readonly storagePrefix: string;
  /** The game's name in error reports. */
  readonly reportName: string;
  /** Sends the reports; without it they are dropped. */
  readonly createReporter?: () => Reporter;
  /** Test or production servers, when the host doesn't say. */
  readonly WEB_USE_TEST: boolean;
  /** The servers to use when the host names none. Empty: the one that the page came from. */
  readonly apiServers: { readonly test: string; readonly production: string };
  /** A message from the host is dropped when it lacks this. */
  readonly hostMessageNeeds: 'type' | 'data';
  /** Strict: only code 0 is a success, and a failure without a message of its own gets a fixed one. */
  readonly strictAnswers: boolean;
  /** Where the developer login's answer is searched for a token first. */
  readonly loginTokenFirst: 'answer' | 'data';
  /** When the game does less for a device that is too slow for it. */
  readonly qualityTuning: QualityTuning;
  readonly transport: HostTransport;
  readonly fetch: Fetch;
}

export const DEFAULT_PROFILE: GameProfile = {
  storagePrefix: '',
  reportName: '',
  WEB_USE_TEST: true,
  apiServers: { test: '', production: '' },
  hostMessageNeeds: 'data',
  strictAnswers: false,
  loginTokenFirst: 'data',
  qualityTuning: QUALITY_TUNING,
  transport: pageTransport,
  fetch: (address, init) => fetch(address, init),
};
