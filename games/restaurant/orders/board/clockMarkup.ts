import { minutesClock } from '#framework/core/helpers/format';
import { colorRun } from '#framework/core/helpers/richText';

/** "02:05" as markup, with the digits in one colour and the colon in another. */
export function clockMarkup(seconds: number, digits: string, colon: string): string {
  return minutesClock(seconds)
    .split(':')
    .map((part) => colorRun(part, digits))
    .join(colorRun(':', colon));
}

export const formatEstimateRich = (seconds: number) => clockMarkup(seconds, '#0095ff', '#915418');
export const formatRemainRich = (seconds: number) => clockMarkup(seconds, '#ff2c5f', '#915418');
