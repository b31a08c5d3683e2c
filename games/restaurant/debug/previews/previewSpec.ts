/*
 * Lays out the frame that the previews share, as a spec to be built into nodes. The callers find
 * the nodes again by name, to write texts and hook up taps, so the names here must match those
 * used there.
 */
import type { NodeSpec } from '#engine/view/build';
import { flatButton, flatSheet } from '#framework/ui/developer/flatSpecs';
import { words } from '#framework/ui/kit/specs';

const LIGHT = '#ffe0b0';

interface PreviewLayout {
  size: [width: number, height: number];
  title: string;
  titleSize: number;
  subY: number;
  stage: Pick<NodeSpec, 'y' | 'size' | 'children'>;
}

/** The dark "Content" of a preview: "Title", "Sub", "BtnClose", the "Stage", and whatever else it is given. */
export function previewSpec(
  { size: [width, height], title, titleSize, subY, stage }: PreviewLayout,
  ...more: NodeSpec[]
): NodeSpec {
  // Positions count from the centre, so this is 44 below the upper edge: 596 for a height of 1280.
  // Title and close button share it.
  const top = height / 2 - 44;
  return {
    ...flatSheet(width, height, '#1a1410', 24),
    children: [
      { name: 'Stage', graphics: (pen) => pen.box(16).fill('#4a4540'), ...stage },
      words('Title', [0, top, width - 160, 44], titleSize, { text: title, color: LIGHT, bold: true }),
      words('Sub', [0, subY, width - 48, 48], 16, { color: '#c8a878', overflow: 'grow' }),
      flatButton('BtnClose', [width / 2 - 44, top, 56, 56], null, { text: '×', fontSize: 36, color: LIGHT }),
      ...more,
    ],
  };
}

/**
 * Fixed at 200 by 64; `name` is what the popup passes to `onTap`.
 */
export const actionButton = (name: string, text: string, x: number, y: number): NodeSpec =>
  flatButton(name, [x, y, 200, 64], '#3d2e22', { text, fontSize: 26, color: LIGHT });
