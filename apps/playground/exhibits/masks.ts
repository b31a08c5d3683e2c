/*
 * Lays out five kinds of mask in two rows, with the same picture under each. The kinds are plain
 * specs that both rows spread into their nodes, and the lower row adds a dot as a second child.
 * One frame serves all ten pictures.
 */
import { painted, quarters } from '#apps/playground/painted';
import type { NodeSpec } from '#engine/view/build';

/** The upper row holds one picture each, the lower one more than that: they are cut in different ways. */
export default function masks(): NodeSpec {
  const frame = quarters();
  const star = painted(100, 100, (pen) => {
    pen.beginPath();
    // Ten points, 36 degrees apart, alternate between radius 50 and 22. The first, at -90 degrees,
    // lands on (50, 0), the top of the canvas.
    for (let i = 0; i < 10; i++) {
      const [angle, radius] = [(i * Math.PI) / 5 - Math.PI / 2, i % 2 ? 22 : 50];
      pen.lineTo(50 + radius * Math.cos(angle), 50 + radius * Math.sin(angle));
    }
    pen.fill();
  });
  const triangle: NodeSpec['graphics'] = (pen) => pen.polygon(-50, -50, 50, -50, 0, 50).fill('#fff');
  const kinds: Omit<NodeSpec, 'name'>[] = [
    { mask: {} },
    { mask: { radius: 30 } },
    { mask: { shape: 'ellipse' } },
    { mask: { shape: 'drawn' }, graphics: triangle },
    { mask: { frame: star } },
  ];
  // At 130 it reaches 15 beyond the mask of 100 on each side, so the cut is visible all round.
  const picture: NodeSpec = { name: 'Image', size: [130, 130], sprite: { frame } };
  const dot: NodeSpec = {
    name: 'Dot',
    size: [40, 40],
    x: 40,
    graphics: (pen) => pen.box(20).fill('#ffffff').stroke('#000000', 4),
  };
  return {
    name: 'Masks',
    size: [720, 260],
    children: [0, 1].flatMap((row) =>
      kinds.map((kind, i) => ({
        name: `Mask${row}${i}`,
        size: [100, 100] as const,
        x: -288 + i * 144,
        y: 60 - row * 120,
        children: row === 0 ? [picture] : [picture, dot],
        ...kind,
      })),
    ),
  };
}
