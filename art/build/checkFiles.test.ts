import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import sharp from 'sharp';
import { Group } from 'three';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { blob, chain, type ModelRecipe, mesh, named, record, v3 } from '#art/model';
import type { MovieRecipe } from '#art/movie';
import { picture } from '#art/recipes';
import { type SkeletonRecipe, skeletonJson } from '#art/skeleton';
import { exportBare } from './addModels';
import { checkFiles } from './checkFiles';
import { collectArt } from './collectArt';
import { movieFile } from './movieFile';
import { readResources } from './readResources';

const dot = picture(8, 8, () => '');

const flag: SkeletonRecipe = {
  parts: { red: dot },
  bones: { pole: {}, tip: {}, fringe: {} },
  slots: { cloth: { bone: 'pole', shows: 'cloth' }, knot: { bone: 'fringe' } },
  skins: { summer: { cloth: 'red' } },
  animations: { wave: {}, hang: {} },
  usedByCode: { bones: ['tip'], slots: ['cloth'] },
};

/** A fish whose clip, tail and fin bear these names. */
const fish = (clip = 'swim', tail = 'tail', fin = 'fin'): ModelRecipe => ({
  picture: dot,
  build: () => {
    const bones = chain(tail, 1, v3());
    const body = named('fish', new Group(), mesh(fin, blob(1)), ...bones);
    body.animations = [record(clip, 1, bones, (share) => bones[0]!.position.setX(share))];
    return body;
  },
  usedByCode: ['tail_0'],
});

const wave: MovieRecipe = { size: 8, seconds: 1, parts: { dot }, layers: [{ part: 'dot' }] };

const art = {
  ...collectArt('none'),
  pictures: { star: dot },
  skeletons: { flag },
  models: { 'models/fish_1': fish() },
  movies: { wave },
};

let folder: string;
beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'art-'));
});
afterEach(() => rm(folder, { recursive: true }));

/** What the build says of these files: its warnings, or the faults. Paths are cut to those in the resources folder. */
async function check(files: Record<string, string | Buffer>): Promise<string[]> {
  for (const [name, content] of Object.entries(files)) {
    await mkdir(path.dirname(path.join(folder, name)), { recursive: true });
    await writeFile(path.join(folder, name), content);
  }
  const said = await readResources(folder)
    .then((real) => checkFiles(real, art))
    .catch((error: Error) => [`${error.name}: ${error.message}`]);
  return said.map((line) => line.replaceAll(`${path.relative('', folder)}/`, ''));
}

const colours = sharp({
  create: {
    width: 64,
    height: 64,
    channels: 3,
    background: 'red',
    noise: { type: 'gaussian', mean: 99, sigma: 40 },
  },
});
const png = await colours.clone().png().toBuffer();

describe('a skeleton', () => {
  const atlas = 'flag.png\nsize:64,64\nflag/red\nbounds:0,0,8,8\n';
  const json = JSON.stringify(skeletonJson('flag', flag));

  test.each([
    ['whole, with an animation more', (text: string) => text.replace('"wave":{', '"more":{},"wave":{'), []],
    ['truncated', (text: string) => text.slice(0, -9), [/^WrongFiles: flag\.json can't be used: .*JSON/]],
    [
      'with other names',
      (text: string) => text.replaceAll(/"(wave|hang|summer|tip|fringe|cloth|knot)"/g, '"my $1"'),
      [
        'WrongFiles: flag.json lacks the animations "wave", "hang" and the skins "summer" and the bones "tip" and the slots "cloth"',
      ],
    ],
    [
      'of another version',
      (text: string) => text.replace('"4.3"', '"4.1.24"'),
      ["WrongFiles: flag.json can't be used: This is an export of version 4.1.24, not 4.3"],
    ],
  ])('%s', async (_, change, expected) => {
    const said = await check({ 'flag.json': change(json), 'flag.atlas': atlas, 'flag.png': png });
    expect(said).toEqual(
      expected.map((line) => (line instanceof RegExp ? expect.stringMatching(line) : line)),
    );
  });

  test('without its atlas, a page or a region', async () => {
    expect(await check({ 'flag.json': json })).toEqual([
      "WrongFiles: flag.json can't be used: A skeleton needs its .atlas beside it",
    ]);
    expect(await check({ 'flag.atlas': atlas })).toEqual([
      'WrongFiles: flag.atlas names the missing page "flag.png"',
    ]);
    expect(await check({ 'flag.atlas': atlas.replace('/red', '/blue'), 'flag.png': png })).toEqual([
      expect.stringMatching(/^WrongFiles: flag\.json can't be used: .*flag\/red/),
    ]);
  });
});

test.each([
  [
    'whole, as a tool names its clips',
    () => exportBare(fish('Armature|Swim.animation', 'tail', 'flipper')),
    [],
  ],
  ['a text', () => 'no model', ["WrongFiles: models/fish_1.glb can't be used: This is no binary glTF model"]],
  [
    'with other names',
    () => exportBare(fish('dive', 'rear')),
    ['WrongFiles: models/fish_1.glb lacks the clips "swim" and the nodes "tail_0"'],
  ],
])('a model: %s', async (_, content, expected) => {
  expect(await check({ 'models/fish_1.glb': await content() })).toEqual(expected);
});

test.each([
  ['whole', { base64: movieFile(wave).toString('base64') }, []],
  [
    'torn',
    { base64: movieFile(wave).toString('base64', 0, 40) },
    [/^WrongFiles: wave\.json can't be used: /],
  ],
  ['without its file', {}, [/^WrongFiles: wave\.json can't be used: It lacks the text "base64"/]],
])('a movie: %s', async (_, content, expected) => {
  expect(await check({ 'wave.json': JSON.stringify(content) })).toEqual(
    expected.map((line) => expect.stringMatching(line)),
  );
});

test('all faults are told at once', async () => {
  const jpg = await colours.clone().jpeg().toBuffer();
  const [said] = await check({
    'a.png': png.subarray(0, 999),
    'b.png': jpg,
    'c.ogg': 'no sound',
    'd.json': '{',
  });
  expect(said!.split('\n')).toEqual([
    expect.stringMatching(/^WrongFiles: a\.png can't be used: /),
    "b.png can't be used: This is a jpeg picture",
    "c.ogg can't be used: This is neither a wav, ogg nor mp3 sound",
    expect.stringMatching(/^d\.json can't be used: /),
  ]);
});

test('who puts a file where nobody looks is warned', async () => {
  const glb = await exportBare(fish());
  expect(
    await check({
      ...{ 'star.png': png, 'star.webp': await colours.clone().webp().toBuffer(), 'stars/star.png': png },
      ...{ 'star.gif': '', '.hidden': '', 'models/fish_2.glb': glb, 'models/fisch_1.glb': glb },
    }),
  ).toEqual([
    'star.gif replaces nothing: no game reads ".gif" files',
    'star.png is left out: star.webp is for the same path',
    'stars/star.png replaces nothing: the game has no such path',
    'models/fisch_1.glb replaces nothing: the game has no such path',
  ]);
});
