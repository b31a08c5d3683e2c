import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import { type PictureRecipe, picture } from '#art/recipes';
import type { Manifest } from '#engine/assets/Manifest';
import { Bitmap } from './Bitmap';
import type { GameArt } from './collectArt';
import { pictureSize } from './fileFacts';
import { type Drawing, EDGE, layOutSheets, type Sheet, type SheetGroup } from './layOutSheets';
import type { OutputFolder } from './OutputFolder';
import { type RealFile, WrongFiles } from './readResources';
import { groupOf } from './sheetGroups';

/** Pixels per design unit. The canvas of a phone has about one, and that of a large one up to 1.2. */
const RESOLUTION = 1.25;
/** No phone shows a texture that is wider or higher. */
const LIMIT = 4096;
/** More quality can't be seen on a phone; more effort makes a build several times as long for a few percent. */
const LOSSY = { quality: 87, effort: 5, smartSubsample: true };
/** For buttons, bars and the like, since a fleck on what is stretched becomes a stripe. */
const STRETCHED = { ...LOSSY, quality: 90 };
const LOSSLESS = { lossless: true };
/** So many sheets are painted at a time; each holds all its pixels in memory meanwhile. */
const PAINTERS = 3;

export function drawing(key: string, recipe: PictureRecipe): Drawing {
  const { width, height, draw, resolution = RESOLUTION, lossless = false } = recipe;
  const [w, h] = [Math.round(width * resolution), Math.round(height * resolution)];
  if (Math.max(w, h) > LIMIT) throw new Error(`"${key}" is too large; give it a lower resolution`);
  return { w, h, lossless, svg: svg(w, h, { x: -width / 2, y: -height / 2, width, height }, draw()) };
}

export async function rasterise({ svg }: Drawing): Promise<Bitmap> {
  const { width, height, pixels } = await renderAsync(svg, { font: { loadSystemFonts: false } });
  return new Bitmap(width, height, pixels);
}

/** A real PNG file that joins the drawn pictures, in place of a recipe or not: one pixel is one design unit. */
function fromFile({ content, file }: RealFile, replaced?: PictureRecipe): PictureRecipe {
  const { width, height } = pictureSize(content, file);
  if (Math.max(width, height) > LIMIT)
    throw new WrongFiles(`${file} can't be used: It is more than ${LIMIT} pixels wide or high`);
  const place = `x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"`;
  const image = `<image ${place} href="data:image/png;base64,${content.toString('base64')}"/>`;
  return { ...replaced, ...picture(width, height, () => image, { resolution: 1 }) };
}

/** A picture file as a sheet by itself. Gives the sheet's number. */
export async function addSheetFile(manifest: Manifest, folder: OutputFolder, key: string, file: RealFile) {
  const name = await folder.add(key, file.type, file.content);
  return manifest.sheets.push({ file: name, ...pictureSize(file.content, key) }) - 1;
}

/** Lists every picture in the manifest and, with `pixels`, paints the sheets that have changed. */
export async function addPictures(
  manifest: Manifest,
  folder: OutputFolder,
  art: GameArt,
  real: Map<string, RealFile>,
  pixels: boolean,
): Promise<void> {
  const recipes = { ...art.pictures };
  for (const [key, file] of real) {
    if (file.type === '.png') recipes[key] = fromFile(file, recipes[key]);
    else {
      const slice = recipes[key]?.slice;
      delete recipes[key];
      const sheet = await addSheetFile(manifest, folder, key, file);
      const { width, height } = manifest.sheets[sheet]!;
      manifest.pictures[key] = { width, height, sheet, x: 0, y: 0, w: width, h: height, slice };
    }
  }

  const jobs: (() => Promise<void>)[] = [];
  for (const { group, drawings } of grouped(recipes, art)) {
    // Pictures that look the same share their pixels.
    const unique = new Map([...drawings.values()].map((drawn) => [lookOf(drawn), drawn]));
    const places = new Map<string, { sheet: number; x: number; y: number; w: number; h: number }>();
    for (const sheet of layOutSheets([...unique.values()])) {
      const info = { file: '', width: sheet.width, height: sheet.height, preload: group.preload };
      const index = manifest.sheets.push(info) - 1;
      for (const { x, y, ...drawn } of sheet.drawings)
        places.set(lookOf(drawn), { sheet: index, x, y, w: drawn.w, h: drawn.h });
      jobs.push(async () => {
        info.file = await makeSheet(folder, group, sheet, pixels);
      });
    }
    for (const [key, drawn] of drawings) {
      const { width, height, slice } = recipes[key]!;
      manifest.pictures[key] = { width, height, ...places.get(lookOf(drawn))!, slice };
    }
  }
  const work = async () => {
    for (let job = jobs.shift(); job; job = jobs.shift()) await job();
  };
  await Promise.all(Array.from({ length: PAINTERS }, work));
}

const lookOf = ({ lossless, svg }: Drawing) => `${lossless} ${svg}`;

/** The groups, each with its drawings by path. */
function grouped(recipes: Record<string, PictureRecipe>, art: GameArt) {
  const groups = new Map<string, { group: SheetGroup; drawings: Map<string, Drawing> }>();
  for (const key of Object.keys(recipes).sort()) {
    const group = groupOf(key, art);
    const found = groups.get(group.name) ?? { group, drawings: new Map() };
    groups.set(group.name, found);
    found.drawings.set(key, drawing(key, recipes[key]!));
  }
  return groups.values();
}

/** Gives the file's name, which changes with all that decides its bytes. */
function makeSheet(
  folder: OutputFolder,
  { name, preload }: SheetGroup,
  sheet: Sheet,
  pixels: boolean,
): Promise<string> {
  const lossy = preload === 'shared' ? STRETCHED : LOSSY;
  const encoding = sheet.lossless ? LOSSLESS : lossy;
  const source = JSON.stringify([encoding, EDGE, sheet]);
  return folder.make(name, '.webp', source, pixels ? async () => (await paint(sheet)).webp(encoding) : null);
}

async function paint({ width, height, drawings }: Sheet): Promise<Bitmap> {
  const whole = new Bitmap(width, height);
  await Promise.all(
    drawings.map(async (drawn) =>
      whole.paste(await rasterise(drawn), drawn.x, drawn.y, Math.min(drawn.x, EDGE)),
    ),
  );
  return whole;
}
