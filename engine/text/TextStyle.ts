/** What every text can be told, with what it starts from. */
export const textValues = {
  fontSize: 24,
  /** 0 stands for 1.25 × the font size. */
  lineHeight: 0,
  color: '#ffffff',
  bold: false,
  italic: false,
  /** A font family; empty for the game's own. */
  font: '',
  align: 'center' as 'left' | 'center' | 'right',
  valign: 'middle' as 'top' | 'middle' | 'bottom',
  /** Its width is how far it reaches beyond the letters. */
  outline: null as { color: string; width: number } | null,
  /** As everywhere, y goes up: a shadow below the letters has a negative one. */
  shadow: null as { color: string; x: number; y: number; blur: number } | null,
};

export type TextStyle = typeof textValues;

/** What decides how wide letters are. */
export type Font = Pick<TextStyle, 'font' | 'fontSize' | 'bold' | 'italic'>;

// The emoji fonts come after the letters, because they have digits too, and before fonts with grey emojis.
const GAME_FONT =
  '"PingFang SC", "Noto Sans SC", "Noto Sans CJK SC", "Microsoft YaHei", Roboto, "Apple Color Emoji", "Noto Color Emoji", system-ui, sans-serif';

/** The font as a canvas and a style sheet name it. */
export function cssFont({ font, fontSize, bold, italic }: Font): string {
  const family = font ? `"${font}", ${GAME_FONT}` : GAME_FONT;
  return `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${fontSize}px ${family}`;
}
