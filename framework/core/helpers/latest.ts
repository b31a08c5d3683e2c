/**
 * For work that a newer request may overtake:
 *
 *     const isLatest = this.loads();      // outdates all earlier ones
 *     const picture = await load(path);
 *     if (!isLatest()) return;
 */
export function latest(): () => () => boolean {
  let current = 0;
  return () => {
    current += 1;
    const mine = current;
    return () => mine === current;
  };
}
