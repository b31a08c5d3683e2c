/** Whole seconds until a time of the wall clock, rounded up; 0 once it has passed. */
export const secondsUntil = (endMs: number): number => Math.max(0, Math.ceil((endMs - Date.now()) / 1000));
