export type Channel = 'GameState' | 'GameEvent' | 'GameError';

/** Where the host takes a channel's messages, each as JSON text. */
interface Receiver {
  postMessage?(text: string): void;
}

/** What the host finds in the game's page, and what it may have put there. */
export interface HostPage extends Partial<Record<Channel, Receiver>> {
  webkit?: { messageHandlers?: Record<string, Receiver | undefined> };
  nativeWebBridge?: {
    onNativeMsg(record: unknown): void;
    sendGameEvent(event: string, data?: unknown): void;
  };
  __nativeConfig__?: { isTest?: unknown };
}

export const hostPage = globalThis as unknown as HostPage;

/** False when nobody takes the channel. The page also has it as text (see `watchArrival`), so it uses nothing from outside. */
export function postToHost(channel: Channel, text: string): boolean {
  const page = globalThis as unknown as HostPage;
  const receiver = page.webkit?.messageHandlers?.[channel] ?? page[channel];
  if (!receiver?.postMessage) return false;
  receiver.postMessage(text);
  return true;
}
