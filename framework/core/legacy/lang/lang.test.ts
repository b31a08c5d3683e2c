/*
 * Runs the language components in a test game whose manifest and loader hold a few small English
 * and Arabic assets. Each test adds nodes, switches the language with `speak` and checks what the
 * nodes then show. Services, storage and console are set up afresh before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestGame } from '#engine/testing/TestGame';
import { build, component, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import { Sprite } from '#engine/view/Sprite';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import { pageStorage } from '#framework/core/pageStorage';
import { LangLabel } from './LangLabel';
import { LangRichText } from './LangRichText';
import { LangSprite } from './LangSprite';

/**
 * Gives the placeholder for the first parameter. Written directly into the template literals
 * below, it would be evaluated as an expression.
 */
const P1 = ['$', '{p1}'].join('');
/**
 * Thirty characters: 20 letters, a space, 9 letters.
 */
const THIRTY = `${'ب'.repeat(20)} ${'ب'.repeat(9)}`;
const TEXTS: Record<string, object> = {
  en: { hello: `Hello ${P1}, ${P1}!`, bold: '<b>Bold</b>', long: 'long' },
  ar: { hello: `مرحبا ${P1}`, bold: '<b>عريض</b>', long: `${THIRTY} ${THIRTY.slice(1)} ب` },
};

let game: TestGame;
let written: () => string;
beforeEach(() => {
  written = captureConsole();
  // A language saved by an earlier test would otherwise be picked up by `GFM.setup`.
  pageStorage().clear();
  GFM.reset({ legacyServices });
  const manifest = {
    sheets: [{ file: 'sheet', width: 8, height: 8 }],
    pictures: { 'lang/en/flag': { width: 8, height: 8, sheet: 0, x: 0, y: 0, w: 8, h: 8 } },
    skeletons: {},
    sounds: {},
    data: { 'lang/en/i18n': 'en', 'lang/ar/i18n': 'ar', 'lang/en/font/font_en': 'font' },
  };
  const loader = {
    image: async () => ({ width: 8, height: 8, image: 'sheet' }),
    bytes: async () => new ArrayBuffer(1),
    async text(file: string) {
      // English comes slowly.
      if (file === 'en') await new Promise((resolve) => setTimeout(resolve, 500));
      return JSON.stringify(TEXTS[file] ?? '');
    },
  };
  game = new TestGame({ assets: { manifest, loader } });
});
afterEach(() => {
  game.dispose();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const add = (spec: Omit<NodeSpec, 'name'>) => game.root.addChild(build({ name: 'Text', ...spec }));
/**
 * Starts all changes at once, without waiting in between, so that several codes compete. One
 * second of play outlasts the half second that English takes.
 */
async function speak(...codes: string[]): Promise<boolean[]> {
  const changes = Promise.all(codes.map((code) => GFM.LangMgr.setLanguage(code)));
  await game.play(1);
  return changes;
}

test('label, rich text and picture follow the language; what a language lacks stays', async () => {
  const label = add({ with: [component(LangLabel, { tid: 'hello,Ann' })] }).ensure(Label);
  const rich = add({ with: [component(LangRichText, { tid: 'bold' })] }).ensure(RichText);
  const sprite = add({ with: [component(LangSprite, { spriteUrl: 'lang/{lang}/flag' })] }).ensure(Sprite);
  const shown = () => [label.text, rich.text, sprite.frame?.name];
  // With no texts loaded yet, `getLangStr` returns the spec, so the raw keys show.
  expect(shown()).toEqual(['hello,Ann', 'bold', undefined]);
  await speak('en');
  expect(shown()).toEqual(['Hello Ann, Ann!', 'Bold', 'lang/en/flag']);
  await speak('ar');
  // There is no Arabic flag in the manifest, so the English one stays.
  expect(shown()).toEqual(['مرحبا Ann', 'عريض', 'lang/en/flag']);
  expect(label.block.pieces[0]?.rightToLeft).toBe(true);
  await speak('tr');
  // Turkish has no texts: the language changes, but the Arabic texts are kept and written again.
  expect(label.text).toBe('مرحبا Ann');
  expect(written()).toContain('load language file resources:lang/tr/i18n failed');
  expect(written()).toContain('LangSprite: 无法加载图片资源 lang/ar/flag');
});

test('Arabic in a growing label is broken at the first space after the limit', async () => {
  const look = { overflow: 'grow', fontSize: 10, lineHeight: 20 } as const;
  const node = add({ size: [120, 0], label: look, with: [component(LangLabel, { tid: 'long' })] });
  await speak('ar');
  const { text, overflow } = node.ensure(Label);
  // The limit is 120 / (0.4 * 10) = 30 characters, and the first space from there on is at index
  // 30. The rest begins with that space, so its search starts at 31, past its last space at 30,
  // and it stays whole.
  expect([text, overflow, node.width]).toEqual([`${THIRTY}\n ${THIRTY.slice(1)} ب`, 'shrink', 120]);
  // Two lines plus the margin of 0.26, times the line height.
  expect(node.height).toBeCloseTo(2.26 * 20);
});

test("a label with a font of its own takes the language's, or none", async () => {
  class FontFace {
    load = async () => this;
  }
  vi.stubGlobal('FontFace', FontFace);
  vi.stubGlobal('document', { fonts: new Set() });
  await speak('en');
  const localized = component(LangLabel, { bmfontUrl: 'lang/{lang}/font/font_{lang}.ttf' });
  // Only the first label has a font of its own; the second must stay without one although it has
  // the same pattern.
  const labels = ['Own', ''].map((font) => add({ label: { font }, with: [localized] }).ensure(Label));
  await game.play(1);
  expect(labels.map(({ font }) => font)).toEqual(['lang_en_font_font_en', '']);
  await speak('ar');
  // The manifest has no Arabic font, so the load gives null and the label's font is emptied.
  expect(labels[0]?.font).toBe('');
});

// In order: "$&", special in a replacement string, is inserted literally, and given parameters win
// over "Ann"; a placeholder without a parameter stays; "constructor", inherited by any plain
// object, isn't taken for a text.
test.each([
  ['hello,Ann', ['$&'], 'Hello $&, $&!'],
  ['hello', undefined, `Hello ${P1}, ${P1}!`],
  ['constructor,1', undefined, 'constructor,1'],
])('the text of %s with %j', async (spec, params, text) => {
  await speak('en');
  expect(GFM.LangMgr.getLangStr(spec, params)).toBe(text);
});

test('the last valid choice holds, however late an earlier one loads, and is there at the next start', async () => {
  // English finishes loading after Arabic, but is no longer the latest load and is discarded. "xx"
  // is refused without touching the choice.
  expect(await speak('en', 'ar', 'xx')).toEqual([true, true, false]);
  expect(GFM.LangMgr.getLangStr('bold')).toBe('<b>عريض</b>');
  GFM.reset({ legacyServices });
  // After the reset, `setup` reads the language back from storage.
  await GFM.setup();
  expect(GFM.LangMgr.curLang).toBe('ar');
});
