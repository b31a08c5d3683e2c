import type { NodeSpec } from '#engine/view/build';
import { ZoomView } from '#engine/view/ZoomView';

const THINGS = ['coin', 'star', 'heart', 'gift', 'crown', 'lock', 'disc'];

/** A board to pan with one finger, and to zoom with two or the wheel; best on its own page, `?show=zoom`. */
export default (): NodeSpec => ({
  name: 'Zoom',
  size: [700, 700],
  mask: { radius: 24 },
  with: [ZoomView],
  children: [
    {
      name: 'Content',
      size: [700, 700],
      graphics: (pen) => pen.box().fill(['#8fd3f4', '#35506b']),
      children: Array.from({ length: 25 }, (_, i) => ({
        name: `Thing${i}`,
        x: 135 * ((i % 5) - 2),
        y: 135 * (2 - Math.floor(i / 5)),
        sprite: `common/${THINGS[i % THINGS.length]}`,
        button: true,
      })),
    },
  ],
});
