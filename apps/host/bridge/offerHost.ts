import type { HostStandIn } from './HostStandIn';

/** The globals through which a game and its host find each other. */
export interface GamePage {
  JSON: JSON;
  GameState?: { postMessage(text: string): void };
  GameEvent?: { postMessage(text: string): void };
  GameError?: { postMessage(text: string): void };
  nativeWebBridge?: { onNativeMsg(message: unknown): void };
}

/**
 * Puts a game's page in touch with the host. Games look for their host while their modules load, so call this
 * before. In tests the page is globalThis.
 */
export function offerHost(host: HostStandIn, page: GamePage): void {
  for (const channel of ['GameState', 'GameEvent', 'GameError'] as const)
    page[channel] = { postMessage: (text) => void host.receive(channel, text) };
  // A copy made by the page itself: records from another window would fail its class tests.
  host.send = (message) => page.nativeWebBridge?.onNativeMsg(page.JSON.parse(JSON.stringify(message)));
}
