/*
 * Reads the device's clock, without the server offset that TimeUtil adds, and writes lengths of
 * time as clock texts through the shared format helpers.
 */
import { hoursClock, minutesClock, twoDigits } from '#framework/core/helpers/format';

/** Device time and fixed clock texts. */
export class TimeUtil2 {
  static getTimestamp(): number {
    return Date.now();
  }

  static getDate(): string {
    return new Date().toLocaleDateString();
  }

  /** Today at that local time of day. */
  static getTargetTimestamp(hours = 0, minutes = 0, seconds = 0): number {
    // setHours returns the changed date in milliseconds. A time already past today isn't moved to
    // tomorrow.
    return new Date().setHours(hours, minutes, seconds, 0);
  }

  static msToHMS(milliseconds: number, separator = ':', showHours = true): string {
    const [hours, minutes, seconds] = hoursClock(milliseconds / 1000).split(':');
    // The separator stands between minutes and seconds only; a colon follows the hours. Without
    // showHours, the parts 00, 01 and 05 give "01:05", but hours other than 00 are still written.
    return `${showHours || hours !== '00' ? `${hours}:` : ''}${minutes}${separator}${seconds}`;
  }

  static pad(value: number): string {
    return twoDigits(value);
  }

  static timeToHMS(seconds: number): string {
    return hoursClock(seconds);
  }

  static timeToMS(seconds: number): string {
    return minutesClock(seconds);
  }
}
