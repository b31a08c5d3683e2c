import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installHost } from '#framework/bridge/hostFixture';
import { bootLog, bootLogNativeState, bootPage, bootTimed } from '#framework/core/BootTiming';
import { GFM } from '#framework/core/GFM';

let lines: string[];

beforeEach(() => {
  vi.useFakeTimers();
  GFM.reset();
  lines = [];
  vi.spyOn(console, 'log').mockImplementation((line) => lines.push(line));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('writes the start as one timeline', async () => {
  vi.stubGlobal('__SLG_BOOT_T0', undefined);
  await bootPage(() => wait(30));
  bootLog('a');
  await wait(20);
  bootLogNativeState('PL_Loading');
  const failure = bootTimed('语言', async () => {
    await wait(5);
    throw new Error('no file');
  });
  await expect(failure).rejects.toThrow('no file');
  expect(lines).toEqual([
    '[BootTiming] 网页开始加载 | 距启动: 0ms',
    '[BootTiming] 引擎入口脚本导入完成 | 距启动: 30ms',
    '[BootTiming] a | 距启动: 30ms',
    '[BootTiming] 通知原生：开始加载 | 距启动: 50ms | 距上一步: 20ms | 状态码: PL_Loading',
    '[BootTiming] 开始：语言 | 距启动: 50ms | 距上一步: 0ms',
    '[BootTiming] 失败：语言 | 距启动: 55ms | 本步耗时: 5ms | Error: no file',
  ]);
});

test('host and log hear once of a program that is long missing, also where a policy has stopped the watch in the page', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const told = installHost();
  const error = new Error('503');
  const importGame = vi.fn<() => Promise<unknown>>(() => Promise.reject(error));
  void bootPage(importGame);
  await wait(3_600_000);
  expect(log.mock.calls).toEqual([[expect.stringContaining('导入失败'), error]]);
  expect(told).toEqual([{ type: 'PL_Loaderror', data: { error: 'Error: 503' } }]);
  // It may be gone for good, and the phone shall rest.
  expect(importGame.mock.calls.length).toBeLessThan(80);
  expect(lines).toHaveLength(1);
  importGame.mockResolvedValue({});
  await wait(60_000);
  expect(lines[1]).toContain('导入完成');
});

test('knows no times where the page set no origin', async () => {
  vi.stubGlobal('__SLG_BOOT_T0', undefined);
  bootLog('a');
  expect(await bootTimed('b', () => 7)).toBe(7);
  expect(lines[0]).toBe('[BootTiming] a | 距启动: -1ms');
  expect(lines[1]).toBe('[BootTiming] 开始：b | 距启动: -1ms');
});
