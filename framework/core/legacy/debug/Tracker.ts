import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import type { Fields } from '#framework/core/helpers/record';
import { onReset } from '#framework/core/program';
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

/** The older analytics: named events go to the host at once, or in batches when they aren't urgent. */
export class Tracker {
  /** Null before `init`. */
  private static _commonParams: Fields | null = null;
  private static _buffer: Tracked[] = [];

  static init(): void {
    if (Tracker._commonParams) return;
    Tracker._commonParams = commonParams();
    const timer = setInterval(Tracker.flush, FLUSH_INTERVAL_MS);
    // Safari on phones leaves a page without "beforeunload".
    globalThis.addEventListener?.('pagehide', Tracker.flush);
    onReset(() => {
      clearInterval(timer);
      Tracker._commonParams = null;
      Tracker._buffer = [];
    });
  }

  static track(event: string, params: Fields = {}, priority = TrackPriority.Realtime): void {
    if (!Tracker._commonParams) {
      console.warn('[Tracker] Not initialized');
      return;
    }
    const tracked = {
      event,
      params: { ...Tracker._commonParams, ...params },
      timestamp: Date.now(),
      priority,
    };
    if (priority === TrackPriority.Realtime) send(tracked);
    else if (Tracker._buffer.push(tracked) >= BUFFER_SIZE) Tracker.flush();
  }

  static flush(): void {
    for (const tracked of Tracker._buffer.splice(0)) send(tracked);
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
    console.warn('[Tracker] Native data statics failed:', event, maskCredentials(error));
  }
}

function commonParams(): Fields {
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
  const ios = /iPhone OS( \d+_\d+)?/.exec(agent);
  if (ios) return `iOS${ios[1]?.replace('_', '.') ?? ''}`;
  return /Android( \d+\.\d+)?/.exec(agent)?.[0] ?? 'Unknown';
}
