/** How many of the player's actions have ended, with an answer or without. */
let ended = 0;

export const actionsEnded = (): number => ended;

export function noteActionEnded(): void {
  ended += 1;
}

/**
 * Loads a part of the garden and hands it to `take`. An answer that a change overtook may be older than what the
 * screen shows by then, so it is asked for again. `changes` counts whatever writes to that part in the meantime.
 * False when `load` gives nothing.
 */
export async function loadFresh<T>(
  load: () => Promise<T | null>,
  take: (data: T) => void,
  changes = actionsEnded,
): Promise<boolean> {
  for (;;) {
    const before = changes();
    const data = await load();
    if (!data) return false;
    if (changes() !== before) continue;
    take(data);
    return true;
  }
}
