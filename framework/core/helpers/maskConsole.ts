import { maskCredentials } from './maskCredentials';

const METHODS = ['log', 'info', 'debug', 'warn', 'error'] as const;

/**
 * Hides the credentials in every line that is written to this console from now on. Whoever catches an exception
 * can't know what it quotes, and the engine doesn't know what a credential is.
 */
export function maskConsole(output: Pick<Console, (typeof METHODS)[number]>): void {
  for (const method of METHODS) {
    const write = output[method].bind(output);
    output[method] = (...values: unknown[]) =>
      write(...values.map((value) => (isLiveObject(value) ? value : maskCredentials(value))));
  }
}

/** A node, a texture or the like. It leads to the whole game, which is too much to copy for a line. */
function isLiveObject(value: unknown): boolean {
  if (typeof value !== 'object' || value === null || value instanceof Error || Array.isArray(value))
    return false;
  // Not by the class itself: the host's records may come from another window.
  return (value.constructor?.name ?? 'Object') !== 'Object';
}
