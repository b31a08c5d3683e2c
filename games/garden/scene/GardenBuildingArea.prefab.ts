import type { NodeSpec } from '#engine/view/build';
import type { BuildingNodeName } from '#games/garden/data/BuildingTypes';
import { GardenBuildingAreaCtrl } from '#games/garden/scene/GardenBuildingAreaCtrl';

/** The middle of each building's picture. */
const places: Record<BuildingNodeName | 'reserved_2' | 'reserved_3', [x: number, y: number]> = {
  love_tree: [10, 920],
  mentor_hall: [-310, 830],
  pavilion: [310, 820],
  windmill: [-640, 760],
  reserved_2: [640, 900],
  flower_workshop: [-320, 540],
  flower_shop: [-620, 420],
  fountain: [0, 300],
  leisure_area: [-330, 260],
  swing: [330, 240],
  waterwheel: [640, 470],
  pond: [640, 60],
  reserved_3: [-640, 60],
};

const place = (name: string, [x, y]: [number, number]): NodeSpec => ({
  name,
  x,
  y,
  size: [200, 180],
  children: [
    { name: 'BuildingImage', size: [200, 180] },
    ...(name === 'fountain' ? [{ name: 'BuildingSpine', active: false }] : []),
    { name: 'BuildingNameLabel', label: '', active: false },
    { name: 'BuildingStatusLabel', label: '', active: false },
  ],
});

export const prefabs: Record<string, NodeSpec> = {
  'prefab/daduzaru/map/GardenBuildingArea': {
    name: 'GardenBuildingArea',
    with: [GardenBuildingAreaCtrl],
    children: Object.entries(places).map(([name, at]) => place(name, at)),
  },
};
