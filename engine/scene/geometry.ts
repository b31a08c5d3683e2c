export interface Point {
  x: number;
  y: number;
}

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Maps (x, y) to (a·x + c·y + x0, b·x + d·y + y0). */
export interface Matrix {
  a: number;
  b: number;
  c: number;
  d: number;
  x0: number;
  y0: number;
}

export function apply(m: Matrix, x: number, y: number): Point {
  return { x: m.a * x + m.c * y + m.x0, y: m.b * x + m.d * y + m.y0 };
}

/** The map that does `inner` first, then `outer`. */
export function multiply(outer: Matrix, inner: Matrix): Matrix {
  const origin = apply(outer, inner.x0, inner.y0);
  return {
    a: outer.a * inner.a + outer.c * inner.b,
    b: outer.b * inner.a + outer.d * inner.b,
    c: outer.a * inner.c + outer.c * inner.d,
    d: outer.b * inner.c + outer.d * inner.d,
    x0: origin.x,
    y0: origin.y,
  };
}

/** The map that undoes it; there is none where something is scaled to 0. */
export function invert({ a, b, c, d, x0, y0 }: Matrix): Matrix | null {
  const determinant = a * d - b * c;
  if (determinant === 0) return null;
  return {
    a: d / determinant,
    b: -b / determinant,
    c: -c / determinant,
    d: a / determinant,
    x0: (c * y0 - d * x0) / determinant,
    y0: (b * x0 - a * y0) / determinant,
  };
}

/** Where the map has no inverse, everything goes to a point far outside. */
export function applyInverse(m: Matrix, x: number, y: number): Point {
  const inverse = invert(m);
  return inverse ? apply(inverse, x, y) : { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY };
}

export function contains(rect: Rect, x: number, y: number): boolean {
  return x >= rect.x && y >= rect.y && x < rect.x + rect.width && y < rect.y + rect.height;
}
