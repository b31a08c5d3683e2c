import { renderAsync } from '@resvg/resvg-js';
import { svg } from '#art/paint';
import type { PictureRecipe } from '#art/recipes';
import type { Manifest } from '#engine/assets/Manifest';
import { Bitmap } from './Bitmap';
import { pictureSize } from './fileFacts';
import type { OutputFolder } from './OutputFolder';
import { packSheets } from './packSheets';
import type { RealFile } from './readResources';

/** Pixels per design unit: crisp on a phone 1290 pixels wide, where a unit is 1.56 to 1.79 pixels. */
const RESOLUTION = 1.75;
/** What every phone can hold as one texture. */
const SHEET = 2048;
/** A picture with more pixels than this gets a sheet of its own. */
const LARGE = 1024 * 1024;
/** Pixels around each picture that repeat its edge. */
const EDGE = 2;

interface Drawing {
  key: string;
  recipe: PictureRecipe;
  resolution: number;
  w: number;
  h: number;
  svg: string;
}

/** Draws a recipe at some resolution. */
export function drawing(
  key: string,
  recipe: PictureRecipe,
  resolution = recipe.resolution ?? RESOLUTION,
): Drawing {
  const { width, height } = recipe;
  const [w, h] = [Math.round(width * resolution), Math.round(height * resolution)];
  const box = { x: -width / 2, y: -height / 2, width, height };
  return { key, recipe, resolution, w, h, svg: svg(w, h, box, recipe.draw()) };
}

export async function rasterise(markup: string): Promise<Bitmap> {
  const { width, height, pixels } = await renderAsync(markup, { font: { loadSystemFonts: false } });
  return new Bitmap(width, height, pixels);
}

/** A real picture that joins the drawn ones: one pixel is one design unit. */
function asRecipe({ content }: RealFile, slice: PictureRecipe['slice']): PictureRecipe {
  const { width, height } = pictureSize(content);
  const image = `<image x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}" href="data:image/png;base64,${content.toString('base64')}"/>`;
  return { width, height, draw: () => image, resolution: 1, slice };
}

/** A picture file as a sheet by itself. Gives the sheet's number. */
export async function addSheetFile(manifest: Manifest, folder: OutputFolder, key: string, file: RealFile) {
  const name = await folder.add(key, file.type, file.content);
  return manifest.sheets.push({ file: name, ...pictureSize(file.content), resolution: 1 }) - 1;
}

interface Sheet {
  resolution: number;
  width: number;
  height: number;
  drawings: (Drawing & { x: number; y: number })[];
}

/** Deals the drawings out to sheets. Those of one folder follow each other, since a screen shows them together. */
function layOut(drawings: Drawing[]): Sheet[] {
  const isLarge = ({ w, h }: Drawing) => w * h > LARGE;
  const alone = drawings.filter(isLarge).map((large): Sheet => {
    return {
      resolution: large.resolution,
      width: large.w,
      height: large.h,
      drawings: [{ ...large, x: 0, y: 0 }],
    };
  });
  const folderOf = ({ key }: Drawing) => key.slice(0, key.lastIndexOf('/'));
  const resolutions = [...new Set(drawings.map(({ resolution }) => resolution))];
  const shared = resolutions.flatMap((resolution) => {
    const group = drawings
      .filter((drawing) => drawing.resolution === resolution && !isLarge(drawing))
      .sort((a, b) => folderOf(a).localeCompare(folderOf(b), 'en') || b.h - a.h);
    const sheets: Sheet[] = [];
    packSheets(
      group.map(({ w, h }) => ({ w: w + 2 * EDGE, h: h + 2 * EDGE })),
      SHEET,
    ).forEach((place, i) => {
      sheets[place.sheet] ??= { resolution, width: 0, height: 0, drawings: [] };
      const sheet = sheets[place.sheet]!;
      sheet.width = Math.max(sheet.width, place.x + place.w);
      sheet.height = Math.max(sheet.height, place.y + place.h);
      sheet.drawings.push({ ...group[i]!, x: place.x + EDGE, y: place.y + EDGE });
    });
    return sheets;
  });
  return [...shared, ...alone];
}

async function paint(sheet: Sheet): Promise<Buffer> {
  const whole = new Bitmap(sheet.width, sheet.height);
  const bitmaps = await Promise.all(sheet.drawings.map((drawing) => rasterise(drawing.svg)));
  sheet.drawings.forEach(({ x, y }, i) => {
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
  const drawings: Drawing[] = [];
  for (const key of [...new Set([...Object.keys(recipes), ...real.keys()])].sort()) {
    const [file, recipe] = [real.get(key), recipes[key]];
    if (!file) drawings.push(drawing(key, recipe!));
    else if (file.type === '.png') drawings.push(drawing(key, asRecipe(file, recipe?.slice)));
    else {
      const sheet = await addSheetFile(manifest, folder, key, file);
      const { width, height } = manifest.sheets[sheet]!;
      manifest.pictures[key] = {
        width,
        height,
        sheet,
        x: 0,
        y: 0,
        w: width,
        h: height,
        slice: recipe?.slice,
      };
    }
  }
  const sheets = layOut(drawings);
  const files = await Promise.all(
    sheets.map((sheet) => {
      const source = sheet.drawings.map(({ x, y, svg }) => `${x} ${y} ${svg}`).join();
      return folder.make('sheet', '.png', source, pixels ? () => paint(sheet) : null);
    }),
  );
  sheets.forEach(({ resolution, width, height, drawings }, i) => {
    const sheet = manifest.sheets.push({ file: files[i]!, width, height, resolution }) - 1;
    for (const { key, recipe, x, y, w, h } of drawings)
      manifest.pictures[key] = {
        width: recipe.width,
        height: recipe.height,
        sheet,
        x,
        y,
        w,
        h,
        slice: recipe.slice,
      };
  });
}
