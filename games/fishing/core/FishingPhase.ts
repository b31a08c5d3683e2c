import { toText } from '#framework/core/helpers/record';

export enum FishingPhase {
  /** No match and no ready stage, or a phase that this client doesn't know. */
  Idle = 'Idle',
  Ready = 'Ready',
  Countdown = 'Countdown',
  Cast = 'Cast',
  WaitBite = 'WaitBite',
  Reel = 'Reel',
  FishResult = 'FishResult',
  Settle = 'Settle',
}

/** By the name of the server's phase or event. */
const SERVER_PHASES = new Map([
  ['idle', FishingPhase.Idle],
  ['ready_wait', FishingPhase.Ready],
  ['countdown', FishingPhase.Countdown],
  ['cast', FishingPhase.Cast],
  ['wait_hook', FishingPhase.WaitBite],
  ['reel', FishingPhase.Reel],
  ['fish_result', FishingPhase.FishResult],
  ['ended', FishingPhase.Settle],
]);

export function phaseFromServer(name: unknown): FishingPhase | undefined {
  return SERVER_PHASES.get(toText(name).toLowerCase());
}

const PLAYING = [FishingPhase.Cast, FishingPhase.WaitBite, FishingPhase.Reel, FishingPhase.FishResult];

export function isMatchPlaying(phase: FishingPhase): boolean {
  return PLAYING.includes(phase);
}

/** A fish's hit points when nothing else is known. */
export const FISH_HP_MAX_DEFAULT = 5000;

/** The time left in a match whose end is not known. */
export const MATCH_SEC_DEFAULT = 600;
