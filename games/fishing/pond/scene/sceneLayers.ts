import type { Object3D } from 'three';
import type { Component } from '#engine/scene/Component';
import { setOrder } from './materials';
import { offerTuning, takeNumbers } from './tuning';

/**
 * The drawing order. The water writes no depth, so the school, which swims below it, is seen through it. The unseen
 * waterline then cuts off whatever is drawn later, such as the line and the bobber.
 */
export const SCENE_LAYER = {
  background: 0,
  water: 1,
  shade: 5,
  school: 10,
  waterline: 50,
  plants: 60,
  bobber: 100,
  splash: 110,
  line: 200,
  ship: 210,
  reelCrank: 215,
  reelWheel: 216,
  rod: 220,
  hookedFish: 230,
};

/** What stands close together in the boat, by its objects' names. A part comes after what it lies in. */
const IN_THE_BOAT = {
  ship: 'ship',
  reelCrank: 'Crank',
  reelWheel: 'Wheel',
  rod: 'fishing_rod',
  line: 'line',
};
const BOAT_LAYERS = Object.keys(IN_THE_BOAT) as (keyof typeof IN_THE_BOAT)[];

export function applyFishingSceneLayers(scene: Object3D): void {
  for (const layer of BOAT_LAYERS) {
    const within = layer === 'line' ? scene.getObjectByName(IN_THE_BOAT.rod) : scene;
    const object = within?.getObjectByName(IN_THE_BOAT[layer]);
    if (object) setOrder(object, SCENE_LAYER[layer]);
  }
}

export function exposeSceneLayersDebug(owner: Component, scene: Object3D): void {
  offerTuning(owner, '__sceneLayers', (changes) => {
    takeNumbers(SCENE_LAYER, changes, BOAT_LAYERS);
    applyFishingSceneLayers(scene);
    return JSON.stringify(SCENE_LAYER);
  });
}
