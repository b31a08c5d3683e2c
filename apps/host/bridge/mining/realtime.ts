import type { HostFacts, Reply } from '#apps/host/bridge/messages';
import { type Fields, recordOf } from '#framework/core/helpers/record';

/** Each host's last input that is on its way. */
const underWay = new WeakMap<HostFacts, Promise<unknown>>();

export const realtimeReplies: Record<string, Reply> = {
  /** One at a time, as over a socket: the server refuses an input that overtakes another. */
  qz_mining_realtime_input({ payload }, host) {
    const body = { room_id: host.room.id, payload };
    const send = () => host.ask('/stand-in/mining/input', body);
    underWay.set(host, underWay.get(host)?.then(send, send) ?? send());
    return undefined;
  },
};

/** A realtime push with the time of its handing over, by which the game tells a stale frame. */
export const stamped = (push: Fields): Fields => ({
  ...push,
  data: { ...recordOf(push, 'data'), dispatchTs: Date.now(), queueDelayMs: 0 },
});
