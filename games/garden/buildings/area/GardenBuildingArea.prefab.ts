import type { NodeSpec } from '#engine/view/build';
import { GardenDeferredPrefabLoader } from '#games/garden/scene/GardenDeferredPrefabLoader';
import { buildingPlaces, FOUNDATION, type Place } from '#games/garden/scene/map/places.art';
import { GardenBuildingAreaCtrl } from './GardenBuildingAreaCtrl';

/** The node's place on the map, from which the buildings' own places are counted. */
const [, AREA_Y] = GardenDeferredPrefabLoader.ROOT_POS.BuildingArea ?? [0, 0];

/** What stands there before anything is built. The love tree's picture has a name of its own. */
function emptyPicture(name: string): string {
  if (name.startsWith('reserved_')) return 'daduzaru/building/garden_building_reserved_coming_soon';
  return `daduzaru/building/garden_building_${name === 'love_tree' ? 'lovetree' : name}_default`;
}

const place = (name: string, [x, y]: Place): NodeSpec => ({
  name,
  x,
  y: y - AREA_Y + FOUNDATION,
  size: [210, 208],
  children: [
    { name: 'BuildingImage', sprite: emptyPicture(name) },
    ...(name === 'fountain' ? [{ name: 'BuildingSpine', y: -FOUNDATION, active: false }] : []),
    { name: 'BuildingNameLabel', label: '', active: false },
    { name: 'BuildingStatusLabel', label: '', active: false },
  ],
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenBuildingArea': {
    name: 'GardenBuildingArea',
    with: [GardenBuildingAreaCtrl],
    children: Object.entries(buildingPlaces).map(([name, at]) => place(name, at)),
  },
};
