/*
 * Lays out the history window and the row that its list repeats. The window's component gets the
 * row's spec as a property and builds rows from it on demand. The node names are the link to the
 * code: the row's binding and the popup find their labels, pictures and scroll by them, so a
 * renamed node must be renamed there too.
 */
import { component, type NodeSpec } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { row } from '#framework/ui/kit/Layout';
import { ink, mask, onTone, words } from '#framework/ui/kit/specs';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { CARD, CASH, CHEF_HAT, HOLLOW, kitchen, kitchenPanel, overKitchen } from '#games/restaurant/ui/specs';
import { HubHistoryCell } from './HubHistoryCell';
import { MOST_SEASONINGS } from './HubHistoryOrder';
import { HubOrderHistoryPopup } from './HubOrderHistoryPopup';

const art = RestaurantUiPaths.hub;
/**
 * Serves as the size of the row and as the cell size of the list, which have to agree. With the
 * gap of 4, rows follow each other every 145, so about four and a half fit into the scroll's
 * height of 647.
 */
const CELL = [616, 141] as const;
/**
 * Anchored at its left edge, a line grows to the right from x = -166, clear of the dish, however
 * long its texts are.
 */
const line = (y: number, gap: number) => ({ x: -166, y, anchor: [0, 0.5], gap }) as const;

/**
 * The number in the names runs from 0, as in the loop that binds the seasonings.
 */
const seasoning = (i: number) =>
  row(
    `Season${i}`,
    [
      { name: `S${i}Icon`, size: [30, 30] },
      { name: `S${i}Name`, label: { fontSize: 19, color: ink.text } },
    ],
    { gap: 3 },
  );

/**
 * The revenue row is anchored at its right edge instead, so a longer amount pushes the coin to the
 * left and stays inside the card.
 */
const cell: NodeSpec = {
  name: 'HubHistoryCell',
  size: CELL,
  sprite: CARD,
  with: [HubHistoryCell],
  children: [
    {
      name: 'DishFrame',
      x: -236,
      y: 3,
      sprite: art.dishFrame,
      children: [{ name: 'IvDish', size: [108, 100] }],
    },
    { name: 'IvFishType', x: -194, y: 42, size: [40, 40] },
    row(
      'FishRow',
      [
        { name: 'TvFishName', label: { fontSize: 26, bold: true, color: kitchen.cocoa } },
        { name: 'TvFishCount', label: { fontSize: 24, color: ink.text } },
      ],
      line(40, 8),
    ),
    {
      name: 'AuxBg',
      x: -86,
      y: 3,
      size: [160, 32],
      sprite: 'common/tag_blue',
      children: [
        { name: 'TvAux', y: 1, size: [144, 26], label: { ...onTone('', 'blue', 18), overflow: 'shrink' } },
      ],
    },
    row(
      'SeasonRow',
      Array.from({ length: MOST_SEASONINGS }, (_, i) => seasoning(i)),
      line(-35, 10),
    ),
    words('TvDate', [222, 42, 130, 28], 21, { align: 'right', color: ink.soft }),
    {
      name: 'ResultBg',
      x: 228,
      y: 5,
      sprite: `${art.historyBadge}burst`,
      children: [{ name: 'TvResult', y: 1, label: overKitchen('', 19) }],
    },
    row(
      'RevenueRow',
      [
        { name: 'Cash', size: [36, 36], sprite: CASH },
        { name: 'TvRevenue', label: { fontSize: 27, bold: true, color: kitchen.herb } },
      ],
      { x: 288, y: -35, anchor: [1, 0.5], gap: 4 },
    ),
  ],
};

/**
 * The watermark comes before the scroll and so lies beneath the rows. Scroll and list sit on one
 * node, because the popup looks both up under the name "Scroll".
 */
const list: NodeSpec = {
  name: 'ListWrap',
  y: -22,
  size: [636, 667],
  sprite: HOLLOW,
  children: [
    { name: 'Watermark', size: [160, 160], opacity: 90, sprite: CHEF_HAT },
    {
      name: 'Scroll',
      size: [636, 647],
      mask: {},
      with: [component(ScrollView, { elastic: true }), component(ListView, { cell: CELL, gap: [0, 4] })],
      children: [{ name: 'Content' }],
    },
  ],
};

/**
 * The row is also registered under a path of its own, besides being handed to the popup.
 */
export const prefabs: Record<string, NodeSpec> = {
  [RestaurantPrefabPaths.hubHistoryCell]: cell,
  [RestaurantPrefabPaths.hubOrderHistoryPopup]: {
    name: 'HubOrderHistoryPopup',
    with: [component(HubOrderHistoryPopup, { cell })],
    children: [mask(), kitchenPanel(692, 780, '订单历史', [list])],
  },
};
