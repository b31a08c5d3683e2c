export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface Placed extends Rect {
  sheet: number;
}

const overlap = (a: Rect, b: Rect) =>
  a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
const within = (a: Rect, b: Rect) =>
  a.x >= b.x && a.y >= b.y && a.x + a.w <= b.x + b.w && a.y + a.h <= b.y + b.h;

/** What is left of a free rectangle once `taken` is cut out: up to four rectangles, which may overlap. */
function cut(free: Rect, taken: Rect): Rect[] {
  const [right, bottom] = [free.x + free.w, free.y + free.h];
  const [takenRight, takenBottom] = [taken.x + taken.w, taken.y + taken.h];
  return [
    { ...free, w: taken.x - free.x },
    { ...free, x: takenRight, w: right - takenRight },
    { ...free, h: taken.y - free.y },
    { ...free, y: takenBottom, h: bottom - takenBottom },
  ].filter((rest) => rest.w > 0 && rest.h > 0);
}

/**
 * Finds each box its place on square sheets, the first sheet with room first. Boxes that are used together
 * should follow each other, so that a screen needs few sheets.
 */
export function packSheets(boxes: { w: number; h: number }[], side: number): Placed[] {
  const sheets: Rect[][] = [];
  return boxes.map(({ w, h }) => {
    for (let sheet = 0; ; sheet++) {
      const free = sheets[sheet] ?? [{ x: 0, y: 0, w: side, h: side }];
      const fits = free.filter((rect) => rect.w >= w && rect.h >= h);
      if (!fits.length) continue;
      // The tightest place: least room left over on the shorter side.
      const slack = (rect: Rect) => Math.min(rect.w - w, rect.h - h);
      const { x, y } = fits.reduce((best, rect) => (slack(rect) < slack(best) ? rect : best));
      const place = { x, y, w, h };
      const whole = free.filter((rect) => !overlap(rect, place));
      const pieces = free.filter((rect) => overlap(rect, place)).flatMap((rect) => cut(rect, place));
      const isNew = (piece: Rect, i: number) =>
        !whole.some((rect) => within(piece, rect)) &&
        !pieces.some((other, k) => k !== i && within(piece, other) && !(within(other, piece) && k > i));
      sheets[sheet] = [...whole, ...pieces.filter(isNew)];
      return { ...place, sheet };
    }
  });
}
