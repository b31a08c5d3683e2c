import type { SkeletonData } from '@esotericsoftware/spine-core';
import sharp from 'sharp';
import { Texture } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import type { ModelRecipe } from '#art/model';
import type { SkeletonRecipe } from '#art/skeleton';
import { readSkeleton } from '#engine/assets/SkeletonAsset';
import { Pixels } from '#engine/assets/SpriteFrame';
import { readMovie } from '#framework/ui/svga/readMovie';
import type { GameArt } from './collectArt';
import { pictureSize, soundSeconds } from './fileFacts';
import { type RealFile, type RealFiles, type RealSkeleton, WrongFiles } from './readResources';

/** The version of the skeletons' runtime. It overlooks much of what others export. */
const SKELETON_VERSION = '4.3';

/**
 * Reads a game's real files as the game will, and throws `WrongFiles` if something would be missing there. Gives warnings
 * about files that nobody will see.
 */
export async function checkFiles(real: RealFiles, art: GameArt): Promise<string[]> {
  const { pictures, skeletons, sounds, data } = real;
  const pages = new Set([...skeletons.values()].flatMap((skeleton) => [...skeleton.pages.values()]));
  const faults = await Promise.all([
    ...[...pictures.values(), ...pages].map((file) => faultOf(file, () => checkPicture(file))),
    ...[...skeletons].map(([key, skeleton]) =>
      faultOf(skeleton.json, () => checkSkeleton(skeleton, art.skeletons[key])),
    ),
    ...[...sounds.values()].map((file) => faultOf(file, () => checkSound(file))),
    ...[...data].map(([key, file]) => faultOf(file, () => checkData(key, file, art))),
  ]);
  const found = faults.filter((fault) => fault !== null);
  if (found.length > 0) throw new WrongFiles(found.join('\n'));

  const idle = [
    ...[...pictures].filter(([key]) => !art.pictures[key]).map(([, { file }]) => file),
    ...[...skeletons].filter(([key]) => !art.skeletons[key]).map(([, { json }]) => json.file),
    ...[...sounds].filter(([key]) => !art.sounds[key]).map(([, { file }]) => file),
    ...[...data].filter(([key]) => !isAskedFor(key, art)).map(([, { file }]) => file),
  ];
  return [...real.warnings, ...idle.map((file) => `${file} replaces nothing: the game has no such path`)];
}

/** Games ask for fish models by number, and do without those that aren't there. */
function isAskedFor(key: string, { models, movies, videos }: GameArt): boolean {
  const family = (path: string) => path.replace(/\d+$/, '');
  return !!(movies[key] ?? videos[key]) || Object.keys(models).some((path) => family(path) === family(key));
}

/** `check` throws on what can't be read, and may give names that are missing. */
async function faultOf({ file }: RealFile, check: () => unknown): Promise<string | null> {
  try {
    const missing = await check();
    return Array.isArray(missing) && missing.length > 0 ? `${file} lacks ${missing.join(' and ')}` : null;
  } catch (error) {
    return `${file} can't be used: ${(error as Error).message}`;
  }
}

// Like a browser, it overlooks the mark with which some programs begin a text.
const textOf = (content: Buffer) => new TextDecoder().decode(content);

/** A picture that is torn, or not what its name says, would be drawn as nothing. */
async function checkPicture({ type, content }: Pick<RealFile, 'type' | 'content'>): Promise<void> {
  pictureSize(content);
  const { format } = await sharp(content).metadata();
  if (type === '.png' && format !== 'png') throw new Error(`This is a ${format} picture`);
  await sharp(content, { failOn: 'error' }).raw().toBuffer();
}

function checkSound({ content }: RealFile): void {
  if (!(soundSeconds(content) > 0)) throw new Error('This sound is empty');
}

function checkSkeleton({ json, atlas, pages }: RealSkeleton, recipe?: SkeletonRecipe): string[] {
  const found = readSkeleton(textOf(json.content), atlas, (page) =>
    pages.has(page) ? new Pixels(1, 1) : null,
  );
  if (found.version && !found.version.startsWith(SKELETON_VERSION))
    throw new Error(`This is an export of version ${found.version}, not ${SKELETON_VERSION}`);
  return recipe ? namesMissing(found, recipe) : [];
}

export function namesMissing(
  found: SkeletonData,
  { animations, skins, usedByCode = {} }: SkeletonRecipe,
): string[] {
  return [
    ...missing('animations', Object.keys(animations), (name) => found.findAnimation(name)),
    ...missing('skins', Object.keys(skins ?? {}), (name) => found.findSkin(name)),
    ...missing('bones', usedByCode.bones, (name) => found.findBone(name)),
    ...missing('slots', usedByCode.slots, (name) => found.findSlot(name)),
  ];
}

async function checkModel(content: Buffer, recipe?: ModelRecipe): Promise<string[]> {
  if (content.toString('latin1', 0, 4) !== 'glTF') throw new Error('This is no binary glTF model');
  const loader = new GLTFLoader();
  // Only a browser can make textures of pictures.
  loader.register(() => ({ name: 'blankTextures', loadTexture: async () => new Texture() }));
  const { scene, animations, parser } = await loader.parseAsync(new Uint8Array(content).buffer, '');
  for (const { uri, bufferView } of parser.json.images ?? []) {
    if (uri && !uri.startsWith('data:')) throw new Error(`Its picture "${uri}" lies outside it`);
    if (uri) continue;
    const picture = await parser.getDependency('bufferView', bufferView);
    await checkPicture({ type: '', content: Buffer.from(picture) });
  }
  if (!recipe) return [];
  // Modelling tools write more around a clip's name, which the game overlooks.
  const clips = animations.map(({ name }) => name.toLowerCase());
  const wanted = recipe.build().animations.map(({ name }) => name);
  return [
    ...missing('clips', wanted, (name) => clips.some((clip) => clip.includes(name.toLowerCase()))),
    ...missing('nodes', recipe.usedByCode, (name) => scene.getObjectByName(name)),
  ];
}

function missing(kind: string, wanted: string[] = [], find: (name: string) => unknown): string[] {
  const names = wanted.filter((name) => !find(name)).map((name) => `"${name}"`);
  return names.length > 0 ? [`the ${kind} ${names.join(', ')}`] : [];
}

function checkData(key: string, { type, content }: RealFile, art: GameArt): unknown {
  if (art.skeletons[key]) throw new Error('A skeleton needs its .atlas beside it');
  if (type === '.glb' || art.models[key]) return checkModel(content, art.models[key]);
  if (art.movies[key]) return checkMovie(content);
  return type === '.json' && JSON.parse(textOf(content));
}

function checkMovie(content: Buffer): void {
  const { base64 } = JSON.parse(textOf(content));
  if (typeof base64 !== 'string') throw new Error('It lacks the text "base64", which holds the SVGA file');
  readMovie(Buffer.from(base64, 'base64'));
}
