import type { HostPage } from '#framework/bridge/hostPage';
import type { HostStandIn } from './HostStandIn';

export type GamePage = HostPage & { JSON: JSON };

/**
 * Puts a game's page in touch with the host. Games look for their host while their modules load, so call this
 * before. In tests the page is globalThis.
 */
export function offerHost(host: HostStandIn, page: GamePage): void {
  host.room.startOver();
  for (const channel of ['GameState', 'GameEvent', 'GameError'] as const)
    page[channel] = { postMessage: (text) => void host.receive(channel, text) };
  // A copy made by the page itself: records from another window would fail its class tests.
  host.send = (message) => page.nativeWebBridge?.onNativeMsg(page.JSON.parse(JSON.stringify(message)));
}
