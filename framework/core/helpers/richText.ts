import { escapeMarkup } from '#engine/text/markup';

/** A plain text as markup in one colour, such as "#ffdd29". */
export function colorRun(text: string, color: string): string {
  return `<color=${color}>${escapeMarkup(text)}</color>`;
}
