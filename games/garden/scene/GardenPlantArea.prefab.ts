import type { NodeSpec } from '#engine/view/build';
import { GardenPlantAreaCtrl, PLOT_COUNT, plotNodeName } from '#games/garden/scene/GardenPlantAreaCtrl';

/** Of the land of one plot. */
const [WIDTH, HEIGHT] = [204, 102];
/** How many plots lie in each row, from the top: together a rhomb. */
const ROWS = [1, 2, 3, 4, 3, 2, 1];

const places = ROWS.flatMap((count, row) =>
  Array.from({ length: count }, (_, i) => ({
    x: (i - (count - 1) / 2) * WIDTH,
    y: ((ROWS.length - 1) / 2 - row) * (HEIGHT / 2),
  })),
);

/** The picture's frame hangs below the land. */
const land = (picture: string): NodeSpec => ({ name: 'Land', y: -9, sprite: `daduzaru/platarea/${picture}` });

const badge = (name: string, picture: string, color: string): NodeSpec => ({
  name,
  size: [116, 46],
  sprite: `daduzaru/platarea/${picture}`,
  children: [
    {
      name: 'StatusLabel',
      y: 2,
      size: [104, 34],
      label: { fontSize: 23, bold: true, outline: { color, width: 4 }, overflow: 'shrink' },
    },
  ],
});

const plot = ({ x, y }: { x: number; y: number }, index: number): NodeSpec => ({
  name: plotNodeName(index),
  x,
  y,
  size: [WIDTH, HEIGHT],
  children: [
    { name: 'EmptyState', children: [land('garden_plot_empty')] },
    {
      name: 'LockedState',
      active: false,
      children: [land('garden_plot_locked'), badge('LockBadge', 'garden_plot_badge_locked', '#4d3223')],
    },
    {
      name: 'UnlockableState',
      active: false,
      children: [
        land('garden_plot_unlockable'),
        badge('UnlockBadge', 'garden_plot_badge_unlockable', '#a3610a'),
      ],
    },
    {
      name: 'ButlerHostingBadge',
      active: false,
      x: -WIDTH * 0.3,
      size: [38, 38],
      sprite: 'daduzaru/butler/garden_butler_badge',
    },
  ],
});

const plant = (_: unknown, index: number): NodeSpec => ({
  name: plotNodeName(index, 'Plant'),
  active: false,
  anchor: [0.5, 0],
  // Shown at half this size, and touched at half of that.
  size: [360, 440],
  children: [
    { name: 'PlantingEffect', active: false, scale: 1.5 },
    { name: 'MatureEffect', active: false, scale: 1.5 },
  ],
});

const harvestButton = (_: unknown, index: number): NodeSpec => ({
  name: plotNodeName(index, 'Harvest'),
  active: false,
  size: [66, 71],
  // Stands on its place, so that the blossom below it can be seen.
  anchor: [0.5, 0],
  sprite: 'daduzaru/platarea/garden_plot_harvest',
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenPlantArea': {
    name: 'GardenPlantArea',
    with: [GardenPlantAreaCtrl],
    children: [
      ...places.map(plot),
      { name: 'PlantOverlayRoot', children: places.map(plant) },
      { name: 'HarvestOverlayRoot', children: places.map(harvestButton) },
    ],
  },
};

if (places.length !== PLOT_COUNT) throw new Error('Every plot needs a place');
