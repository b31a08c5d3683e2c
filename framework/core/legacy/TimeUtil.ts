/*
 * Gives the server's time in seconds and turns seconds into clock, duration, date and age texts.
 * Ages and countdowns are taken against serverNow, which adds a stored offset to the device's
 * clock, while formatDateTime writes in the device's own time zone.
 */
import { minutesClock, twoDigits } from '#framework/core/helpers/format';
import { toNumber } from '#framework/core/helpers/record';
import { LocalStorage } from '#framework/core/LocalStorage';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** The server's time, in seconds, and how times are written. */
export class TimeUtil {
  static serverNow(): number {
    // The offset is added to seconds, so it has to be stored in seconds too. It is read again on
    // each call, so a new value counts at once.
    return Date.now() / 1000 + toNumber(LocalStorage.get('serverTimeOffset'));
  }

  static serverNowMs(): number {
    return TimeUtil.serverNow() * 1000;
  }

  /** "1:02:05", below an hour "02:05" */
  static formatHMS(seconds: number): string {
    const hours = Math.floor(seconds / HOUR);
    // For 3725 the hour is 1 and the remainder 125, which gives "1:02:05".
    return hours > 0 ? `${hours}:${minutesClock(seconds % HOUR)}` : minutesClock(seconds);
  }

  /** "62:05" */
  static formatMS(seconds: number): string {
    return minutesClock(seconds);
  }

  /** "1h 5m", "2h" or "5m" */
  static formatDuration(seconds: number): string {
    const hours = Math.floor(seconds / HOUR);
    // The remainder of the hour is rounded down: 3900 gives "1h 5m", and 59 gives "0m".
    const minutes = Math.floor((seconds % HOUR) / MINUTE);
    if (hours === 0) return `${minutes}m`;
    return minutes === 0 ? `${hours}h` : `${hours}h ${minutes}m`;
  }

  /** Local date and time; each of YYYY, MM, DD, HH, mm and ss is replaced once. */
  static formatDateTime(epochSeconds: number, pattern = 'YYYY-MM-DD HH:mm'): string {
    const date = new Date(epochSeconds * 1000);
    return pattern
      .replace('YYYY', String(date.getFullYear()))
      .replace('MM', twoDigits(date.getMonth() + 1))
      .replace('DD', twoDigits(date.getDate()))
      .replace('HH', twoDigits(date.getHours()))
      .replace('mm', twoDigits(date.getMinutes()))
      .replace('ss', twoDigits(date.getSeconds()));
  }

  static getRelativeTime(epochSeconds: number): string {
    const age = TimeUtil.serverNow() - epochSeconds;
    // A time in the future has a negative age and ends here as well. The limits must stay in
    // rising order, since the first that fits decides: 7200 seconds is past HOUR and gives "2h
    // ago".
    if (age < MINUTE) return 'just now';
    if (age < HOUR) return `${Math.floor(age / MINUTE)}m ago`;
    if (age < DAY) return `${Math.floor(age / HOUR)}h ago`;
    if (age < 7 * DAY) return `${Math.floor(age / DAY)}d ago`;
    return TimeUtil.formatDateTime(epochSeconds, 'YYYY-MM-DD');
  }

  static calcCountdown(endSeconds: number): number {
    // Stops at 0 once the end has passed; until then the result can have a fraction.
    return Math.max(0, endSeconds - TimeUtil.serverNow());
  }
}
