import { isLiveObject, maskCredentials } from './maskCredentials';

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
