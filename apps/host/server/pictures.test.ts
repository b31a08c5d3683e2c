/*
 * Collects the picture addresses that the catalogues and helper functions hand out, then looks
 * each one up in the art of the game it belongs to. An address without a drawing lands in a list
 * that has to stay empty, so a failure shows all the missing ones at once. A new catalogue is
 * covered only when its pictures are added to `named`.
 */
import { expect, test } from 'vitest';
import { cardPicture, titles } from '#apps/host/titles';
import { collectArt } from '#art/build/collectArt';
import { MINING_CHALLENGE_TIERS } from '#games/mining/match/MiningChallengePolicy';
import { ORE_DEFS } from '#games/mining/match/MiningOreConfig';
import { fishes, gauge, rods, themes } from './fishing/catalogue';
import { flowers, wares } from './garden/catalogue';
import { taskPictures } from './garden/tasks';
import { avatarFrame, banners, minePicture, oreIcon, TICKET_PICTURE } from './mining/catalogue';
import { people } from './people';
import * as menu from './restaurant/catalogue';
import { album, gifts } from './room/chatThings';

test('every picture that the server names is drawn', () => {
  // The fishing and mining catalogues are turned into JSON so that addresses can be picked out at
  // whatever depth they sit.
  const named = [
    ...Object.keys(titles).map(cardPicture),
    ...people.map((person) => person.avatar),
    ...gifts.map((gift) => gift.icon_url),
    ...album.map((photo) => photo.url),
    ...(JSON.stringify([fishes, gauge, rods, themes, avatarFrame, banners, TICKET_PICTURE]).match(
      /\/pictures\/[^"]+/g,
    ) ?? []),
    ...ORE_DEFS.map(({ kind }) => oreIcon(kind)),
    ...MINING_CHALLENGE_TIERS.map(({ mineId }) => minePicture(mineId)),
    ...[...menu.fishes, ...menu.wares].map((item) => item.icon),
    ...menu.tableFishes
      .flatMap((fish) => menu.COOK_TYPES.map((type) => menu.dishOf(fish, type)))
      .flatMap((dish) => [dish.icon, dish.meat_raw_icon, dish.meat_cooked_icon]),
    ...flowers.flatMap((flower) => [flower.picture, flower.bagPicture]),
    ...Object.values(taskPictures),
    ...wares.map((ware) => `/pictures/garden/daduzaru/warehouse/${ware.bagPicture}`),
  ];
  const missing = named.filter((address) => {
    // "/pictures/garden/daduzaru/warehouse/x.png" gives the game "garden" and the path
    // "daduzaru/warehouse/x". Nothing may follow ".png".
    const [, game = '', path = ''] = /^\/pictures\/(\w+)\/(.+)\.png$/.exec(address) ?? [];
    return !collectArt(game).pictures[path];
  });
  expect(missing).toEqual([]);
});
