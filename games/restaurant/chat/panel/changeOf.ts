export type ChatChange = 'appended' | 'prepended' | 'same' | 'replaced';

/** How the chat's ids have changed. The first lines of an empty chat count as a replacement. */
export function changeOf(before: readonly string[], now: readonly string[]): ChatChange {
  const added = now.length - before.length;
  const standsAt = (start: number) => before.every((id, i) => id === now[start + i]);
  if (before.length === 0 || added < 0) return 'replaced';
  if (standsAt(0)) return added > 0 ? 'appended' : 'same';
  return standsAt(added) ? 'prepended' : 'replaced';
}
