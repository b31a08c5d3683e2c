import { type Fields, firstOf, isRecord, parsed } from '#framework/core/helpers/record';

/** Fields that only a payload has, and never a wrapper around one. */
const TELLTALES = ['sendStatus', 'text', 'imageUrl', 'heightPx', 'viewHeightPx', 'action', 'remainSec'];

/** The record that a host's message carries; some hosts wrap it once more as text. Null if it is unreadable. */
export function hostPayload(message: unknown): Fields | null {
  const outer = parsed(message);
  if (!isRecord(outer)) return null;
  if (outer.localMsgId || firstOf(outer, ...TELLTALES) !== undefined) return outer;
  const inner = typeof outer.data === 'string' ? parsed(outer.data) : null;
  return isRecord(inner) ? inner : outer;
}
