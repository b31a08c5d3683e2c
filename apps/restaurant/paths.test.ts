import { expect, test } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { COOK_MEAT_KINDS, CookBenchAssetPaths, type CookKind } from '#games/restaurant/bench/CookBenchAssets';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import { FLY_MONEY_SPINE_PATH } from '#games/restaurant/shell/money/FlyMoneyFxView';
import { skipWelcome } from './inTheKitchen';
import { profile } from './profile';

const playing = playEachTest(profile, { before: skipWelcome });

const KINDS: CookKind[] = ['fry', 'pan', 'boil', 'steam', 'roast'];

/** What follows the paths that are only prefixes. */
const ENDINGS: Record<string, unknown[]> = {
  [RestaurantUiPaths.cookPersonal.bugVictimResult]: [0, 1, 2, 3],
  [RestaurantUiPaths.chat.wealthLv]: [1, 2, 3, 4, 5, 6, 7],
  [RestaurantUiPaths.hub.historyBadge]: ['burst', 'dark', 'premium'],
};

test('every path of the tables leads to a prefab, a picture or a skeleton', () => {
  const { meat, pot, dish, cookLoop, ...bench } = CookBenchAssetPaths;
  const isSkeleton = (path: string) => path.includes('/spine/');
  const wanted = {
    prefabs: Object.values(RestaurantPrefabPaths),
    pictures: [
      ...Object.values(RestaurantUiPaths)
        .flatMap((area): string[] => Object.values(area))
        .flatMap((path) => ENDINGS[path]?.map((ending) => path + ending) ?? path),
      ...Object.values(bench).filter((path) => !isSkeleton(path)),
      ...KINDS.map(pot),
      ...COOK_MEAT_KINDS.flatMap((cut) => [meat(cut), ...KINDS.map((kind) => dish(cut, kind))]),
    ],
    skeletons: [FLY_MONEY_SPINE_PATH, ...Object.values(bench).filter(isSkeleton), ...KINDS.map(cookLoop)],
  };
  const known = playing.game.assets.paths();
  for (const kind of ['prefabs', 'pictures', 'skeletons'] as const)
    expect(
      wanted[kind].filter((path) => !known[kind].includes(path)),
      kind,
    ).toEqual([]);
});
