import type { NodeSpec } from '#engine/view/build';
import { BuildingBadges } from '#games/garden/buildings/badges/BuildingBadges';
import { badgesOf } from '#games/garden/buildings/badges/badgeSpecs';
import { GardenDeferredPrefabLoader } from '#games/garden/scene/GardenDeferredPrefabLoader';
import { buildingPlaces, FOUNDATION, type Place } from '#games/garden/scene/map/places.art';
import { BuildingView, toBeBuiltPicture } from './BuildingView';
import { GardenBuildingAreaCtrl } from './GardenBuildingAreaCtrl';

/** The node's place on the map, from which the buildings' own places are counted. */
const [, AREA_Y] = GardenDeferredPrefabLoader.ROOT_POS.BuildingArea ?? [0, 0];

function place(name: string, [x, y]: Place): NodeSpec {
  const isReserved = name.startsWith('reserved_');
  const frame = isReserved
    ? 'daduzaru/building/garden_building_reserved_coming_soon'
    : toBeBuiltPicture(name);
  return {
    name,
    x,
    y: y - AREA_Y + FOUNDATION,
    button: 0.92,
    with: [BuildingView],
    children: [
      { name: 'BuildingImage', sprite: { frame, ownSize: true } },
      ...(name === 'fountain' ? [{ name: 'BuildingSpine', y: -FOUNDATION, active: false }] : []),
      { name: 'BuildingNameLabel', label: '', active: false },
      { name: 'BuildingStatusLabel', label: '', active: false },
      ...(isReserved ? [] : badgesOf(name)),
    ],
  };
}

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenBuildingArea': {
    name: 'GardenBuildingArea',
    with: [GardenBuildingAreaCtrl, BuildingBadges],
    children: Object.entries(buildingPlaces).map(([name, at]) => place(name, at)),
  },
};
