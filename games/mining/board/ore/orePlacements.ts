import type { Point } from '#engine/scene/geometry';
import { lerp } from '#framework/core/helpers/numbers';
import type { MiningOre } from '#games/mining/core/MiningMessages';
import {
  CHEST_ZONE_TOP,
  type FieldBand,
  fieldToBoard,
  positiveOr,
  unitOf,
} from '#games/mining/match/MiningMath';
import { mineSiteOpening, type OreDef, oreDefOf, oreKindFromWire } from '#games/mining/match/MiningOreConfig';

/** One ore of a map. Centre and radius are in board units. */
export interface OrePlacement extends Point {
  /** Unique on the field: the server's id of the ore, or one made up for a local round. */
  key: string;
  def: OreDef;
  /** The address of the server's picture. */
  icon?: string;
  radius: number;
  weight: number;
  coin: number;
  silver: number;
}

const MAX_TRIES = 90;

/** The ores of a mine site, scattered without overlap. One that finds no free place is left out. */
export function localPlacements(band: FieldBand, site = 0, random = Math.random): OrePlacement[] {
  const unit = unitOf(band);
  const kinds = mineSiteOpening(site).flatMap(({ kind, count }) => Array<string>(count).fill(kind));
  for (let last = kinds.length - 1; last > 0; last--) {
    const other = Math.floor(random() * (last + 1));
    [kinds[last], kinds[other]] = [kinds[other]!, kinds[last]!];
  }
  const placed: OrePlacement[] = [];
  kinds.forEach((kind, index) => {
    const def = oreDefOf(kind)!;
    const radius = Math.max(1, def.radius * unit);
    const depth = def.category === 'diamond' ? CHEST_ZONE_TOP * unit : 0;
    const centre = freeCentre(band, depth, radius, placed, random);
    const { weight, coin, silver } = def;
    if (centre) placed.push({ key: `local_${index}_${kind}`, def, ...centre, radius, weight, coin, silver });
  });
  return placed;
}

/** A place at least `depth` below the band's top. Where the ore can't fit at all, the band's middle. */
function freeCentre(
  band: FieldBand,
  depth: number,
  radius: number,
  placed: readonly OrePlacement[],
  random: () => number,
): Point | null {
  const [left, right] = [band.left + radius, band.right - radius];
  const [bottom, top] = [band.bottom + radius, band.top - depth - radius];
  if (right <= left || top <= bottom)
    return { x: (band.left + band.right) / 2, y: (band.top + band.bottom) / 2 };
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    const x = lerp(left, right, random());
    const y = lerp(bottom, top, random());
    if (placed.every((ore) => Math.hypot(ore.x - x, ore.y - y) >= ore.radius + radius)) return { x, y };
  }
  return null;
}

/** The server's ores on the board. Those without an id or a centre are left out. */
export function remotePlacements(ores: readonly MiningOre[], band: FieldBand): OrePlacement[] {
  return ores.flatMap(({ oreId, center, category, spec, kind, radius, icon, weight, coin, silver }) => {
    if (!oreId || !center || !Number.isFinite(center.x + center.y)) return [];
    const def = oreDefOf(oreKindFromWire(category, spec, kind === 'chest', radius))!;
    const { x, y, unit } = fieldToBoard(center.x, center.y, band);
    const size = Math.max(1, positiveOr(radius, def.radius) * unit);
    return [{ key: oreId, def, icon, x, y, radius: size, weight, coin, silver }];
  });
}
