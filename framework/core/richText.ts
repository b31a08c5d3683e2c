/** Makes a text safe inside rich-text markup: names and messages come from other people. */
export function escapeRichText(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');
}

/** A plain text as markup in one colour, such as "#ffdd29". */
export function colorRun(text: string, color: string): string {
  return `<color=${color}>${escapeRichText(text)}</color>`;
}
