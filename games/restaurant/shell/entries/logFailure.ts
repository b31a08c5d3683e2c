import { unlessCancelled } from '#engine/scene/CancelledWork';
/** For a screen that is opened without waiting. One that can't be had has told the player so already. */
export function logFailure(opening: Promise<unknown>): void {
  opening.catch(unlessCancelled((error) => console.warn('[Shell] open fail', error)));
}
