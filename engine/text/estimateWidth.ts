/** Letters that are about as wide as the number says, in parts of the font size: an ordinary sans serif. */
const WIDTHS: readonly (readonly [number, string])[] = [
  [0.22, "ijl'|‘’"],
  [0.28, ' !,./:;I[]\\ft·\u00a0'],
  [0.34, '()-`r{}"“”'],
  [0.39, '*'],
  [0.5, 'Jckszvxy^'],
  [0.56, '0123456789#$?_Labdeghnopqu¥'],
  [0.59, '+<=>~×÷'],
  [0.63, 'FTZ'],
  [0.67, '&ABEKPSVXY'],
  [0.72, 'CDHNRUw'],
  [0.78, 'GOQ'],
  [0.85, 'Mm%'],
  [0.96, 'W'],
  [1.01, '@…—'],
];

const widths = new Map<string, number>();
for (const [width, letters] of WIDTHS) for (const letter of letters) widths.set(letter, width);

const KINDS: readonly (readonly [number, RegExp])[] = [
  // Marks stand over the letter before them; joiners and selectors can't be seen.
  [0, /[\p{M}\p{Cf}\p{Cc}\p{Emoji_Modifier}]/u],
  [0.6, /\p{Regional_Indicator}/u],
  [1.2, /\p{Emoji_Presentation}/u],
  [
    1,
    /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Hangul}\u3000-\u303f\uff00-\uff60\uffe0-\uffe6]/u,
  ],
  [0.5, /[\p{Script=Arabic}\p{Script=Hebrew}]/u],
  [0.8, /\p{So}/u],
];

/** How wide a text is about, in parts of the font size: good enough to run a game without a screen. */
export function estimateWidth(text: string, bold: boolean): number {
  let width = 0;
  let joined = false;
  for (const letter of text) {
    if (!joined) width += widths.get(letter) ?? kindWidth(letter);
    joined = letter === '\u200d';
  }
  return bold ? width * 1.05 : width;
}

function kindWidth(letter: string): number {
  const width = KINDS.find(([, kind]) => kind.test(letter))?.[0] ?? 0.58;
  widths.set(letter, width);
  return width;
}
