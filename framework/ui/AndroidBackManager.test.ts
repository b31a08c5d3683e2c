import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole, hostSays, installHost } from '#framework/bridge/hostFixture';
import { hostPage } from '#framework/bridge/hostPage';
import type { BridgeMessage } from '#framework/bridge/NativeWebBridge';
import { GFM } from '#framework/core/GFM';
import { AndroidBackManager } from './AndroidBackManager';

let sent: BridgeMessage[];
/** Whether each press of the key so far was used. */
const used = () => sent.map(({ data }) => (data as { handled: boolean }).handled);
const yes = vi.fn(() => true);
/**
 * Returning nothing means that the handler doesn't want the key, so it passes to the next one
 * below.
 */
const no = vi.fn(() => {});

/** A page with a history: entries above the first one belong to the game. */
function installHistory() {
  const page = Object.assign(new EventTarget(), { entries: 0 });
  const back = async () => {
    // A step back arrives later, at the entry that was below when it began.
    const below = page.entries - 1;
    // The target is fixed before the delay, so an entry pushed in between is lost too: from 1, a
    // step back and a push still end at 0.
    queueMicrotask(() => {
      page.entries = below;
      page.dispatchEvent(new Event('popstate'));
    });
  };
  vi.stubGlobal('history', { pushState: () => ++page.entries, back });
  // Bound to the page, so that listeners added globally hear the popstate events dispatched there.
  for (const name of ['addEventListener', 'removeEventListener'] as const)
    vi.stubGlobal(name, page[name].bind(page));
  return { page, back };
}

beforeEach(() => {
  captureConsole();
  sent = installHost();
  vi.clearAllMocks();
});
afterEach(() => {
  GFM.reset();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('the newest handler that wants the key gets it, and the host hears whether one did', () => {
  GFM.reset();
  AndroidBackManager.init();
  const press = () => hostSays('DaDuzaru_AndroidBack');
  press();
  for (const handler of [yes, no, yes]) AndroidBackManager.push(handler);
  press();
  // This takes away only the newer of the two. The last press then passes the handler that throws
  // and the one that declines, and ends at the older "yes", its second call.
  AndroidBackManager.remove(yes);
  AndroidBackManager.push(() => {
    throw new Error('broken');
  });
  press();
  expect([used(), yes.mock.calls.length, no.mock.calls.length]).toEqual([[false, true, true], 2, 1]);
});

test('a key that comes over the event bus is answered once, however often the stack was started', () => {
  GFM.reset();
  for (const _ of [1, 2]) AndroidBackManager.init();
  GFM.EventMgr.emit('DaDuzaru_AndroidBack');
  expect(used()).toEqual([false]);
});

test('the key is heard as JSON text too, and other messages go on', () => {
  GFM.reset();
  AndroidBackManager.init();
  hostPage.nativeWebBridge?.onNativeMsg('{"type":"DaDuzaru_AndroidBack"}');
  const heard = vi.fn();
  GFM.EventMgr.on('GC_Event', heard);
  hostSays('GC_Event', { event: 'x' });
  expect([used(), heard.mock.calls]).toEqual([[false], [[{ event: 'x' }, 'GC_Event']]]);
});

test("a back gesture of the browser closes what is open before it leaves the game's page", async () => {
  const { page, back } = installHistory();
  GFM.reset();
  AndroidBackManager.init();
  const close = () => {
    AndroidBackManager.remove(close);
    return true;
  };
  // Two handlers share a single history entry.
  for (const handler of [close, no]) AndroidBackManager.push(handler);
  expect(page.entries).toBe(1);
  // "no" declines and "close" accepts. One handler is still open afterwards, so an entry is there
  // again.
  await back();
  expect([used(), page.entries]).toEqual([[true], 1]);
  AndroidBackManager.remove(no);
  await Promise.resolve();
  // The game's own step back isn't a press of the key.
  expect([used(), page.entries]).toEqual([[true], 0]);
  // With nothing open, the step leaves the game's page and the host gets no further answer.
  await back();
  expect(used()).toEqual([true]);
});

test("a screen that opens just as the last one has closed doesn't take the page with it when it closes", async () => {
  const { page } = installHistory();
  GFM.reset();
  AndroidBackManager.init();
  AndroidBackManager.push(no);
  AndroidBackManager.remove(no);
  // A step back begun at the removal would arrive after this push and end at 0, but the new screen
  // must keep its entry.
  AndroidBackManager.push(yes);
  await Promise.resolve();
  expect(page.entries).toBe(1);
  AndroidBackManager.remove(yes);
  await Promise.resolve();
  expect([used(), page.entries]).toEqual([[], 0]);
});
