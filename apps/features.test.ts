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
    test('texts say the same in both languages', () => {
      const gaps = (text: string) => text.match(/\{\w+\}/g)?.sort() ?? [];
      for (const [key, { zh, en }] of Object.entries(profile.texts ?? {})) {
        expect([key, Boolean(zh), Boolean(en)]).toEqual([key, true, true]);
        expect([key, gaps(en)]).toEqual([key, gaps(zh)]);
      }
    });

    test('screens are found by their names', () => {
      const names = Object.entries(sources)
        .filter(([file]) => file.startsWith(`/games/${game}/`))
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
