import { type Channel, postToHost } from '#framework/bridge/hostPage';

/** The road on which the bridge's JSON texts travel. */
export interface HostTransport {
  /** True where a host is always at the other end, so that nobody needs to look for one. */
  readonly alwaysHosted: boolean;
  /** The native event dispatch, where the game runs without a page. */
  readonly runtime?: NativeRuntime;
  /** False when nobody is there to take the text. */
  send(channel: Channel, text: string): boolean;
  /** Present where the host also sends messages past the page: calls `deliver` with each. The result stops that. */
  listen?(deliver: (text: string) => void): () => void;
}

/** A host that shows the game in a browser view. */
export const pageTransport: HostTransport = {
  alwaysHosted: false,
  send: postToHost,
};

/** The event dispatch of a native runtime that runs the game without a page. */
export interface NativeRuntime {
  readonly isAndroid: boolean;
  dispatchToNative(event: string, text: string): void;
  addListener(event: string, listener: (text: string) => void): void;
  /** Without a name, those of all events. */
  removeListeners(event?: string): void;
}

const FROM_NATIVE = 'NativeToVantor';

export function nativeTransport(runtime: NativeRuntime): HostTransport {
  return {
    alwaysHosted: true,
    runtime,
    send(channel, text) {
      // Only Android's host takes messages this way; elsewhere they are dropped on purpose.
      if (runtime.isAndroid) runtime.dispatchToNative(channel, text);
      return true;
    },
    listen(deliver) {
      runtime.addListener(FROM_NATIVE, deliver);
      return () => runtime.removeListeners(FROM_NATIVE);
    },
  };
}
