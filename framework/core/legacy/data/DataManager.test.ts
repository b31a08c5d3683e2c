/*
 * Covers the older models and their registry: how a stored record is read, changed and saved, how
 * the base model takes the query and feeds error reports, and how a game without legacyServices
 * does without them. Storage is emptied and GFM reset before each test, so no record is carried
 * over.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import { pageStorage } from '#framework/core/pageStorage';
import { ReportManager } from '#framework/core/reports/ReportManager';
import { IDataModel } from './IDataModel';

let written: () => string;
beforeEach(() => {
  written = captureConsole();
  pageStorage().clear();
  GFM.reset({ legacyServices, storagePrefix: 'game_', reportName: 'Game' });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

// "5" parses but isn't a record, so it is replaced without a warning; only the text that fails to
// parse warns.
test.each([
  [null, '{}', false],
  ['{"a":1}', '{"a":1}', false],
  ['5', '{}', false],
  ['{"a":', '{}', true],
])('the stored text %j becomes %j', (stored, kept, warns) => {
  if (stored) pageStorage().setItem('model_lang', stored);
  new IDataModel('lang');
  // The key lacks the "game_" prefix given to GFM.reset, because these models write to the page's
  // storage directly.
  expect([pageStorage().getItem('model_lang'), written().includes('读取异常 初始化')]).toEqual([kept, warns]);
});

test('a model tells of changes, and keeps them only when saved', () => {
  const model = new IDataModel();
  // The text "5" equals the number 5 under the loose comparison. Both zeros count as changes: the
  // first replaces 5, and the second finds a falsy value, which isn't compared.
  expect([5, 5, '5', 0, 0].map((value) => model.Set('n', value))).toEqual([true, false, false, true, true]);
  expect(new IDataModel().Get('n', 7)).toBe(7);
  model.Save();
  // A saved 0 comes back as 0, since the fallback is used just for null and undefined.
  expect(new IDataModel().Get('n', 7)).toBe(0);
});

test('a page that refuses storage still gets its model', () => {
  const refuse = () => {
    throw new Error('denied');
  };
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse });
  expect(new IDataModel().Get('n')).toBeNull();
});

test("the base model takes the page's query, names reports, and is cleared", async () => {
  vi.stubGlobal('location', { search: '?gameId=7&appId=' });
  // Before setup the registry holds no model, so clearing must simply do nothing.
  GFM.DataMgr.clear();
  await GFM.setup();
  const { base } = GFM.DataMgr;
  expect(base).toMatchObject({ gameId: '7', appId: '100020' });
  const post = vi.spyOn(GFM.HttpUtil, 'post').mockResolvedValue({ ret_code: 0 });
  new ReportManager().reportError('oops');
  expect(post.mock.calls[0]?.[1]).toMatchObject({
    app_id: '100020',
    error_info: '{"user_id":"123456789","error_info":"oops"}',
  });
  Object.assign(base ?? {}, { uid: 'u' });
  GFM.DataMgr.clear();
  expect(base).toMatchObject({ gameId: '', appId: '', userId: '', uid: 'u' });
});

test('a room game is set up without the older managers', async () => {
  GFM.reset();
  await GFM.setup();
  expect(pageStorage().length).toBe(0);
  expect(() => GFM.DataMgr).toThrow('legacyServices');
});
