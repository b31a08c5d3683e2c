import { asRecord, type Fields, isRecord, parsed } from '#framework/core/helpers/record';

/**
 * The server's push in a message that the host relays. Some hosts wrap it in a record of their own, as an object or as
 * text. `telltales` are the fields, besides its type, by which the listener knows a push that isn't wrapped.
 */
export function pushEnvelope(message: unknown, ...telltales: string[]): Fields {
  const outer = asRecord(parsed(message));
  if (['msgType', 'msg_type', ...telltales].some((name) => outer[name])) return outer;
  const inner = parsed(outer.data);
  return isRecord(inner) ? inner : outer;
}
