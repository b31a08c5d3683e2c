import type { GameMessage } from '#framework/bridge/messages';
import { NativeWebBridge } from '#framework/bridge/NativeWebBridge';
import { EventManager } from '#framework/core/EventManager';
import { isRecord, parsed, textOf } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

export interface HostRequest {
  event: GameMessage;
  data?: unknown;
  /** The message that answers it. */
  answer: string;
  timeoutMs: number;
  /** Sent along (see `newRequestId`); only an answer whose payload is a record that carries it counts. */
  requestId?: string;
  /** With a `requestId`: takes an answer without any identifier too. */
  acceptsUnmarked?: boolean;
  /** With a `requestId`: takes an answer that is no record too, for a caller that would rather fail than wait. */
  acceptsGarbled?: boolean;
}

/** Asks the host and gives the payload of its answer, or undefined when none comes in time. */
export function hostRequest(request: HostRequest): Promise<unknown> {
  const { event, data, answer, timeoutMs, requestId = '', acceptsUnmarked, acceptsGarbled } = request;
  const bus = program.getInstance(EventManager);
  return new Promise((resolve) => {
    const finish = (payload: unknown) => {
      clearTimeout(timer);
      bus.off(answer, onAnswer);
      resolve(payload);
    };
    const onAnswer = (payload: unknown) => {
      if (!requestId) return finish(payload);
      // Some hosts encode twice, so what the bridge has parsed may still be text.
      const record = parsed(payload);
      const id = textOf(record, 'requestId', 'request_id');
      const isOurs = isRecord(record) ? id === requestId || (acceptsUnmarked && !id) : acceptsGarbled;
      if (isOurs) finish(record);
    };
    const timer = setTimeout(finish, timeoutMs, undefined);
    bus.on(answer, onAnswer);
    program.getInstance(NativeWebBridge).sendGameEvent(event, data, requestId);
  });
}

class RequestCounters extends Map<string, number> {}

/** An identifier for one request; each prefix counts for itself. */
export function newRequestId(prefix: string): string {
  const counters = program.getInstance(RequestCounters);
  const count = (counters.get(prefix) ?? 0) + 1;
  counters.set(prefix, count);
  return `${prefix}_${Date.now()}_${count}`;
}
