/**
 * Rejects what somebody waits for when the work was called off, such as a screen whose room was left before it could
 * open. That is no failure: nobody logs it or tells the player.
 */
export class CancelledWork extends Error {
  override name = 'CancelledWork';
}

/** For a `catch` that tells of failures: leaves out work that was called off. */
export function unlessCancelled(tell: (error: unknown) => unknown): (error: unknown) => void {
  return (error) => {
    if (!(error instanceof CancelledWork)) tell(error);
  };
}
