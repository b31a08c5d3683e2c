import { toNumber } from '#framework/core/helpers/record';

/** Where a room member is, and whether the microphone is open. */
export enum MicState {
  Open = 1,
  Off = 2,
  /** Not on a mic seat. */
  Default = 3,
}

export function isMemberInMic(micState: unknown): boolean {
  const state = toNumber(micState);
  return state === MicState.Open || state === MicState.Off;
}
