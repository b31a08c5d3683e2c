/** A server's frame and the time at which it is sent, or arrives. */
export interface TimedFrame {
  atMs: number;
  bytes: Uint8Array;
}

const LOST = 0.25;
const DOUBLED = 0.25;
const MAX_DELAY_MS = 3000;

/** The frames in the order of their arrival: some lost, some doubled, and each late by a time of its own. */
export function overBadLine(frames: TimedFrame[], random: () => number): TimedFrame[] {
  return frames
    .flatMap(({ atMs, bytes }) => {
      const fate = random();
      const length = fate < LOST ? 0 : fate < LOST + DOUBLED ? 2 : 1;
      return Array.from({ length }, () => ({ atMs: atMs + random() * MAX_DELAY_MS, bytes }));
    })
    .sort((a, b) => a.atMs - b.atMs);
}
