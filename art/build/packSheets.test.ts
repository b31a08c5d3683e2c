import { expect, test } from 'vitest';
import { packSheets } from './packSheets';

test('boxes never overlap, stay on their sheet and waste little of it', () => {
  const side = 512;
  const boxes = Array.from({ length: 300 }, (_, i) => ({ w: 8 + ((i * 37) % 90), h: 8 + ((i * 53) % 120) }));
  boxes.push({ w: side, h: side });
  const placed = packSheets(boxes, side);

  placed.forEach((a, i) => {
    expect(a).toMatchObject(boxes[i]!);
    expect(Math.max(a.x + a.w, a.y + a.h)).toBeLessThanOrEqual(side);
    const clash = placed.find(
      (b, k) =>
        k !== i &&
        a.sheet === b.sheet &&
        a.x < b.x + b.w &&
        b.x < a.x + a.w &&
        a.y < b.y + b.h &&
        b.y < a.y + a.h,
    );
    expect(clash).toBeUndefined();
  });
  const sheets = 1 + Math.max(...placed.map(({ sheet }) => sheet));
  const used = boxes.reduce((sum, { w, h }) => sum + w * h, 0);
  expect(used / (sheets * side * side)).toBeGreaterThan(0.8);
});
