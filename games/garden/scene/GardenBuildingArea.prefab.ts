import type { NodeSpec } from '#engine/view/build';
import { GardenBuildingAreaCtrl } from '#games/garden/scene/GardenBuildingAreaCtrl';
import { GardenDeferredPrefabLoader } from '#games/garden/scene/GardenDeferredPrefabLoader';
import { buildingPlaces, type Place } from '#games/garden/scene/map/places.art';

/** The node's place on the map, from which the buildings' own places are counted. */
const [, AREA_Y] = GardenDeferredPrefabLoader.ROOT_POS.BuildingArea ?? [0, 0];
const [WIDTH, HEIGHT] = [210, 190];

/** A building stands with its lower part on the foundation. */
const place = (name: string, [x, y]: Place): NodeSpec => ({
  name,
  x,
  y: y - AREA_Y + HEIGHT * 0.3,
  size: [WIDTH, HEIGHT],
  children: [
    { name: 'BuildingImage', size: [WIDTH, HEIGHT] },
    ...(name === 'fountain' ? [{ name: 'BuildingSpine', active: false }] : []),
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
