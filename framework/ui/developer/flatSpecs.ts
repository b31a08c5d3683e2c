import type { NodeSpec } from '#engine/view/build';
import { type Look, type Place, words } from '#framework/ui/kit/specs';

/** A plain rounded box with words on it; the developers' tools need no pictures. */
export function flatButton(name: string, [x, y, ...size]: Place, fill: string | null, look: Look): NodeSpec {
  return {
    name,
    x,
    y,
    size,
    graphics: fill ? (pen) => pen.box(12).fill(fill) : undefined,
    children: [words('Label', [0, 0, size[0] - 8, size[1] + 8], 20, { bold: true, ...look })],
  };
}

export const flatSheet = (width: number, height: number, fill: string, radius: number): NodeSpec => ({
  name: 'Content',
  size: [width, height],
  graphics: (pen) => pen.box(radius).fill(fill),
  blocksTouch: true,
});
