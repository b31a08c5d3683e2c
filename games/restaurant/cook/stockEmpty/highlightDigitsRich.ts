import { colorRun } from '#framework/core/helpers/richText';

/** A server's sentence as markup: brown, with its numbers in bold pink. */
export function highlightDigitsRich(text: string): string {
  return text.replace(/(\d+)|[^\d\n]+/g, (stretch, digits) =>
    digits ? `<color=#ff488a><b>${digits}</b></color>` : colorRun(stretch, '#572d14'),
  );
}
