/*
 * Checks that the profile of each game lists the screens that the game's sources declare. The
 * sources are read as plain text and searched for class declarations, so a forgotten screen is
 * noticed without its module being run. A profile may list more than the search finds.
 */
import { describe, expect, test } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';

const sources = import.meta.glob<string>(['/games/**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
});

describe.each(Object.entries({ garden, restaurant, mining, fishing }))(
  'what the %s is put together from',
  (game, profile) => {
    test('screens are found by their names', () => {
      // Finds exported classes whose parent's name ends in Popup or UI, so "export class Shop
      // extends BasePopup" gives "Shop".
      const names = Object.entries(sources)
        // A ".lazy" one is fetched on demand and opened by its class.
        .filter(([file]) => file.startsWith(`/games/${game}/`) && !file.endsWith('.lazy.ts'))
        .flatMap(([, source]) => [
          ...source.matchAll(/^export class (\w+) extends (?:Base)?\w*(?:Popup|UI)\b/gm),
        ])
        .map(([, name]) => name)
        // What several screens share is none itself.
        .filter((name) => !name?.endsWith('Base'));
      expect(Object.keys(profile.screens ?? {})).toEqual(expect.arrayContaining(names));
    });
  },
);
