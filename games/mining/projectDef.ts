import { hostPresent } from '#framework/bridge/hostPresent';
import { eachProgram } from '#framework/core/program';

/** Test servers, unless the host says otherwise. */
export const WEB_USE_TEST: boolean = true;

/** Without a host the match is played on this device alone. Settled when the program starts. */
export let MINING_LOCAL_MOCK: boolean;
eachProgram(() => {
  MINING_LOCAL_MOCK = !hostPresent('usable');
});

/** Takes the game's debug lines. To find a fault, print them here. */
export function miningLog(..._values: unknown[]): void {}

// Nothing reads these.
export const DEV_LANG: string | undefined = undefined;
export const MINING_USE_MOCK: boolean = true;
export const MINING_MOCK_ROUND_SECONDS: number = 0;
export const MINING_VERBOSE_LOG: boolean = false;
