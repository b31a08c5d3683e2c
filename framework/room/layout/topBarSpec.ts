import type { ComponentClass } from '#engine/scene/Component';
import type { NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from './LayoutMetrics';
import { MAX_NAME_WIDTH } from './RoomTopBar';

interface TopBarParts {
  /** The folder of the pictures "ic_edit", "ic_share" and "ic_more". */
  icons: string;
  /** Stands before the name. */
  badge?: NodeSpec & { size: readonly [number, number] };
  /** The game's own, between the name and the share button, which begins at x 234. */
  controls: readonly NodeSpec[];
}

/** The prefab of a `RoomTopBar`, held below the status bar at its parent's whole width. */
export function topBarSpec(view: ComponentClass, { icons, badge, controls }: TopBarParts): NodeSpec {
  const { DESIGN_WIDTH, TOP_BAR_HEIGHT, TOP_BAR_INSET } = LayoutMetrics;
  const indent = badge ? badge.size[0] + 8 : 0;
  const line = { x: indent, anchor: [0, 0.5] } as const;
  const info: NodeSpec = {
    name: 'Info',
    x: 24 - DESIGN_WIDTH / 2,
    size: [indent + MAX_NAME_WIDTH + 24, TOP_BAR_HEIGHT],
    anchor: [0, 0.5],
    button: 1,
    children: [
      ...(badge ? [{ ...badge, x: badge.size[0] / 2 }] : []),
      { name: 'FamilyName', ...line, y: 13, label: { fontSize: 24, bold: true, align: 'left' } },
      {
        name: 'IdLabel',
        ...line,
        y: -15,
        opacity: 204,
        label: { text: 'ID:--', fontSize: 20, align: 'left' },
      },
      { name: 'EditButton', size: [16, 16], sprite: `${icons}/ic_edit`, active: false },
    ],
  };
  return {
    name: 'RoomTopBar',
    size: [DESIGN_WIDTH, TOP_BAR_HEIGHT],
    pin: { top: TOP_BAR_INSET, left: 0, right: 0 },
    with: [view],
    children: [
      info,
      ...controls,
      { name: 'ShareButton', x: 262, size: [56, 56], sprite: `${icons}/ic_share` },
      { name: 'MoreButton', x: 320, size: [56, 56], sprite: `${icons}/ic_more` },
    ],
  };
}
