export const ChatCellMetrics = {
  width: 656,
  /** At either side of the list. */
  paddingX: 32,
  /** Between two lines. */
  gap: 24,
  avatar: 60,
  imageMaxW: 240,
  imageMaxH: 200,
  /** What a picture line needs besides its picture. */
  imageChrome: 74,
  /** Smallest or estimated heights, until a line is measured. */
  textBase: 128,
  noticeBase: 80,
  quoteBase: 140,
};
