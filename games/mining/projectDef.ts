import { hostPresent } from '#framework/bridge/hostPresent';
import { onReset } from '#framework/core/program';

/** Without a host the match is played on this device alone. Settled when the program starts. */
export let MINING_LOCAL_MOCK = !hostPresent('usable');
onReset(() => {
  MINING_LOCAL_MOCK = !hostPresent('usable');
});

/** Takes the game's debug lines. To find a fault, print them here. */
export function miningLog(..._values: unknown[]): void {}
