/*
 * Shows one picture under ten different sprite and node settings, in two rows of five. Most cells
 * share a single frame of four coloured quarters, which makes turning and mirroring visible. The
 * last three use a bordered panel with slices instead.
 */
import { painted, quarters } from '#apps/playground/painted';
import type { NodeSpec } from '#engine/view/build';

const panel = () =>
  painted(
    60,
    60,
    (pen) => {
      pen.beginPath();
      // The stroke of 6 reaches 3 outwards, just to the canvas edge. The corners end at 3 + 18 =
      // 21, inside the slice of 22.
      pen.roundRect(3, 3, 54, 54, 18);
      pen.fillStyle = '#fff3dc';
      pen.fill();
      pen.lineWidth = 6;
      pen.strokeStyle = '#b9733c';
      pen.stroke();
    },
    [22, 22, 22, 22],
  );

/** Plain, stretched, tinted, grey, turned, mirrored, see-through, nine-sliced. */
export default function pictures(): NodeSpec {
  const frame = quarters();
  const size = [100, 100] as const;
  const cells: Omit<NodeSpec, 'name'>[] = [
    { size, sprite: { frame } },
    { size: [100, 50], sprite: { frame } },
    { size, sprite: { frame, color: '#ff8080' } },
    { size, sprite: { frame, grey: true } },
    { size, angle: 30, scale: 0.8, sprite: { frame } },
    { size, scale: [-1, 1], sprite: { frame } },
    { size, opacity: 100, children: [{ name: 'Inner', size: [50, 50], sprite: { frame } }] },
    { size: [110, 70], sprite: { frame: panel() } },
    { size: [60, 110], sprite: { frame: panel(), grey: true } },
    { size: [30, 30], sprite: { frame: panel() } },
  ];
  // Cell 7, for example, gets x = -288 + 2 * 144 = 0 and y = 70 - 140 = -70.
  return {
    name: 'Pictures',
    size: [720, 280],
    children: cells.map((cell, i) => ({
      name: `Cell${i}`,
      x: -288 + (i % 5) * 144,
      y: 70 - Math.floor(i / 5) * 140,
      ...cell,
    })),
  };
}
