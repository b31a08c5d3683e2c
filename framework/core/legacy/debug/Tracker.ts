/*
 * Sends named analytics events to the host, each merged with parameters about the device that
 * `init` reads once. Urgent events go straight to `send`; the others wait in a module-wide buffer
 * that a full batch, a timer or the page's end empties. `init` must come first, as `track` drops
 * events until then.
 */
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import type { Fields } from '#framework/core/helpers/record';
import { eachProgram } from '#framework/core/program';
import { QualityManager } from '#framework/core/quality/QualityManager';

export enum TrackPriority {
  Realtime = 'realtime',
  Normal = 'normal',
  Low = 'low',
}

interface Tracked {
  event: string;
  params: Fields;
  timestamp: number;
  priority: TrackPriority;
}

const BUFFER_SIZE = 50;
const FLUSH_INTERVAL_MS = 30_000;

/** Null before `init`. */
let commonParams: Fields | null;
let buffer: Tracked[];
let timer: ReturnType<typeof setInterval> | undefined;
eachProgram(
  () => {
    commonParams = null;
    buffer = [];
  },
  () => {
    clearInterval(timer);
    globalThis.removeEventListener?.('pagehide', Tracker.flush);
  },
);

/** The older analytics: named events go to the host at once, or in batches when they aren't urgent. */
export class Tracker {
  static init(): void {
    if (commonParams) return;
    commonParams = readCommonParams();
    // `flush` can be passed bare because it doesn't use `this`. Being the same function each time,
    // it can also be removed as a listener later.
    timer = setInterval(Tracker.flush, FLUSH_INTERVAL_MS);
    // Safari on phones leaves a page without "beforeunload".
    globalThis.addEventListener?.('pagehide', Tracker.flush);
  }

  static track(event: string, params: Fields = {}, priority = TrackPriority.Realtime): void {
    if (!commonParams) {
      console.warn('[Tracker] Not initialized');
      return;
    }
    // An event's own parameter wins over a common one of the same name. The time is taken here, so
    // a buffered event carries the moment it happened, not when it was sent.
    const tracked = {
      event,
      params: { ...commonParams, ...params },
      timestamp: Date.now(),
      priority,
    };
    if (priority === TrackPriority.Realtime) send(tracked);
    else if (buffer.push(tracked) >= BUFFER_SIZE) Tracker.flush();
  }

  static flush(): void {
    // `splice(0)` empties the buffer before the first event goes out, so none is sent twice.
    for (const tracked of buffer.splice(0)) send(tracked);
  }

  /** A method decorator that tracks "button_click" before each call. */
  static trackClick(buttonId?: string) {
    return <This extends object, Args extends unknown[], Result>(
      method: (this: This, ...args: Args) => Result,
    ) =>
      function (this: This, ...args: Args): Result {
        Tracker.track('button_click', { buttonId: buttonId || method.name, uiName: this.constructor.name });
        return method.apply(this, args);
      };
  }
}

function send({ event, params, timestamp, priority }: Tracked): void {
  try {
    GFM.NativeWebBridge.sendDataStatics(event, { ...params, timestamp, priority });
  } catch (error) {
    // A failed event is logged and lost, but the rest of its batch still goes out and the caller
    // of `track` sees no error.
    console.warn('[Tracker] Native data statics failed:', event, maskCredentials(error));
  }
}

function readCommonParams(): Fields {
  const agent = globalThis.navigator?.userAgent ?? '';
  return {
    appVersion: '1.0.0',
    platform: /iPhone|iPad/.test(agent) ? 'ios' : agent.includes('Android') ? 'android' : 'web',
    os: osOf(agent),
    deviceTier: QualityManager.currentTier,
    screenSize: `${globalThis.innerWidth ?? 0}x${globalThis.innerHeight ?? 0}`,
    language: globalThis.navigator?.language || 'zh',
  };
}

function osOf(agent: string): string {
  // The group keeps its leading space and at most two numbers: "iPhone OS 16_4_1" captures " 16_4"
  // and gives "iOS 16.4".
  const ios = /iPhone OS( \d+_\d+)?/.exec(agent);
  if (ios) return `iOS${ios[1]?.replace('_', '.') ?? ''}`;
  return /Android( \d+\.\d+)?/.exec(agent)?.[0] ?? 'Unknown';
}
