import { createHash } from 'node:crypto';

/**
 * The strictest Content-Security-Policy under which a built game's page runs. `servers` are the origins that it asks,
 * and those of the pictures that they name; its own is always allowed.
 */
export function contentPolicy(page: string, servers: readonly string[] = []): string {
  const inline = [...page.matchAll(/<script>(.*?)<\/script>/gs)].map(
    ([, code]) => `'sha256-${createHash('sha256').update(code!).digest('base64')}'`,
  );
  // Games fetch their files into memory and read them from there, by "blob:" addresses.
  const sources = ["'self'", 'blob:', ...servers].join(' ');
  return [
    "default-src 'self'",
    ["script-src 'self'", ...inline].join(' '),
    `connect-src ${sources}`,
    // Pictures that the host draws for a game, such as chat bubbles, come inside its messages.
    `img-src ${sources} data:`,
  ].join('; ');
}
