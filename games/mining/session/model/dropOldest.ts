/** Keeps a set or map that grows by one entry at a time within its limit. */
export function dropOldest<Key>(entries: Set<Key> | Map<Key, unknown>, limit: number): void {
  if (entries.size > limit) entries.delete(entries.keys().next().value!);
}
