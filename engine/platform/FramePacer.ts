/** Displays and their time stamps aren't exact: a frame this near its time is on time. */
const SLACK_MS = 2.5;

/** Picks the display's frames on which the game runs, so that it keeps to its frame rate on any display. */
export class FramePacer {
  #last: number;
  /** How late the last frame came. The next is due that much earlier. */
  #lateMs = 0;

  constructor(now: number) {
    this.#last = now;
  }

  /** The seconds since the game's last frame, or null when the display's frame at this time is left out. */
  take(now: number, frameRate: number): number | null {
    const interval = 1000 / frameRate;
    const passed = now - this.#last;
    const late = passed + this.#lateMs - interval;
    if (late < -SLACK_MS) return null;
    this.#last = now;
    // Frames that were missed altogether are not made up for.
    this.#lateMs = late > SLACK_MS && late < interval ? late : 0;
    return passed / 1000;
  }
}
