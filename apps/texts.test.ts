/*
 * Checks that four games have their texts in both Chinese and English, with the same placeholders.
 * `faultsOf` joins the keys of a text table with those that the code asks for and gives one
 * message per fault, so an empty list means a pass. It runs first on a small invented table, then
 * on each profile with the sources of that game's folder.
 */
import { expect, test } from 'vitest';
import { profile as fishing } from '#apps/fishing/profile';
import { profile as garden } from '#apps/garden/profile';
import { profile as mining } from '#apps/mining/profile';
import { profile as restaurant } from '#apps/restaurant/profile';
import type { Texts } from '#framework/ui/I18nManager';

const sources = import.meta.glob<string>(['/games/**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
});

/**
 * Sorted and without repeats, so word order may differ: '{name}的{count}朵花' gives '{count},{name}'.
 * Without a match the set is empty and so is the result.
 */
const gapsIn = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort().join();

/** What is wrong with a game's texts. Of the keys that its code asks for, it sees those that are spelled out. */
function faultsOf(texts: Record<string, Partial<Texts[string]>>, code: string): string[] {
  // The word boundary keeps out calls such as `split('x')`, whose name merely ends in t.
  const asked = [...code.matchAll(/\bt\(\s*'(\w+)'/g)].map(([, key]) => key as string);
  return [...new Set([...Object.keys(texts), ...asked])].flatMap((key) => {
    const { zh, en } = texts[key] ?? {};
    if (zh && en) return gapsIn(zh) === gapsIn(en) ? [] : [`${key} has other gaps in zh than in en`];
    // A key that neither language has gives two messages, as `typo` does below.
    return [!zh && `zh lacks ${key}`, !en && `en lacks ${key}`].filter((fault) => fault !== false);
  });
}

test('the check finds what a language lacks', () => {
  const texts = {
    fine: { zh: '{name}的{count}朵花', en: '{count} flowers of {name}' },
    chinese: { zh: '你好' },
    english: { zh: '', en: 'Hello' },
    gaps: { zh: '第{0}天', en: 'Day {day}' },
  };
  expect(faultsOf(texts, "i18nManager.t('fine'); i18nManager.t('typo', { 0: 1 }); split('x')")).toEqual([
    'en lacks chinese',
    'zh lacks english',
    'gaps has other gaps in zh than in en',
    'zh lacks typo',
    'en lacks typo',
  ]);
});

test.each([garden, restaurant, mining, fishing])(
  'the $name has all its texts in both languages',
  (profile) => {
    // The slash after the name keeps out a folder whose name only begins with it.
    const own = Object.entries(sources).filter(([file]) => file.startsWith(`/games/${profile.name}/`));
    expect(faultsOf(profile.texts ?? {}, own.map(([, source]) => source).join('\n'))).toEqual([]);
  },
);
