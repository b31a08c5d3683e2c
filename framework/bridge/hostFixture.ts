import { inspect } from 'node:util';
import { vi } from 'vitest';
import { type Channel, hostPage } from '#framework/bridge/hostPage';
import type { BridgeMessage } from '#framework/bridge/NativeWebBridge';

/** Puts a host into the page, for tests: it keeps what the game sends and may answer through the page. */
export function installHost(onMessage: (message: BridgeMessage) => void = () => {}): BridgeMessage[] {
  const sent: BridgeMessage[] = [];
  for (const channel of ['GameState', 'GameEvent', 'GameError'] satisfies Channel[]) {
    const postMessage = (text: string) => {
      const message = JSON.parse(text);
      sent.push(message);
      onMessage(message);
    };
    vi.stubGlobal(channel, { postMessage });
  }
  return sent;
}

/** A message from the host. */
export function hostSays(type: string, data?: unknown): void {
  hostPage.nativeWebBridge?.onNativeMsg({ type, data });
}

/** Silences the console; the result gives all that was written to it. */
export function captureConsole(): () => string {
  const spies = (['log', 'info', 'debug', 'warn', 'error', 'table'] as const).map((method) =>
    vi.spyOn(console, method).mockImplementation(() => {}),
  );
  return () =>
    spies
      .flatMap((spy) => spy.mock.calls as unknown[][])
      .map((line) =>
        line.map((item) => (typeof item === 'string' ? item : inspect(item, { depth: null }))).join(' '),
      )
      .join('\n');
}
