import type { MiningChatMessage } from './MiningChatMessage';

/** The ids that a message is known by. Two records that share one stand for the same message. */
export function miningChatAliases({ id, localId, serverId, wireId }: MiningChatMessage): string[] {
  return [id, localId, serverId, wireId].filter((alias): alias is string => Boolean(alias));
}

/**
 * Lays the incoming messages over the base list: a known one in its place, a new one at the end. A message that
 * says nothing new keeps its record, so that readers can compare by identity. The oldest beyond the limit go.
 */
export function mergeMiningChatMessages(
  base: readonly MiningChatMessage[],
  incoming: readonly MiningChatMessage[],
  limit = 100,
): MiningChatMessage[] {
  let messages = [...base];
  for (const message of incoming) {
    if (!message.id) continue;
    const aliases = miningChatAliases(message);
    const matches = messages.filter((stored) => miningChatAliases(stored).some((id) => aliases.includes(id)));
    const [first, ...others] = matches;
    if (!first) {
      messages.push({ ...message });
      continue;
    }
    const known = others.length > 0 ? Object.assign({}, ...matches) : first;
    const merged = { ...known, ...message };
    messages[messages.indexOf(first)] = equalMiningChatValues(merged, known) ? known : merged;
    messages = messages.filter((stored) => !others.includes(stored));
  }
  return messages.slice(Math.max(0, messages.length - limit));
}

/** Deep equality of plain data; a field that is present without a value differs from a missing one. */
export function equalMiningChatValues(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  if (Array.isArray(a) !== Array.isArray(b)) return false;
  const entries = Object.entries(a);
  return (
    entries.length === Object.keys(b).length &&
    entries.every(
      ([key, value]) => Object.hasOwn(b, key) && equalMiningChatValues(value, b[key as keyof typeof b]),
    )
  );
}
