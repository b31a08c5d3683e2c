import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { button, everywhere, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { EMPTY_CRATE, kitchen, overKitchen } from '#games/restaurant/ui/specs';
import { FishCellMetrics } from './FishCellMetrics';
import { FishCellView } from './FishCellView';
import { FishGridView } from './FishGridView';
import { FishPanelView } from './FishPanelView';
import { SORT_ITEMS } from './FishSortMenu';
import { CHIPS, FishToolbarView } from './FishToolbarView';

const art = RestaurantUiPaths.fish;
const { width, height, gapX, gapY, cols } = FishCellMetrics;
const TOOLBAR_HEIGHT = 56;
const CHIP_WIDTHS = [76, 70, 58, 48, 48, 76];
const LIGHT = '#fffdf4';
const belowToolbar = { left: 0, right: 0, top: TOOLBAR_HEIGHT + 12, bottom: 8 };

const fishCell: NodeSpec = {
  name: 'FishCell',
  size: [width, height],
  with: [FishCellView],
  children: [
    { name: 'CardBg', size: [width, height], sprite: art.bagNormal },
    { name: 'FishIcon', y: 52, scale: 1.25, sprite: { frame: null } },
    { name: 'Rarity', x: -56, y: 120, label: overKitchen('', 23) },
    words('Name', [0, -42, 176, 34], 26, { bold: true, color: kitchen.cocoa }),
    row(
      'PriceRow',
      [
        { name: 'Coin', size: [32, 32], sprite: art.coin },
        { name: 'Price', label: { fontSize: 26, bold: true, color: '#d97e12' } },
      ],
      { y: -78, gap: 8 },
    ),
    words('Stock', [0, -114, 150, 28], 23),
    {
      name: 'StockZeroMask',
      size: [width, height],
      active: false,
      graphics: (pen) => pen.box(16).fill('#2e1203', 204),
      children: [{ name: 'ZeroTip', label: { text: '库存0', fontSize: 30, bold: true } }],
    },
  ],
};

const chips = CHIPS.map(
  ({ name, text }, i): NodeSpec => ({
    name,
    size: [CHIP_WIDTHS[i]!, 48],
    button: 0.95,
    reach: [4, 14],
    children: [
      { name: 'Border', sprite: art.pill, pin: everywhere },
      { name: 'Fill', sprite: art.pill, pin: { left: 2, right: 2, top: 2, bottom: 2 } },
      { name: 'Label', label: { text, fontSize: 23 } },
    ],
  }),
);

const action = (name: string, text: string, textX: number, icon: NodeSpec): NodeSpec => ({
  name,
  size: [104, 40],
  sprite: art.actionPill,
  button: 0.95,
  reach: [5, 18],
  children: [icon, { name: 'Label', x: textX, label: { text, fontSize: 23, color: LIGHT } }],
});

const normalBar: NodeSpec = {
  name: 'NormalBar',
  pin: everywhere,
  children: [
    row('FilterGroup', chips, { gap: 8, pin: { left: 32 } }),
    row(
      'ActionGroup',
      [
        action('BtnSearch', '搜索', 12, { name: 'Icon', x: -28, sprite: art.search }),
        action('BtnSort', '鱼币', -11, { name: 'Arrow', x: 28, sprite: art.sortArrow }),
      ],
      { gap: 10, pin: { right: 32 } },
    ),
  ],
};

const searchBar: NodeSpec = {
  name: 'SearchBar',
  size: [656, 48],
  pin: { left: 32, right: 32 },
  sprite: art.actionPill,
  active: false,
  children: [
    { name: 'Icon', sprite: art.search, pin: { left: 16 } },
    {
      name: 'SearchEdit',
      size: [200, 40],
      pin: { left: 48, right: 56 },
      editBox: {
        placeholder: '搜索鱼名',
        placeholderColor: LIGHT,
        color: LIGHT,
        fontSize: 24,
        maxLength: 32,
      },
    },
    {
      name: 'BtnClose',
      size: [56, 56],
      reach: [10, 12],
      pin: { right: 0 },
      button: 0.9,
      children: [{ name: 'Icon', sprite: art.searchClose }],
    },
  ],
};

const sortMenu: NodeSpec = {
  name: 'SortMenu',
  size: [184, 220],
  pin: { right: 16, top: TOOLBAR_HEIGHT },
  active: false,
  blocksTouch: true,
  graphics: (pen) => pen.box(18).fill('#675441', 236).box(18).stroke('#dfc58d', 2),
  children: [
    ...SORT_ITEMS.map(
      ({ name, text }, i): NodeSpec => ({
        name,
        y: 70 - 70 * i,
        size: [184, 70],
        button: 0.96,
        children: [{ name: 'Label', label: { text, fontSize: 24 } }],
      }),
    ),
    ...[35, -35].map(
      (y): NodeSpec => ({
        name: 'Divider',
        y,
        size: [152, 2],
        graphics: (pen) => pen.box().fill(kitchen.cream, 36),
      }),
    ),
  ],
};

const fishToolbar: NodeSpec = {
  name: 'FishToolbar',
  size: [720, TOOLBAR_HEIGHT],
  pin: { left: 0, right: 0, top: 8 },
  with: [FishToolbarView],
  children: [normalBar, searchBar, sortMenu],
};

const grid: NodeSpec = {
  name: 'FishGrid',
  mask: {},
  with: [
    component(ScrollView, { inertia: false }),
    component(ListView, {
      cell: [width, height],
      gap: [gapX, gapY],
      columns: cols,
      padding: [0, 24],
    }),
    component(FishGridView, { card: fishCell }),
  ],
  children: [{ name: 'Content' }],
};

/** The panel holds its sides clear of the floating buttons. */
const shelf: NodeSpec = {
  name: 'FishShelf',
  pin: belowToolbar,
  children: [grid],
};

const emptyOverlay: NodeSpec = {
  name: 'FishEmptyOverlay',
  pin: belowToolbar,
  active: false,
  blocksTouch: true,
  children: [
    {
      name: 'Mask',
      pin: { ...everywhere, bottom: -8 },
      graphics: (pen) => pen.box().fill(kitchen.cocoa, 190),
    },
    { name: 'Crate', y: 184, size: [180, 140], sprite: EMPTY_CRATE },
    words('EmptyTip', [0, 86, 420, 40], 32, { text: '鱼库暂时无鱼', color: '#ffffff', bold: true }),
    button('BtnGoFish', '去钓鱼', { tone: 'gold', size: [414, 100] }),
  ],
};

export const fishPanel: NodeSpec = {
  name: 'FishPanel',
  with: [component(FishPanelView, { parts: [shelf, emptyOverlay, fishToolbar] })],
};

export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.fishPanel]: fishPanel,
  [RestaurantPrefabPaths.fishToolbar]: fishToolbar,
  [RestaurantPrefabPaths.fishCell]: fishCell,
};
