/** The size of a decoration of the given height, shrunk in proportion when it is wider than allowed. */
export function fitChatDecoration(
  height: number,
  aspect: number,
  maxWidth: number,
): { width: number; height: number } {
  const natural = height * aspect;
  const width = Math.min(natural, maxWidth);
  return { width, height: natural > 0 ? (height * width) / natural : height };
}

/** Where the next decoration of a wrapping row goes. A piece that starts a line never wraps. */
export function placeChatDecoration(
  x: number,
  line: number,
  width: number,
  maxWidth: number,
  gap: number,
): { x: number; line: number; nextX: number } {
  const wraps = x > 0 && x + width > maxWidth;
  const left = wraps ? 0 : x;
  return { x: left, line: wraps ? line + 1 : line, nextX: left + width + gap };
}
