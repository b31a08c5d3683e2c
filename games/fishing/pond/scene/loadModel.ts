import { type Object3D, Texture } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { Supply } from '#engine/assets/Supply';
import { EventTarget } from '#engine/scene/EventTarget';
import { Game } from '#engine/scene/Game';
import { eachProgram } from '#framework/core/program';

/** Tells of each model of the scene that has come after the pond was made without it. */
export let lateModels: EventTarget<{ arrived: [] }>;
/** From the launch on the pond is seen, and waits for no part of its scene. */
export let showPond: () => void;
let isSeen: Promise<null>;
let supplies: Map<string, Supply<Object3D>>;
let missed: Set<string>;
eachProgram(() => {
  missed = new Set();
  lateModels = new EventTarget();
  isSeen = new Promise((resolve) => {
    showPond = () => resolve(null);
  });
  supplies = new Map();
});

function parse(bytes: ArrayBuffer, isDrawn: boolean): Promise<Object3D> {
  const loader = new GLTFLoader();
  // Only a browser can decode pictures.
  if (!isDrawn) loader.register(() => ({ name: 'blankTextures', loadTexture: async () => new Texture() }));
  return loader.parseAsync(bytes, '').then(({ scene, animations }) => Object.assign(scene, { animations }));
}

/** A new copy of a model in "fishing/models", with its clips, however long it takes to come. */
export async function loadModel(name: string): Promise<Object3D> {
  const supply = supplyOf(name);
  void supply.ask();
  return clone(await supply.arrival);
}

/** The same for a part of the scene. Null if it isn't there in time. */
export async function loadPart(name: string): Promise<Object3D | null> {
  const supply = supplyOf(name);
  await Promise.race([supply.ask(), isSeen]);
  if (!supply.value) missed.add(name);
  return supply.value && clone(supply.value);
}

/** The model itself, for who makes copies of it. */
export function supplyOf(name: string): Supply<Object3D> {
  const known = supplies.get(name);
  if (known) return known;
  const { assets, canvasBelow } = Game.running;
  const supply = new Supply(() =>
    assets.loadBinary(`fishing/models/${name}`, (bytes) => parse(bytes, !!canvasBelow)),
  );
  void supply.arrival.then(() => {
    if (missed.delete(name)) lateModels.emit('arrived');
  });
  supplies.set(name, supply);
  return supply;
}

/** The model of a fish category, such as "fish_0003"; the first where the category has none of its own. */
export function fishModelName(category: number): string {
  const name = `fish_${String(Math.floor(category)).padStart(4, '0')}`;
  return Game.running.assets.hasData(`fishing/models/${name}`) ? name : 'fish_0001';
}
