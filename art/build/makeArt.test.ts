import { mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { RegionAttachment } from '@esotericsoftware/spine-core';
import sharp from 'sharp';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { picture } from '#art/recipes';
import { box } from '#art/shapes';
import { Assets } from '#engine/assets/Assets';
import type { Manifest } from '#engine/assets/Manifest';
import { nodeLoader } from '#engine/testing/nodeLoader';
import { exportBare } from './addModels';
import { addPictures, drawing, rasterise } from './addPictures';
import { Bitmap } from './Bitmap';
import { collectArt } from './collectArt';
import { pictureSize } from './fileFacts';
import { makeArt } from './makeArt';
import { OutputFolder } from './OutputFolder';
import { picturePng } from './picturePng';

let folder: string;

/** Makes what every game has, with the real files of the test's folder. */
const make = (game = 'none', pixels = false) =>
  makeArt(
    game,
    { pixels, resources: path.join(folder, 'resources'), into: path.join(folder, 'made') },
    () => {},
  );

async function put(name: string, content: string | Buffer): Promise<void> {
  const file = path.join(folder, 'resources', name);
  await mkdir(path.dirname(file), { recursive: true });
  await writeFile(file, content);
}

const made = (file: string) => readFile(path.join(folder, 'made', file), 'utf8');

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'art-'));
});
afterEach(() => rm(folder, { recursive: true }));

test('a real file wins over a recipe, whatever its kind', async () => {
  const drawn = await make();
  await put('common/coin.png', await new Bitmap(30, 20).png());
  await put('common/button_blue.png', await new Bitmap(200, 100).png());
  await put(
    'common/click.wav',
    Buffer.from(
      '524946460000000057415645666d74201000000001000100225600001027000002001000646174618813000000',
      'hex',
    ),
  );
  await put('texts/rules.txt', 'Be kind.');
  const manifest = await make();

  expect(drawn.pictures['common/coin']!.width).toBe(96);
  expect(manifest.pictures['common/coin']).toMatchObject({ width: 30, height: 20, w: 30, h: 20 });
  expect(manifest.pictures['common/button_blue']!.slice).toEqual(drawn.pictures['common/button_blue']!.slice);
  expect(manifest.sounds['common/click']!.seconds).toBe(0.5);
  expect(await made(manifest.data['texts/rules']!)).toBe('Be kind.');
  expect(manifest.pictures['common/heart']!.width).toBe(96);
});

test("a studio's model wins over the recipe at its path, and may be a new one", {
  timeout: 60_000,
}, async () => {
  const theirs = await exportBare(collectArt('fishing').models['fishing/models/fish_0003']!);
  await put('fishing/models/fish_0001.glb', theirs);
  await put('fishing/models/fish_0042.glb', theirs);
  const { data } = await make('fishing');
  const isTheirs = async (name: string) =>
    theirs.equals(await readFile(path.join(folder, 'made', data[`fishing/models/${name}`]!)));
  expect(await Promise.all(['fish_0001', 'fish_0042', 'fish_0003'].map(isTheirs))).toEqual([
    true,
    true,
    false,
  ]);
});

test("a developer's properties file is left out", async () => {
  await put('local/local.properties.txt', 'qz.auth=S3CR3T');
  expect((await make()).data).toEqual({});
});

test('the engine can read what was made', async () => {
  const manifest = await make('garden');
  const assets = new Assets({ manifest, loader: nodeLoader, base: path.join(folder, 'made/') });
  const key = 'spine/daduzaru/flowers/flower_1001_tulip/flower_1001_tulip';
  const tulip = await assets.skeleton(key)!.ask();
  expect(tulip!.findAnimation('level_4')).not.toBeNull();
  const head = tulip!.defaultSkin!.getAttachment(tulip!.findSlot('left head')!.index, 'blossom');
  const { rect } = assets.frame(`${key}/blossom`)!;
  expect((head as RegionAttachment).sequence.regions[0]).toMatchObject({
    x: rect.x,
    y: rect.y,
    width: rect.w,
  });
});

test('who grows one flower fetches no others', async () => {
  const { pictures } = await make('garden');
  const flower = 'spine/daduzaru/flowers/flower_1001_tulip/flower_1001_tulip/';
  const { sheet } = pictures[`${flower}blossom`]!;
  const fetched = Object.keys(pictures).filter((path) => pictures[path]!.sheet === sheet);
  expect(fetched.filter((path) => !path.startsWith(flower))).toEqual([]);
});

test("a real skeleton's pages are sheets and no pictures", async () => {
  await put('spine/cat/cat.json', '{"bones":[]}');
  await put('spine/cat/cat.atlas', 'cat.png\nsize:8,8\nhead\nbounds:0,0,4,4\n');
  await put('spine/cat/cat.png', await new Bitmap(8, 8).png());
  const { skeletons, sheets, pictures, data } = await make();

  const { json, atlas } = skeletons['spine/cat/cat']!;
  expect(await made(json)).toBe('{"bones":[]}');
  const [page] = (await made(atlas)).split('\n');
  expect(sheets).toContainEqual({ file: page, width: 8, height: 8 });
  expect([pictures['spine/cat/cat'], data['spine/cat/cat']]).toEqual([undefined, undefined]);
});

test('a picture can be had by itself', async () => {
  expect(pictureSize((await picturePng('none', 'common/avatar_1'))!)).toEqual({ width: 210, height: 210 });
  expect(await picturePng('none', 'common/avatar_0')).toBeNull();
});

test('nothing old stays behind', async () => {
  await put('a.txt', 'one');
  const first = await make();
  await put('a.txt', 'other');
  const second = await make();
  expect(await made(second.data.a!)).toBe('other');
  expect(await readdir(path.join(folder, 'made'))).not.toContain(first.data.a);
  expect(second.sheets).toEqual(first.sheets);
});

test('sheets are painted when somebody wants to look', async () => {
  const { sheets } = await make();
  const before = await readdir(path.join(folder, 'made'));
  expect(before).not.toContain(sheets[0]!.file);

  const painted = await make('none', true);
  expect(painted.sheets).toEqual(sheets);
  for (const { file, width, height } of sheets)
    expect(pictureSize(await readFile(path.join(folder, 'made', file)))).toEqual({ width, height });
});

test("a picture lies with those of its art file, unless it is large or the first screen's", async () => {
  const { sheets, pictures } = await make('garden');
  const sheetOf = (picture: string) => sheets[pictures[picture]!.sheet]!;
  const neighbours = (picture: string) =>
    Object.keys(pictures).filter((key) => sheetOf(key) === sheetOf(picture));
  expect(neighbours('common/card')).toContain('common/heart');
  expect(neighbours('common/card').filter((key) => !key.startsWith('common/'))).toEqual([]);
  expect(neighbours('common/ribbon_red')).toEqual(['common/ribbon_red']);
  expect(neighbours('common/pill')).toContain('daduzaru/map/mailbox');
  const some = [
    'common/pill',
    'common/card',
    'spine/daduzaru/flowers/flower_1001_tulip/flower_1001_tulip/blossom',
  ];
  expect(some.map((picture) => sheetOf(picture).preload)).toEqual(['first', 'shared', undefined]);
});

test('a lossless recipe keeps its pixels, beside a lossy one of the same file', async () => {
  const stripes = () => box(-3, 0, 2, 8, 0, '#ff0000') + box(0, 0, 2, 8, 0, '#00ff00');
  const exact = picture(8, 8, stripes, { resolution: 1, lossless: true });
  const art = { ...collectArt('none'), pictures: { exact, lossy: { ...exact, lossless: false } } };
  const manifest: Manifest = { sheets: [], pictures: {}, skeletons: {}, sounds: {}, data: {} };
  await addPictures(manifest, await OutputFolder.open(folder), art, new Map(), true);

  const drawn = (await rasterise(drawing('exact', exact))).pixels;
  const isAsDrawn = async (key: string) => {
    const { sheet, x, y, w, h } = manifest.pictures[key]!;
    const file = sharp(path.join(folder, manifest.sheets[sheet]!.file));
    const pixels = await file.extract({ left: x, top: y, width: w, height: h }).raw().toBuffer();
    // What is transparent has no colour to keep.
    return drawn.every((value, i) => drawn[i | 3] !== 255 || pixels[i] === value);
  };
  expect([await isAsDrawn('exact'), await isAsDrawn('lossy')]).toEqual([true, false]);
});

test('what is stretched sideways has no flecks, which would become stripes', async () => {
  const { pictures, sheets } = await make('mining', true);
  const flecked: string[] = [];
  for (const [key, { sheet, x, y, w, h, width, slice }] of Object.entries(pictures)) {
    if (!slice || !/^common\/(button|pill|bar|tag)/.test(key)) continue;
    const [left, , right] = slice.map((border) => Math.ceil((border * w) / width) + 1);
    const middle = { left: x + left!, top: y, width: w - left! - right!, height: h };
    const file = sharp(path.join(folder, 'made', sheets[sheet]!.file));
    const pixels = await file.extract(middle).flatten().raw().toBuffer();
    const firstOfRow = (i: number) => i - (i % (3 * middle.width)) + (i % 3);
    if (pixels.some((value, i) => Math.abs(value - pixels[firstOfRow(i)]!) > 15)) flecked.push(key);
  }
  expect(flecked).toEqual([]);
});
