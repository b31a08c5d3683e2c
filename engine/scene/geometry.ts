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

/** Where the map has no inverse (something is scaled to 0), everything goes to a point far outside. */
export function applyInverse(m: Matrix, x: number, y: number): Point {
  const determinant = m.a * m.d - m.b * m.c;
  if (determinant === 0) return { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY };
  const [dx, dy] = [x - m.x0, y - m.y0];
  return { x: (m.d * dx - m.c * dy) / determinant, y: (m.a * dy - m.b * dx) / determinant };
}

export function contains(rect: Rect, x: number, y: number): boolean {
  return x >= rect.x && y >= rect.y && x < rect.x + rect.width && y < rect.y + rect.height;
}
