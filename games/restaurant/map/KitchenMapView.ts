/*
 * Builds the node tree of the kitchen map and wires its gestures. ZoomView moves the Background
 * node, which carries the plaque, the cook at the hatch and the seat layer. Touches count only in
 * the band that isOnStage computes from the current layout, and one that ends as a tap goes on to
 * the live seat layer.
 */
import { Component } from '#engine/scene/Component';
import type { Point } from '#engine/scene/geometry';
import { component, type NodeSpec } from '#engine/view/build';
import { FillScreen } from '#engine/view/Pin';
import { ZoomView } from '#engine/view/ZoomView';
import { App } from '#framework/core/App';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { nodeIn } from '#framework/ui/nodeIn';
import { dataCenter } from '#games/restaurant/models';
import { golden } from '#games/restaurant/ui/specs';
import { FLOOR_PLANS, HATCH, MAP_HEIGHT, MAP_WIDTH, PLAQUE } from './floorPlans.art';
import { logMapDrags } from './logMapDrags';
import { MapMicLayerView } from './MapMicLayerView';
import { PlaqueRevenueView } from './PlaqueRevenueView';

const MAP_PAN_COOKER_SPINE_PATH = 'restaurant/spine/cooker/cooker';

/**
 * The kitchen behind everything else. It always covers the screen, and fingers pan and zoom it. The map is scaled as a
 * whole, so all that stands on it keeps its place by itself.
 */
class KitchenMapView extends Component {
  override onLoad(): void {
    const view = this.node.addComponent(ZoomView, {
      content: nodeIn(this.node, 'Background')!,
      maxZoom: 2.5,
      slop: 4,
      accepts: isOnStage,
      enlarge: (map, zoom) => {
        // The larger ratio makes the map cover both sides: a 600 by 1200 screen gives max(0.5,
        // 0.75), so at zoom 1.2 the scale is 0.9.
        map.scale = zoom * Math.max(this.node.width / map.width, this.node.height / map.height);
      },
      onEnd: (tap) => {
        if (tap) MapMicLayerView.instance?.tryHandleTap(tap.x, tap.y);
      },
    });
    view.zoom = 1.2;
    logMapDrags(view);
    // The covering scale depends on this node's size, so it must be worked out anew when that
    // changes.
    this.listen(this.node, 'resized', () => view.refresh());
  }
}

/** Whether a world point lies in the band that the top bar and the sheet leave free. */
function isOnStage({ y }: Point): boolean {
  const layout = App.isRunning ? dataCenter().layout : null;
  const mode = layout?.layoutMode ?? LayoutMode.Half;
  const { visibleHeight, inputBarTotalHeight, micStripTop, micStripHeight, topChromeHeight } = LayoutMetrics;
  // A draft height takes precedence over the mode's own height, even when it is 0.
  const below = (layout?.draftSheetHeight ?? LayoutMetrics.sheetHeight(mode)) + inputBarTotalHeight;
  const above = mode === LayoutMode.Full ? micStripTop + micStripHeight : topChromeHeight;
  return y > below && y < visibleHeight - above;
}

/**
 * MapMicLayer must stay a direct child of Background, because it sets the chosen plan's picture on
 * its parent. The first plan's picture matches the plan that layer starts with.
 */
export const kitchenMap: NodeSpec = {
  name: 'Canvas',
  blocksTouch: true,
  with: [FillScreen, KitchenMapView],
  children: [
    {
      name: 'Background',
      size: [MAP_WIDTH, MAP_HEIGHT],
      sprite: FLOOR_PLANS[0]!.backgroundPath,
      children: [
        {
          name: 'Plaque',
          ...PLAQUE,
          with: [component(PlaqueRevenueView, { slotWidth: 136 })],
          children: [{ name: 'Chars', x: 22, y: -3, scale: 0.5, label: golden('', 60) }],
        },
        {
          name: 'PanCooker',
          ...HATCH,
          scale: 0.42,
          skeleton: { path: MAP_PAN_COOKER_SPINE_PATH, animation: 'make' },
        },
        { name: 'MapMicLayer', with: [MapMicLayerView] },
      ],
    },
  ],
};
