import { balanced } from '#art/loudness';
import type { ArtFile, Samples } from '#art/recipes';
import { skeletonJson } from '#art/skeleton';
import { RATE } from '#art/sound';
import type { Manifest } from '#engine/assets/Manifest';
import { addModels } from './addModels';
import { addPictures, addSheetFile } from './addPictures';
import type { ArtOptions } from './buildArt';
import { checkFiles } from './checkFiles';
import { collectArt } from './collectArt';
import { soundSeconds } from './fileFacts';
import { movieFile } from './movieFile';
import { OutputFolder } from './OutputFolder';
import { type RealFiles, readResources } from './readResources';
import { MP3_KILOBITS, mp3, wav } from './soundFiles';
import { videoFile } from './videoFile';

/**
 * Makes all files of a game anew, except sheets and music that are there already. Throws `WrongFiles` if real ones can't be
 * used, and says by `warn` which aren't.
 */
export async function makeArt(
  game: string,
  { pixels, resources, into }: Required<ArtOptions>,
  warn: (warning: string) => void = console.warn,
): Promise<Manifest> {
  const art = collectArt(game);
  const real = await readResources(resources);
  const warnings = await checkFiles(real, art);
  const folder = await OutputFolder.open(into);
  const manifest: Manifest = { sheets: [], pictures: {}, skeletons: {}, sounds: {}, data: {} };
  await addPictures(manifest, folder, art, real.pictures, pixels);
  await addSkeletons(manifest, art, real, folder);
  await addSounds(manifest, art, real, folder, pixels);
  await addModels(manifest, art, real, folder);
  await addMovies(manifest, art, real, folder);
  for (const [key, recipe] of Object.entries(art.videos)) {
    const { type, content } = real.data.get(key) ?? (await videoFile(recipe));
    manifest.data[key] = await folder.add(key, type, content);
  }
  for (const [key, { type, content }] of real.data) manifest.data[key] = await folder.add(key, type, content);
  await folder.write('manifest.json', JSON.stringify(manifest));
  await folder.sweep();
  for (const warning of warnings) warn(warning);
  return manifest;
}

async function addSounds(
  manifest: Manifest,
  art: Required<ArtFile>,
  real: RealFiles,
  folder: OutputFolder,
  encodes: boolean,
) {
  const addMusic = (key: string, samples: Samples) =>
    folder.make(
      key,
      '.mp3',
      Buffer.concat([Buffer.of(MP3_KILOBITS), wav(samples)]),
      encodes ? async () => mp3(samples) : null,
    );
  for (const [key, recipe] of Object.entries(art.sounds)) {
    if (real.sounds.has(key)) continue;
    const samples = balanced(recipe);
    manifest.sounds[key] = {
      // MP3 adds a moment of silence, which only a tune's end can hide.
      file: await (recipe.kind === 'music' ? addMusic(key, samples) : folder.add(key, '.wav', wav(samples))),
      seconds: samples.length / RATE,
    };
  }
  for (const [key, { type, content }] of real.sounds)
    manifest.sounds[key] = {
      file: await folder.add(key, type, content),
      seconds: soundSeconds(content, key),
    };
}

/** A movie is kept as Base64 in a JSON file, the form in which the host hands out its own. */
async function addMovies(manifest: Manifest, art: Required<ArtFile>, real: RealFiles, folder: OutputFolder) {
  for (const [key, recipe] of Object.entries(art.movies)) {
    if (real.data.has(key)) continue;
    const base64 = movieFile(recipe).toString('base64');
    manifest.data[key] = await folder.add(key, '.json', JSON.stringify({ base64 }));
  }
}

async function addSkeletons(
  manifest: Manifest,
  art: Required<ArtFile>,
  real: RealFiles,
  folder: OutputFolder,
) {
  for (const [key, recipe] of Object.entries(art.skeletons)) {
    if (real.skeletons.has(key)) continue;
    const parts = Object.keys(recipe.parts).map((name) => `${key}/${name}`);
    manifest.skeletons[key] = {
      json: await folder.add(key, '.json', JSON.stringify(skeletonJson(key, recipe))),
      atlas: await folder.add(key, '.atlas', atlasOf(manifest, parts)),
    };
  }
  for (const [key, { json, atlas, pages }] of real.skeletons) {
    let text = atlas;
    for (const [page, picture] of pages) {
      const sheet = await addSheetFile(manifest, folder, page, picture);
      text = text.replace(page, manifest.sheets[sheet]!.file);
    }
    manifest.skeletons[key] = {
      json: await folder.add(key, json.type, json.content),
      atlas: await folder.add(key, '.atlas', text),
    };
  }
}

/** An atlas's pages are sheets, named by their files; its regions are pictures, named by their paths. */
function atlasOf(manifest: Manifest, pictures: string[]): string {
  return manifest.sheets
    .map(({ file, width, height }, sheet) => {
      const regions = pictures
        .filter((key) => manifest.pictures[key]?.sheet === sheet)
        .map((key) => {
          const { x, y, w, h } = manifest.pictures[key]!;
          return `${key}\nbounds:${x},${y},${w},${h}\n`;
        });
      return regions.length
        ? `${file}\nsize:${width},${height}\nfilter:Linear,Linear\n${regions.join('')}\n`
        : '';
    })
    .join('');
}
