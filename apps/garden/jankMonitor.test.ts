import { afterEach, expect, test, vi } from 'vitest';
import { type BootedGame, bootGame } from '#apps/host/testing/bootGame';
import { captureConsole } from '#framework/bridge/hostFixture';
import { JankMonitor } from '#framework/core/quality/JankMonitor';
import { profile } from './profile';

let booted: BootedGame;
afterEach(() => {
  booted.end();
  vi.restoreAllMocks();
});

test('a host that asks for it hears how smoothly the garden runs', async () => {
  captureConsole();
  const wishes = { jank_enabled: '1', jank_sample_rate: 1, jank_report_interval_ms: 2000 };
  booted = await bootGame(profile, {
    before({ host }) {
      const userInfo = host.userInfo.bind(host);
      vi.spyOn(host, 'userInfo').mockImplementation(async () => ({ ...(await userInfo()), ...wishes }));
    },
  });
  await booted.game.play(2.5);
  const report = booted.host.traffic.find(({ type }) => type === 'qz_garden_apmStatics');
  expect(report?.data).toMatchObject({
    key: 'garden_jank',
    value: { jank_rate: 0, threshold_ms: 50, scene: 'DaDuzaru', duration_ms: 2000 },
  });
  booted.game.dispose();
  expect(JankMonitor.isRunning).toBe(false);
});
