import { type Object3D, Texture } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { Supply } from '#engine/assets/Supply';
import { EventTarget } from '#engine/scene/EventTarget';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

/** Tells of each model that has come after it was missed. */
export let lateModels: EventTarget<{ arrived: [] }>;
let supplies: Map<string, Supply<Object3D>>;
let missed: Set<string>;
eachProgram(() => {
  missed = new Set();
  lateModels = new EventTarget();
  supplies = new Map();
});

function parse(bytes: ArrayBuffer, isDrawn: boolean): Promise<Object3D> {
  const loader = new GLTFLoader();
  // Only a browser can decode pictures.
  if (!isDrawn) loader.register(() => ({ name: 'blankTextures', loadTexture: async () => new Texture() }));
  return loader.parseAsync(bytes, '').then(({ scene, animations }) => Object.assign(scene, { animations }));
}

/** A new copy of a model in "fishing/models", with its clips. Null, with one warning, if it can't be had for now. */
export async function loadModel(name: string): Promise<Object3D | null> {
  const supply = supplies.get(name) ?? newSupply(name);
  supplies.set(name, supply);
  const model = await supply.ask();
  if (!model) missed.add(name);
  return model && clone(model);
}

function newSupply(name: string): Supply<Object3D> {
  const { assets, canvasBelow } = Game.running;
  const supply = new Supply(() =>
    assets.loadBinary(`fishing/models/${name}`, (bytes) => parse(bytes, !!canvasBelow)),
  );
  void supply.arrival.then(() => {
    if (missed.delete(name)) lateModels.emit('arrived');
  });
  return supply;
}

/** The model of a fish category, such as "fish_0003"; the first where the category has none of its own. */
export function fishModelName(category: number): string {
  const name = `fish_${String(Math.floor(category)).padStart(4, '0')}`;
  return Game.running.assets.hasData(`fishing/models/${name}`) ? name : 'fish_0001';
}
