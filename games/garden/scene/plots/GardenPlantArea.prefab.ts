import type { NodeSpec } from '#engine/view/build';
import { onTone } from '#framework/ui/kit/specs';
import { PLOT, type Place, plotPlaces } from '#games/garden/scene/map/places.art';
import { GardenPlantAreaCtrl, plotNodeName } from './GardenPlantAreaCtrl';

/** The picture's frame hangs below the land. */
const land = (picture: string): NodeSpec => ({ name: 'Land', y: -9, sprite: `daduzaru/platarea/${picture}` });

const lockBadge: NodeSpec = {
  name: 'LockBadge',
  y: -7,
  sprite: 'daduzaru/platarea/garden_plot_badge_locked',
  children: [
    {
      name: 'StatusLabel',
      x: 16,
      size: [86, 38],
      label: { fontSize: 26, bold: true, color: '#4c7d33', overflow: 'shrink' },
    },
  ],
};

const unlockBadge: NodeSpec = {
  name: 'UnlockBadge',
  y: -5,
  size: [132, 52],
  sprite: 'daduzaru/platarea/garden_plot_badge_unlockable',
  children: [{ name: 'StatusLabel', y: 3, label: onTone('', 'gold', 27) }],
};

const plot = ([x, y]: Place, index: number): NodeSpec => ({
  name: plotNodeName(index),
  x,
  y,
  size: [PLOT.width, PLOT.height],
  children: [
    { name: 'EmptyState', active: false, children: [land('garden_plot_empty')] },
    { name: 'LockedState', active: false, children: [land('garden_plot_locked'), lockBadge] },
    { name: 'UnlockableState', active: false, children: [land('garden_plot_unlockable'), unlockBadge] },
    {
      name: 'ButlerHostingBadge',
      active: false,
      x: -PLOT.width * 0.3,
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
  size: [740, 680],
  children: [
    { name: 'PlantingEffect', active: false, scale: 1.7 },
    { name: 'MatureEffect', active: false, scale: 1.7 },
  ],
});

const harvestButton = (_: unknown, index: number): NodeSpec => ({
  name: plotNodeName(index, 'Harvest'),
  active: false,
  size: [58, 62],
  // Floats to the right of its place, so that it hides neither the blossom nor the plot behind.
  anchor: [-0.55, 0.3],
  sprite: 'daduzaru/platarea/garden_plot_harvest',
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenPlantArea': {
    name: 'GardenPlantArea',
    with: [GardenPlantAreaCtrl],
    children: [
      ...plotPlaces.map(plot),
      { name: 'PlantOverlayRoot', children: plotPlaces.map(plant) },
      { name: 'HarvestOverlayRoot', children: plotPlaces.map(harvestButton) },
    ],
  },
};
