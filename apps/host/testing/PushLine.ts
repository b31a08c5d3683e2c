import type { HostStandIn } from '#apps/host/bridge/HostStandIn';
import type { Fields } from '#framework/core/helpers/record';

/** Stands between the server's pushes and a host, and delays, doubles or loses them. */
export class PushLine {
  /** After how many seconds each copy of a push arrives; none for one that is lost. */
  delaysOf: (push: Fields) => number[] = () => [0];

  constructor(host: HostStandIn) {
    const relay = host.push.bind(host);
    host.push = (push) => {
      for (const seconds of this.delaysOf(push)) {
        if (seconds === 0) relay(push);
        else setTimeout(relay, 1000 * seconds, push);
      }
    };
  }
}
