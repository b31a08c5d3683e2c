import { lettersOf } from '#engine/text/letters';

/** How the games write numbers. What isn't a finite number counts as 0. */

const finite = (value: number) => (Number.isFinite(value) ? value : 0);
const whole = (value: number) => Math.max(0, Math.floor(finite(value)));

export function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** "62:05"; the minutes may pass 59. */
export function minutesClock(seconds: number): string {
  const left = whole(seconds);
  return `${twoDigits(Math.floor(left / 60))}:${twoDigits(left % 60)}`;
}

/** "01:02:05"; the hours may pass 23. */
export function hoursClock(seconds: number): string {
  const left = whole(seconds);
  return `${twoDigits(Math.floor(left / 3600))}:${minutesClock(left % 3600)}`;
}

/** Whole cents as yuan: 150 reads "1.5", 100 reads "1". */
export function yuan(cents: number): string {
  return String(Number((Math.max(0, finite(cents)) / 100).toFixed(2)));
}

/** "12,345" */
export function grouped(value: number): string {
  return (Math.trunc(finite(value)) || 0).toLocaleString('en-US');
}

/** A text cut after so many code points, with dots for the rest. An emoji that the cut meets stays whole. */
export function shortened(text: string, most: number, dots = '…'): string {
  let kept = '';
  for (const letter of lettersOf(text)) {
    if ([...kept].length >= most) return kept + dots;
    kept += letter;
  }
  return text;
}
