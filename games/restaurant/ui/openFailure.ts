import { UIOpenCancelledError } from '#framework/ui/UIManager';

/** Takes the error of an open that failed. One that was taken back, since the viewer has left the room, is none. */
export const unlessCancelled =
  (report: (error: unknown) => void) =>
  (error: unknown): void => {
    if (!(error instanceof UIOpenCancelledError)) report(error);
  };

/** For a screen that is opened without waiting. One that can't be had has told the player so already. */
export function logFailure(opening: Promise<unknown>): void {
  opening.catch(unlessCancelled((error) => console.warn('[Restaurant] open fail', error)));
}
