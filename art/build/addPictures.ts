import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import { type PictureRecipe, picture, type Slice } from '#art/recipes';
import type { Manifest } from '#engine/assets/Manifest';
import { Bitmap } from './Bitmap';
import { pictureSize } from './fileFacts';
import type { OutputFolder } from './OutputFolder';
import { packSheets } from './packSheets';
import type { RealFile } from './readResources';

/** Pixels per design unit: crisp on a phone 1290 pixels wide, where a unit is 1.56 to 1.79 pixels. */
const RESOLUTION = 1.75;
const SHEET = 2048;
/** A picture with more pixels than this has a sheet of its own. */
const LARGE = 1024 * 1024;
/** No phone shows a texture that is wider or higher. */
const LIMIT = 4096;
/** Pixels around each picture that repeat its edge. */
const EDGE = 2;

interface Drawing {
  key: string;
  resolution: number;
  w: number;
  h: number;
  svg: string;
}

interface Sheet {
  resolution: number;
  width: number;
  height: number;
  drawings: (Drawing & { x: number; y: number })[];
}

export function drawing(
  key: string,
  { width, height, draw, resolution = RESOLUTION }: PictureRecipe,
): Drawing {
  const [w, h] = [Math.round(width * resolution), Math.round(height * resolution)];
  if (Math.max(w, h) > LIMIT) throw new Error(`"${key}" is too large; give it a lower resolution`);
  return { key, resolution, w, h, svg: svg(w, h, { x: -width / 2, y: -height / 2, width, height }, draw()) };
}

export async function rasterise({ svg }: Drawing): Promise<Bitmap> {
  const { width, height, pixels } = await renderAsync(svg, { font: { loadSystemFonts: false } });
  return new Bitmap(width, height, pixels);
}

/** A real PNG file that joins the drawn pictures: one pixel is one design unit. */
function fromFile(key: string, { content }: RealFile, slice?: Slice): PictureRecipe {
  const { width, height } = pictureSize(content, key);
  const place = `x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"`;
  const image = `<image ${place} href="data:image/png;base64,${content.toString('base64')}"/>`;
  return picture(width, height, () => image, { resolution: 1, slice });
}

/** A picture file as a sheet by itself. Gives the sheet's number. */
export async function addSheetFile(manifest: Manifest, folder: OutputFolder, key: string, file: RealFile) {
  const name = await folder.add(key, file.type, file.content);
  return manifest.sheets.push({ file: name, ...pictureSize(file.content, key), resolution: 1 }) - 1;
}

/** Deals the drawings out to sheets. Those of one folder follow each other, since a screen shows them together. */
function layOut(drawings: Drawing[]): Sheet[] {
  const isLarge = ({ w, h }: Drawing) => w * h > LARGE || Math.max(w, h) > SHEET - 2 * EDGE;
  const folderOf = ({ key }: Drawing) => key.slice(0, key.lastIndexOf('/'));
  const sheets = drawings.filter(isLarge).map((large): Sheet => {
    return {
      resolution: large.resolution,
      width: large.w,
      height: large.h,
      drawings: [{ ...large, x: 0, y: 0 }],
    };
  });
  for (const resolution of new Set(drawings.map((drawing) => drawing.resolution))) {
    const group = drawings
      .filter((drawing) => drawing.resolution === resolution && !isLarge(drawing))
      .sort((a, b) => folderOf(a).localeCompare(folderOf(b), 'en') || b.h - a.h);
    const boxes = group.map(({ w, h }) => ({ w: w + 2 * EDGE, h: h + 2 * EDGE }));
    const first = sheets.length;
    packSheets(boxes, SHEET).forEach((place, i) => {
      const sheet = sheets[first + place.sheet] ?? { resolution, width: 0, height: 0, drawings: [] };
      sheets[first + place.sheet] = sheet;
      sheet.width = Math.max(sheet.width, place.x + place.w);
      sheet.height = Math.max(sheet.height, place.y + place.h);
      sheet.drawings.push({ ...group[i]!, x: place.x + EDGE, y: place.y + EDGE });
    });
  }
  return sheets;
}

async function paint({ width, height, drawings }: Sheet): Promise<Buffer> {
  const whole = new Bitmap(width, height);
  const bitmaps = await Promise.all(drawings.map(rasterise));
  drawings.forEach(({ x, y }, i) => {
    whole.paste(bitmaps[i]!, x, y, Math.min(x, EDGE));
  });
  return whole.png();
}

/** Lists every picture in the manifest and, with `pixels`, paints the sheets that have changed. */
export async function addPictures(
  manifest: Manifest,
  folder: OutputFolder,
  recipes: Record<string, PictureRecipe>,
  real: Map<string, RealFile>,
  pixels: boolean,
): Promise<void> {
  const all = { ...recipes };
  for (const [key, file] of real) {
    const slice = recipes[key]?.slice;
    if (file.type === '.png') all[key] = fromFile(key, file, slice);
    else {
      delete all[key];
      const sheet = await addSheetFile(manifest, folder, key, file);
      const { width, height } = manifest.sheets[sheet]!;
      manifest.pictures[key] = { width, height, sheet, x: 0, y: 0, w: width, h: height, slice };
    }
  }
  const drawings = Object.keys(all)
    .sort()
    .map((key) => drawing(key, all[key]!));
  // Pictures that look the same share their pixels.
  const sheets = layOut([...new Map(drawings.map((drawn) => [drawn.svg, drawn])).values()]);
  const files = await Promise.all(
    sheets.map((sheet) => {
      const source = sheet.drawings.map(({ x, y, svg }) => `${x} ${y} ${svg}`).join();
      return folder.make('sheet', '.png', source, pixels ? () => paint(sheet) : null);
    }),
  );
  const places = new Map<string, { sheet: number; x: number; y: number; w: number; h: number }>();
  sheets.forEach(({ resolution, width, height, drawings }, i) => {
    const sheet = manifest.sheets.push({ file: files[i]!, width, height, resolution }) - 1;
    for (const { svg, x, y, w, h } of drawings) places.set(svg, { sheet, x, y, w, h });
  });
  for (const { key, svg } of drawings) {
    const { width, height, slice } = all[key]!;
    manifest.pictures[key] = { width, height, ...places.get(svg)!, slice };
  }
}
