/*
 * Adds experience to a garden and, when that lifts its level, pays coins and lists what the new
 * level opens. The level is worked out before and after the addition, and comparing the two
 * decides whether there is a rise to report.
 */
import type { Fields } from '#framework/core/helpers/record';
import { buildings } from './buildingCatalogue';
import { expAtLevel, flowerPicture, flowers, plots } from './catalogue';
import { type GardenState, levelOf } from './GardenState';
import { tellMainTask } from './tasks';

export function levelRecord(garden: GardenState) {
  const level = levelOf(garden);
  return {
    level,
    exp: garden.exp,
    current_level_exp: expAtLevel(level),
    next_level_exp: expAtLevel(level + 1),
  };
}

const COINS_PER_LEVEL = 20;

/** Adds experience. Gives the record of the rise when it reaches a new level. */
export function gainExp(garden: GardenState, exp: number): Fields | undefined {
  const before = levelOf(garden);
  garden.exp += exp;
  const { level: after, ...thresholds } = levelRecord(garden);
  if (after === before) return undefined;

  tellMainTask(garden, 'level');
  // Paid once, for the level reached, even when several are passed: a rise from 3 to 5 gives 100
  // coins and nothing extra for 4.
  const coins = COINS_PER_LEVEL * after;
  garden.coins += coins;
  // Takes in levels skipped on the way: from 3 to 5, things of levels 4 and 5 count, those of 3
  // don't.
  const isNew = (unlockLevel: number) => unlockLevel > before && unlockLevel <= after;
  return {
    new_level: after,
    ...thresholds,
    display_items: [
      { type: 'flower_coin', id: 0, name: '花朵币', count: coins },
      ...plots.flatMap((plot, i) =>
        isNew(plot.level) ? { type: 'land', id: i + 1, name: `土地${i + 1}`, count: 1 } : [],
      ),
      ...flowers
        .filter((flower) => isNew(flower.unlockLevel))
        .map(({ id, name }) => ({ type: 'seed', id, name, icon_url: flowerPicture(id), count: 1 })),
      ...buildings
        .filter((building) => isNew(building.unlockLevel))
        .map(({ category, level, name }) => ({ type: 'building', id: category, level, name, count: 1 })),
    ],
  };
}
