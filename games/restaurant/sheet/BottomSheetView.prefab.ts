import type { NodeSpec } from '#engine/view/build';
import { LayoutMetrics } from '#framework/room/layout/LayoutMetrics';
import { everywhere } from '#framework/ui/kit/specs';
import { chatPanel } from '#games/restaurant/chat/panel/ChatPanelView.prefab';
import { fishPanel } from '#games/restaurant/orders/fish/fish.prefab';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { BottomSheetView } from './BottomSheetView';
import { SheetGestureHandler } from './SheetGestureHandler';
import { SheetHeaderView } from './SheetHeaderView';

const { DESIGN_WIDTH, SHEET_HEADER_HEIGHT, LAYOUT_ZOOM_BTN_X, LAYOUT_MINI_BTN_X } = LayoutMetrics;
const art = RestaurantUiPaths.sheet;

const tab = (name: string, x: number, text: string, more: NodeSpec[] = []): NodeSpec => ({
  name,
  x,
  y: -6,
  sprite: art.tabOff,
  button: 0.96,
  reach: [0, 8],
  children: [{ name: 'Label', y: 1, label: { text, fontSize: 25, bold: true } }, ...more],
});

const badge: NodeSpec = {
  name: 'MsgCountBadge',
  x: 72,
  y: 24,
  sprite: art.msgCountBadge,
  active: false,
  children: [{ name: 'CountLabel', label: { fontSize: 21, bold: true } }],
};

const header: NodeSpec = {
  name: 'SheetHeader',
  size: [DESIGN_WIDTH, SHEET_HEADER_HEIGHT],
  pin: { top: 0 },
  blocksTouch: true,
  with: [SheetHeaderView, SheetGestureHandler],
  children: [
    { name: 'Handle', sprite: art.handle, pin: { top: 9 } },
    tab('TabFish', -86, '鱼库'),
    tab('TabFamily', -258, '我的家族', [badge]),
    {
      name: 'BtnLayoutZoom',
      x: LAYOUT_ZOOM_BTN_X,
      y: -6,
      sprite: art.layoutFull,
      button: 0.9,
      reach: [6, 8],
    },
    {
      name: 'BtnLayoutMini',
      x: LAYOUT_MINI_BTN_X,
      y: -6,
      sprite: art.button,
      button: 0.9,
      reach: [6, 8],
      children: [{ name: 'Arrow', sprite: art.layoutMini }],
    },
  ],
};

/** Enough tiles for the widest and the highest sheet. */
const wrappingPaper: NodeSpec = {
  name: 'WrappingPaper',
  pin: { top: 0 },
  children: [0, 1, 2, 3, 4, 5].flatMap((row) =>
    [-2, -1, 0, 1, 2].map((column) => ({
      name: 'Tile',
      x: 240 * column + 120 * (row % 2),
      y: -200 * (row + 0.5),
      sprite: art.doodles,
    })),
  ),
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.bottomSheet]: {
    name: 'BottomSheet',
    size: [DESIGN_WIDTH, 752],
    blocksTouch: true,
    with: [BottomSheetView],
    children: [
      { name: 'Background', sprite: art.background, pin: everywhere },
      {
        name: 'ContentHost',
        size: [DESIGN_WIDTH, 661],
        pin: { bottom: 0 },
        mask: {},
        children: [wrappingPaper, chatPanel, { ...fishPanel, pin: everywhere, active: false }],
      },
      header,
    ],
  },
};
