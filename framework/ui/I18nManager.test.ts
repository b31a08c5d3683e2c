import { afterEach, expect, test } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { startProgram } from '#framework/core/program';
import { I18nManager } from './I18nManager';

const texts = {
  day: { zh: '第{0}天', en: 'Day {0}' },
  again: { zh: '{name}，{name}！', en: '{name}, {name}!' },
};

let game: TestGame;
afterEach(() => game.dispose());

/** Texts in a language, with these files among the game's resources. */
async function speak(language: string, files: Record<string, string> = {}) {
  startProgram();
  game = new TestGame({
    assets: {
      manifest: {
        ...{ sheets: [], pictures: {}, skeletons: {}, sounds: {} },
        data: Object.fromEntries(Object.keys(files).map((path) => [path, path])),
      },
      loader: { image: () => Promise.reject(), text: async (path) => files[path] ?? '' },
    },
  });
  const i18n = new I18nManager(texts);
  await i18n.loadLanguage(language);
  return i18n;
}

test.each([
  ['zh', {}, 'zh', '第5天'],
  ['en', {}, 'en', 'Day 5'],
  ['ar', {}, 'zh', '第5天'],
  ['ar', { 'i18n/ar': '{"day":"اليوم {0}"}' }, 'ar', 'اليوم 5'],
  ['zh', { 'i18n/zh': '{"day":"{0}日"}' }, 'zh', '5日'],
  ['en', { 'i18n/en': '{broken' }, 'en', 'Day 5'],
])('in %s with the files %j it speaks %s', async (language, files, spoken, day) => {
  captureConsole();
  const i18n = await speak(language, files);
  expect([i18n.currentLang, i18n.t('day', { 0: 5 })]).toEqual([spoken, day]);
});

test('fills every gap as it is told, and shows the key of a text that is missing', async () => {
  const i18n = await speak('zh');
  expect(i18n.t('again', { name: '$&' })).toBe('$&，$&！');
  expect([i18n.t('day'), i18n.t('gone', { 0: 1 })]).toEqual(['第{0}天', 'gone']);
  i18n.getAllTexts().clear();
  expect([i18n.hasKey('day'), i18n.hasKey('toString'), i18n.t('toString')]).toEqual([
    true,
    false,
    'toString',
  ]);
});
