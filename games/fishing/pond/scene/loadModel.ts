import { type Object3D, Texture } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

let loads: Map<string, Promise<Object3D | null>>;
eachProgram(() => {
  loads = new Map();
});

function parse(bytes: ArrayBuffer, isDrawn: boolean): Promise<Object3D> {
  const loader = new GLTFLoader();
  // Only a browser can decode pictures.
  if (!isDrawn) loader.register(() => ({ name: 'blankTextures', loadTexture: async () => new Texture() }));
  return loader.parseAsync(bytes, '').then(({ scene, animations }) => Object.assign(scene, { animations }));
}

/** A new copy of a model in "fishing/models", with its clips. Null, with one warning, if it is missing or broken. */
export async function loadModel(name: string): Promise<Object3D | null> {
  const { assets, canvasBelow } = Game.running;
  const load =
    loads.get(name) ?? assets.loadBinary(`fishing/models/${name}`, (bytes) => parse(bytes, !!canvasBelow));
  loads.set(name, load);
  const model = await load;
  if (!model) loads.delete(name);
  return model && clone(model);
}

/** The model of a fish category, such as "fish_0003"; the first where the category has none of its own. */
export function fishModelName(category: number): string {
  const name = `fish_${String(Math.floor(category)).padStart(4, '0')}`;
  return Game.running.assets.hasData(`fishing/models/${name}`) ? name : 'fish_0001';
}
