/** Numbers in [0, 1) that come again with the same seed. */
export function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48271 + 1) % 2147483647;
    return state / 2147483647;
  };
}
