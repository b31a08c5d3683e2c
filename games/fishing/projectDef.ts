import { hostPresent } from '#framework/bridge/hostPresent';

/** Test servers, unless the host says otherwise. */
export const WEB_USE_TEST: boolean = true;

/** Lets the offline driver play the match. */
export const FISHING_USE_MOCK: boolean = false;

/** Takes the game's debug lines. To find a fault, print them here. */
export function fishLog(..._values: unknown[]): void {}

export function isWebPreview(): boolean {
  return !hostPresent();
}

/**
 * Shows the developer's buttons: in a plain browser, or when switched on from the browser's console. A build shows them
 * only when switched on, since players may open it without a host too.
 */
export function isFishingDebugPack(): boolean {
  return (
    (import.meta.env.DEV && isWebPreview()) ||
    Boolean((globalThis as { __FISHING_DEBUG_PACK__?: unknown }).__FISHING_DEBUG_PACK__)
  );
}

// Settings that no code reads.
export const DEV_LANG: string | undefined = undefined;
export const FISHING_VERBOSE_LOG: boolean = false;
