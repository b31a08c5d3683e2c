/*
 * Tests the status overlay and the tracker through `GFM` and a host fixture that records what is
 * sent. Playing the game drives the timers, so a second or half a minute passes by a call to
 * `play`.
 */
import { expect, test, vi } from 'vitest';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { program } from '#framework/core/program';
import { resourcesEachTest } from '#framework/core/resources/resourceFixture';
import { Tracker, TrackPriority } from './Tracker';

const resources = resourcesEachTest();

test('developers get one status overlay, which follows each second', async () => {
  const scene = build({ name: 'Scene' });
  resources.game.showScene(scene);
  GFM.PreformanceMgr.showStatusUI();
  expect(scene.children).toEqual([]);
  program.DEBUG = true;
  GFM.PreformanceMgr.showStatusUI();
  // The second call must add nothing: the list of texts below has a single entry.
  GFM.PreformanceMgr.showStatusUI();
  const texts = () => scene.children.map((node) => node.ensure(Label).text);
  await resources.game.play(0.1);
  expect(texts()).toEqual([
    expect.stringMatching(/^Wss未连接\n用户ID: 未登录\n游戏对局: 未设置\n\nFPS: 0\n/),
  ]);
  await GFM.DataMgr.setup();
  // The id appears only with the next write, hence a full second of play.
  await resources.game.play(1);
  expect(texts()[0]).toContain('用户ID: 123456789');
});

test('events are dropped before the start; later, those not urgent wait for the fiftieth or half a minute', async () => {
  const sent = installHost();
  const trackLow = (count: number) => {
    for (let i = 0; i < count; i++) Tracker.track('step', { i }, TrackPriority.Low);
    return sent.length;
  };
  expect(trackLow(50)).toBe(0);
  Tracker.init();
  // The fifty events dropped before `init` don't count. 49 wait, the next one fills the buffer and
  // sends all 50, and the last two stay behind.
  expect([trackLow(49), trackLow(1), trackLow(2)]).toEqual([0, 50, 50]);
  await resources.game.play(30.1);
  // `i` starts again at 0 with each `trackLow`, so the two events sent by the timer carry 0 and 1.
  expect(sent.slice(50)).toMatchObject([0, 1].map((i) => ({ data: { value: { i, priority: 'low' } } })));
});

test.each([
  ['(iPhone; CPU iPhone OS 16_4_1 like Mac OS X)', 'ios', 'iOS 16.4'],
  ['(iPad; CPU OS 16_4)', 'ios', 'Unknown'],
  ['(Linux; Android 8.1.0)', 'android', 'Android 8.1'],
  ['(Linux; Android 13)', 'android', 'Android'],
  ['', 'web', 'Unknown'],
])('a click on %j is sent at once', (userAgent, platform, os) => {
  const sent = installHost();
  vi.stubGlobal('navigator', { userAgent });
  Tracker.init();
  class Shop {
    buy(count: number) {
      return count * 2;
    }
  }
  // The decorator is applied by hand. Without a button id it falls back on the method's name,
  // "buy".
  Shop.prototype.buy = Tracker.trackClick()(Shop.prototype.buy);
  expect(new Shop().buy(2)).toBe(4);
  // The stubbed navigator has no language, so the default "zh" is sent.
  const value = { buttonId: 'buy', uiName: 'Shop', platform, os, language: 'zh' };
  expect(sent).toMatchObject([{ type: 'PL_DataStatics', data: { key: 'button_click', value } }]);
});
