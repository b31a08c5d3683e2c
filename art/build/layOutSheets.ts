import type { SheetInfo } from '#engine/assets/Manifest';
import { type Placed, packSheets } from './packSheets';

const LONGEST_SIDE = 2048;
/** A picture with more pixels than this has a sheet of its own, so that only who shows it fetches it. */
const LARGE = 256 * 256;
/** Pixels around each picture that repeat its edge. */
export const EDGE = 2;

/** Pictures that are fetched together. */
export interface SheetGroup {
  name: string;
  preload?: SheetInfo['preload'];
}

export interface Drawing {
  w: number;
  h: number;
  svg: string;
  lossless: boolean;
}

export interface Sheet {
  width: number;
  height: number;
  lossless: boolean;
  drawings: (Drawing & { x: number; y: number })[];
}

/** Deals the drawings of one group out to sheets. */
export function layOutSheets(drawings: Drawing[]): Sheet[] {
  const isLarge = ({ w, h }: Drawing) => w * h > LARGE || Math.max(w, h) > LONGEST_SIDE - 2 * EDGE;
  const alone = drawings.filter(isLarge).map((large): Sheet => {
    const { w, h, lossless } = large;
    return { width: w, height: h, lossless, drawings: [{ ...large, x: 0, y: 0 }] };
  });
  const together = [false, true].flatMap((lossless) =>
    packTightly(drawings.filter((drawing) => drawing.lossless === lossless && !isLarge(drawing))),
  );
  return [...together, ...alone];
}

/** Finds the smallest square that holds them all: empty room costs a phone as much memory as pictures do. */
function packTightly(drawings: Drawing[]): Sheet[] {
  const sorted = [...drawings].sort((a, b) => b.h - a.h || b.w - a.w);
  // Lossy WebP keeps one colour for two by two pixels, which neighbours must not share.
  const padded = (length: number) => length + (length % 2) + 2 * EDGE;
  const boxes = sorted.map(({ w, h }) => ({ w: padded(w), h: padded(h) }));
  const area = boxes.reduce((sum, { w, h }) => sum + w * h, 0);
  let side = Math.max(Math.sqrt(area), ...boxes.flatMap(({ w, h }) => [w, h]));
  for (; ; side *= 1.04) {
    const places = packSheets(boxes, Math.min(Math.ceil(side), LONGEST_SIDE));
    if (side >= LONGEST_SIDE || places.every(({ sheet }) => sheet === 0)) return sheetsOf(sorted, places);
  }
}

function sheetsOf(drawings: Drawing[], places: Placed[]): Sheet[] {
  const sheets: Sheet[] = [];
  places.forEach((place, i) => {
    const drawing = drawings[i]!;
    const sheet = sheets[place.sheet] ?? { width: 0, height: 0, lossless: drawing.lossless, drawings: [] };
    sheets[place.sheet] = sheet;
    sheet.width = Math.max(sheet.width, place.x + place.w);
    sheet.height = Math.max(sheet.height, place.y + place.h);
    sheet.drawings.push({ ...drawing, x: place.x + EDGE, y: place.y + EDGE });
  });
  return sheets;
}
