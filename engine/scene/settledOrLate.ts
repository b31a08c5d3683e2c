/** The longest that a player waits for looks: what they can use is shown then, and its pictures follow. */
const LOOKS_WAIT_MS = 2000;

/** Waits for a promise to settle either way, but no longer than so many milliseconds; for pictures, two seconds. */
export function settledOrLate(work: Promise<unknown>, limitMs = LOOKS_WAIT_MS): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, limitMs);
    const end = () => {
      clearTimeout(timer);
      resolve();
    };
    work.then(end, end);
  });
}
