/*
 * Checks the exact event names and JSON texts that `NativeManager` dispatches, and how it behaves
 * with and without a native runtime. An event emitter plays the host, so the tests can see which
 * listeners are registered.
 */
import { EventEmitter } from 'node:events';
import { expect, test, vi } from 'vitest';
import { nativeTransport } from '#framework/bridge/HostTransport';
import { GFM } from '#framework/core/GFM';
import { legacyServices } from '#framework/core/legacy/legacyServices';
import type { NativeManager } from './NativeManager';

function startNative() {
  const host = new EventEmitter();
  const dispatchToNative = vi.fn();
  const transport = nativeTransport({
    isAndroid: false,
    dispatchToNative,
    addListener: (event, listener) => host.on(event, listener),
    // Without an event name, all listeners go; `clearEvent` relies on this.
    removeListeners: (event) => (event ? host.removeAllListeners(event) : host.removeAllListeners()),
  });
  GFM.reset({ transport, legacyServices });
  return { host, dispatchToNative };
}

// The texts are compared as strings, so the order of keys counts too. "start" has no "data"
// because JSON leaves out undefined values.
test.each<[string, string, (native: NativeManager) => void]>([
  ['navigate', 'no JSON', (native) => native.callNative('navigate', 'no JSON')],
  ['pageLayout', '{"type":"gaming"}', (native) => native.useGamingLayout()],
  ['doStatistics', '{"event":"mutual_click_template","params":[1]}', (native) => native.doStatistics([1])],
  ['gameStage', '{"stage":"start"}', (native) => native.onGameStart()],
  ['gameStage', '{"stage":"playerJoinError","data":"full"}', (native) => native.onPlayerEnterError('full')],
  ['gameStage', '{"stage":"end","data":{"winTeamID":2}}', (native) => native.onGameEnd(2)],
])('dispatches %s with %s', (event, text, send) => {
  const { dispatchToNative } = startNative();
  send(GFM.NativeMgr);
  expect(dispatchToNative.mock.calls).toEqual([[event, text]]);
});

test("clearing removes all native listeners, the bridge's too", () => {
  const { host } = startNative();
  GFM.NativeWebBridge.initNativeBridge();
  GFM.NativeMgr.addNativeEvent('onGameInfo', () => {});
  // The bridge's own listener sits on the same host, which is why clearing affects it as well.
  expect(host.eventNames()).toEqual(['NativeToVantor', 'onGameInfo']);
  GFM.clearAll();
  expect(host.eventNames()).toEqual([]);
});

test('in a page, sending fails and clearing does not', () => {
  GFM.reset({ legacyServices });
  expect(() => GFM.NativeMgr.onGameStart()).toThrow('no native event dispatch');
  // `clearEvent` skips a missing runtime where `onGameStart` throws, so clearing all services also
  // works in a page.
  GFM.NativeMgr.clearEvent();
});
