import { toText } from '#framework/core/helpers/record';

export interface PlantSpineConfigEntry {
  skeletonDataPath: string;
  /** Stands before the number of a growth stage. */
  animationPrefix: string;
  scale: number;
}

export const PLANTING_EFFECT_SPINE_RESOURCE = 'spine/daduzaru/effects/planting/starlight';
export const MATURE_EFFECT_SPINE_RESOURCE = 'spine/daduzaru/effects/flower_upgrade/flowerUpgrade';
export const PLANT_EFFECT_ANIMATION = 'animation';

const resourceOf = (name: string) => `spine/daduzaru/flowers/${name}/${name}`;

export const DEFAULT_PLANT_SPINE_RESOURCE = resourceOf('flower_1005_calendula');

const resources = new Map(
  [
    'flower_1001_tulip',
    'flower_1002_red_rose',
    'flower_1003_pink_rose',
    'flower_1004_white_lily',
    'flower_1005_calendula',
    'flower_1006_lavender',
    'flower_1007_lily_of_the_valley',
    'flower_1008_sunflower',
    'flower_1009_iris',
  ].map((name) => [name.split('_')[1], resourceOf(name)]),
);

/** How a flower looks in the garden. One that isn't known here looks like a calendula. */
export function getPlantSpineConfig(flowerId?: number | string): PlantSpineConfigEntry {
  return {
    skeletonDataPath: resources.get(toText(flowerId)) ?? DEFAULT_PLANT_SPINE_RESOURCE,
    animationPrefix: 'level_',
    scale: 0.5,
  };
}
