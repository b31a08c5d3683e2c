import type { PictureRecipe } from '#art/recipes';
import { minePicture, sites } from '#games/mining/board/mine.art';
import { oreIcon, ores } from '#games/mining/ui/ores.art';

/** What a real server would keep: an icon for each kind of ore, and a backdrop for each mine by its id. */
export const pictures: Record<string, PictureRecipe> = Object.fromEntries([
  ...Object.keys(ores).map((kind) => [`mining/ore_${kind}`, oreIcon(kind)]),
  ...sites.map((site, i) => [`mining/site_${i + 1}`, minePicture(site, { resolution: 1 })]),
]);
