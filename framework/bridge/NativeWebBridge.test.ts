import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { type NativeRuntime, nativeTransport } from '#framework/bridge/HostTransport';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { hostPage } from '#framework/bridge/hostPage';
import { hostPresent } from '#framework/bridge/hostPresent';
import { GFM } from '#framework/core/GFM';

let written: () => string;

beforeEach(() => {
  written = captureConsole();
  GFM.reset();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** What the game's listeners of an event receive. */
function listen(event: string): unknown[] {
  const heard: unknown[] = [];
  GFM.EventMgr.on(event, (data: unknown) => heard.push(data));
  return heard;
}

describe('to the host', () => {
  test('prefers the handler of the browser view to an object in the page', () => {
    const inPage = installHost();
    const inView: string[] = [];
    GFM.NativeWebBridge.sendGameEvent('PL_Navigate', { jump_route: '/a' }, 'id_1');
    vi.stubGlobal('webkit', {
      messageHandlers: { GameEvent: { postMessage: (t: string) => inView.push(t) } },
    });
    GFM.NativeWebBridge.sendGameEvent('PL_GetUserInfo', {});
    GFM.NativeWebBridge.sendGameState('PL_Loading');
    expect(inView).toEqual(['{"type":"PL_GetUserInfo","data":{}}']);
    expect(inPage).toEqual([
      { type: 'PL_Navigate', data: { jump_route: '/a' }, requestId: 'id_1' },
      { type: 'PL_Loading', data: null },
    ]);
  });

  test('survives a missing host and what cannot be sent', () => {
    GFM.NativeWebBridge.sendGameEvent('PL_ExitGame');
    expect(written()).toContain('未找到原生接口 GameEvent，请检查是否正确配置了原生接口');
    const loop: Record<string, unknown> = {};
    loop.self = loop;
    GFM.NativeWebBridge.sendGameEvent('PL_ExitGame', loop);
    expect(written()).toContain('sendMsgToNative error:');
  });
});

describe('from the host', () => {
  beforeEach(() => GFM.NativeWebBridge);

  test.each([
    ['{"tier":"low"}', { tier: 'low' }],
    ['low', 'low'],
    [[1], [1]],
  ])('hands over %j as %j', (data, payload) => {
    const heard = listen('GC_GetDevicePerfBack');
    hostSays('GC_GetDevicePerfBack', data);
    expect(heard).toEqual([payload]);
  });

  test.each([
    ['type', [null], 'onNativeMsg error: type is empty'],
    ['data', [], 'onNativeMsg error:  【data is undefined】'],
  ] as const)(
    'drops a message without its %s where a game needs it',
    (hostMessageNeeds, received, complaint) => {
      GFM.reset({ hostMessageNeeds });
      const heard = listen('GC_RefreshInfo');
      GFM.NativeWebBridge.onNativeMsg({ type: 'GC_RefreshInfo' });
      GFM.NativeWebBridge.onNativeMsg('{"type":"GC_RefreshInfo","data":{"token":"S3CR3T"}}');
      expect(heard).toEqual(received);
      expect(written()).toContain(complaint);
      expect(written()).not.toContain('S3CR3T');
    },
  );

  test('stays usable after a listener failed', () => {
    const heard = listen('GC_Event');
    GFM.EventMgr.on('GC_Event', () => {
      throw new Error('boom');
    });
    hostSays('GC_Event', { event: 'a' });
    hostSays('GC_Event', { event: 'b' });
    expect(heard).toHaveLength(2);
    expect(written()).toContain('boom');
  });

  test('hands over what is nested too deeply for the log', () => {
    const heard = listen('GC_Event');
    const deep = `${'['.repeat(20_000)}${']'.repeat(20_000)}`;
    hostSays('GC_Event', deep);
    expect(heard).toHaveLength(1);
    expect(written()).toContain('too deep');
  });

  test('logs no token, no flood and of chats only a summary', () => {
    const heard = listen('WebSocketMessageTrans');
    hostSays('DaDuzaru_AuthRefreshBack', 'S3CR3T');
    expect(written()).toContain('DaDuzaru_AuthRefreshBack ***');
    const before = written();
    hostSays('WebSocketMessageTrans', { msg_type: 'QZ_MINING_REALTIME' });
    hostSays('GC_ShowRTCEffect', { list: [] });
    expect(written()).toBe(before);
    hostSays('WebSocketMessageTrans', {
      msgType: 'CHAT_MESSAGES',
      room: { id: 5 },
      msgs: ['hello'],
      image: 'abcd',
    });
    expect(written()).toMatch(/roomId: 5.*count: 1.*imageBytes: 4/s);
    expect(written()).not.toMatch(/S3CR3T|hello|abcd/);
    expect(heard).toHaveLength(2);
  });

  test.each([
    ['a user id under its other name', { type: 'GC_GetUserInfoBack', data: '{"id":"S3CR3T"}' }],
    ['a bare token in a message that came as text', '{"type":"DaDuzaru_AuthRefreshBack","data":"S3CR3T"}'],
    ['a bare token in a message that was cut off', '{"type":"DaDuzaru_AuthRefreshBack","data":"S3CR3T'],
    ['a bare token whose listener fails', { type: 'DaDuzaru_AuthRefreshBack', data: 'S3CR3T' }],
  ])('neither logs nor reports %s', (_, message) => {
    const reportError = vi.fn();
    GFM.reset({ createReporter: () => ({ reportName: 'x', reportError }) });
    for (const type of ['GC_GetUserInfoBack', 'DaDuzaru_AuthRefreshBack'])
      GFM.EventMgr.on(type, () => {
        throw new Error('boom');
      });
    GFM.NativeWebBridge.onNativeMsg(message);
    expect(reportError).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('Back'));
    expect(written() + reportError.mock.calls).not.toContain('S3CR3T');
  });

  test('reaches the program that runs now, and only through the page', () => {
    const old = listen('GC_Event');
    GFM.reset();
    expect(hostPage.nativeWebBridge).toBeUndefined();
    const heard = listen('GC_Event');
    expect(GFM.NativeWebBridge).toBe(hostPage.nativeWebBridge);
    hostSays('GC_Event', { event: 'a' });
    expect([old, heard]).toEqual([[], [{ event: 'a' }]]);
  });
});

test('a native runtime is another road for the same messages', () => {
  let deliver: ((text: string) => void) | undefined;
  const runtime = {
    isAndroid: true,
    dispatchToNative: vi.fn(),
    addListener: vi.fn((_event: string, listener: (text: string) => void) => {
      deliver = listener;
    }),
    removeListeners: vi.fn(),
  } satisfies NativeRuntime;
  GFM.reset({ transport: nativeTransport(runtime) });
  const heard = listen('GC_Event');
  GFM.NativeWebBridge.sendGameEvent('PL_GetUserInfo', {});
  expect(runtime.dispatchToNative).toHaveBeenCalledWith('GameEvent', '{"type":"PL_GetUserInfo","data":{}}');
  expect(runtime.addListener).toHaveBeenCalledExactlyOnceWith('NativeToVantor', expect.any(Function));
  deliver?.('{"type":"GC_Event","data":"{\\"event\\":\\"a\\"}"}');
  deliver?.('{"type":"GC_Event","data":{"token":"S3CR3T');
  expect(heard).toEqual([{ event: 'a' }]);
  expect(written()).not.toContain('S3CR3T');
  expect(hostPresent()).toBe(true);
  GFM.reset();
  expect(runtime.removeListeners).toHaveBeenCalledWith('NativeToVantor');
});

test.each([
  ['nothing', {}, [false, false, false, false]],
  ['an object', { GameEvent: {} }, [true, false, true, false]],
  ['an object that takes messages', { GameEvent: { postMessage() {} } }, [true, true, true, true]],
  ['a handler', { webkit: { messageHandlers: { GameEvent: {} } } }, [true, true, false, false]],
])('finds the host behind %s', (_, page, found) => {
  for (const [name, value] of Object.entries(page)) vi.stubGlobal(name, value);
  const tests = ['anywhere', 'usable', 'inPage', 'inPageAndUsable'] as const;
  expect(tests.map((name) => hostPresent(name))).toEqual(found);
});
