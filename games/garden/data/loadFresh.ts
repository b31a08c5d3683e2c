/** How often something has changed the garden on the server, as far as this client knows. */
let changes = 0;

/** The server has answered an action, or told of news by itself. */
export function noteChange(): void {
  changes += 1;
}

/**
 * Loads a part of the garden and hands it to `take`. An answer that a change overtook may be older than what the
 * screen shows by then, so it is asked for again. False when `load` gives nothing.
 */
export async function loadFresh<T>(load: () => Promise<T | null>, take: (data: T) => void): Promise<boolean> {
  for (;;) {
    const before = changes;
    const data = await load();
    if (!data) return false;
    if (changes !== before) continue;
    take(data);
    return true;
  }
}
