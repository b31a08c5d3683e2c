import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { program } from '#framework/core/program';

beforeEach(() => {
  captureConsole();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('tells the host each state once', async () => {
  const sent = installHost();
  GFM.reset();
  for (const error of ['first', 'second']) GFM.setGameState('PL_Loaderror', { error });
  GFM.setGameState('PL_Loaded');
  GFM.setGameState('PL_Prepare');
  expect(sent).toEqual([
    { type: 'PL_Loaderror', data: { error: 'first' } },
    { type: 'PL_Loaded', data: null },
    { type: 'PL_Prepare', data: null },
  ]);
  GFM.reset();
  expect(GFM.gameState).toBe('PL_None');
});

test('has one of each manager until it is reset', () => {
  GFM.reset();
  const { EventMgr, HttpUtil } = GFM;
  HttpUtil.addHeader('Authorization', 'a');
  expect(GFM.EventMgr).toBe(EventMgr);
  GFM.reset();
  expect(GFM.EventMgr).not.toBe(EventMgr);
  expect(GFM.HttpUtil.headers).toEqual({});
});

test('a room game that clears all hears its host no more', () => {
  const stopListening = vi.fn();
  GFM.reset({ transport: { alwaysHosted: true, send: () => true, listen: () => stopListening } });
  GFM.NativeWebBridge.initNativeBridge();
  GFM.clearAll();
  expect(stopListening).toHaveBeenCalledOnce();
});

test.each([
  [undefined, true, true],
  [undefined, false, false],
  [{ isTest: false }, true, false],
  [{ isTest: true }, false, true],
  [{}, true, true],
])('with the native config %j and the flag %j, test mode is %j', (config, WEB_USE_TEST, expected) => {
  vi.stubGlobal('__nativeConfig__', config);
  GFM.reset({ WEB_USE_TEST });
  expect(GFM.TEST).toBe(expected);
});

test('the logger prints debug lines on demand, and reports errors without credentials', () => {
  const written = captureConsole();
  const reportError = vi.fn();
  GFM.reset({ createReporter: () => ({ reportName: 'x', reportError }) });
  GFM.LogMgr.log('quiet');
  expect(written()).toBe('');
  program.DEBUG = true;
  GFM.LogMgr.log('loud');
  expect(written()).toContain('【GFM log】==> ');
  class Kitchen {
    cook() {
      GFM.LogMgr.error('burnt', 42, { token: 'S3CR3T' });
    }
  }
  new Kitchen().cook();
  expect(written()).toContain('【GFM error】==>   stack: Kitchen.ts -> cook:  ==>  burnt 42');
  expect(reportError).toHaveBeenCalledWith(
    expect.stringMatching(/^【GFM error】==> stack: Kitchen.*,burnt,42,/),
  );
  expect(written() + JSON.stringify(reportError.mock.calls)).not.toContain('S3CR3T');
  reportError.mockImplementation(() => {
    throw new Error('offline');
  });
  GFM.LogMgr.error('again');
});

test('the logger forwards a line to the host, but none that this causes', () => {
  const sent = installHost(() => GFM.LogMgr._sendToNative('log', ['inner']));
  GFM.reset();
  GFM.LogMgr._sendToNative('log', ['no bridge yet']);
  expect(GFM.NativeWebBridge).toBeDefined();
  GFM.LogMgr._sendToNative('warn', ['a', { b: 1 }, undefined]);
  expect(sent).toEqual([{ type: 'PL_VantorLog', data: { level: 'warn', msg: 'a {"b":1} undefined' } }]);
});

test('writes the time of day', () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 2, 9, 5, 3, 7) });
  expect(GFM.LogMgr.getDateString()).toBe('[09:05:03:007]');
  vi.useRealTimers();
});
