import { retried, untilDone } from '#engine/assets/retried';
import { EWebGameState } from '#framework/bridge/messages';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { eachProgram } from '#framework/core/program';
import { endArrivalWatch } from '#framework/core/watchArrival';

/** The game's start as one timeline on the console: filter it by "BootTiming". */

/** What the page shares with the timeline. */
interface BootPage {
  /** The page's clock when it began to load. */
  __SLG_BOOT_T0?: unknown;
  __SLG_bootLog?: typeof bootLog;
  __SLG_bootLogNativeState?: typeof bootLogNativeState;
}
const page = globalThis as BootPage;

const STATES: Record<string, string> = {
  [EWebGameState.NONE]: '无状态',
  [EWebGameState.LOADING]: '开始加载',
  [EWebGameState.LOADERROR]: '加载失败',
  [EWebGameState.LOADED]: '加载完成',
  [EWebGameState.GAMELAUNCH]: '启动完成(可展示关键点)',
  [EWebGameState.GAMESTART]: '游戏开始',
  [EWebGameState.GAMEPREPARE]: '准备就绪',
  [EWebGameState.GAMEGAMING]: '进入游戏中',
  [EWebGameState.GAMEEND]: '游戏结束',
};

let previous: number | undefined;
eachProgram(() => {
  previous = undefined;
});

/** Logs a step of the page or the engine. Unlike `bootLog`, it doesn't start the time of the game's next step. */
export function bootPageLog(meaning: string, ...parts: (string | undefined)[]): void {
  const origin = page.__SLG_BOOT_T0;
  const elapsed = typeof origin === 'number' ? Math.round(performance.now() - origin) : -1;
  const line = [`[BootTiming] ${meaning}`, `距启动: ${elapsed}ms`, ...parts.filter(Boolean)];
  console.log(line.join(' | '));
}

export function bootLog(meaning: string, extra?: string): void {
  const now = performance.now();
  const known = previous !== undefined && typeof page.__SLG_BOOT_T0 === 'number';
  bootPageLog(meaning, known ? `距上一步: ${Math.round(now - (previous ?? now))}ms` : undefined, extra);
  previous = now;
}

/** How long a step has taken that began at this time. */
export const since = (start: number) => `本步耗时: ${Math.round(performance.now() - start)}ms`;

export function bootLogStep(meaning: string, durationMs: number, extra?: string): void {
  bootPageLog(meaning, `本步耗时: ${Math.round(durationMs)}ms`, extra);
  previous = performance.now();
}

/** Runs a step of the start and tells how long it took; its result or failure passes through. */
export async function bootTimed<T>(label: string, step: () => T | Promise<T>): Promise<T> {
  bootLog(`开始：${label}`);
  const start = performance.now();
  try {
    const result = await step();
    bootLogStep(`完成：${label}`, performance.now() - start);
    return result;
  } catch (error) {
    bootLogStep(`失败：${label}`, performance.now() - start, String(maskCredentials(error)));
    throw error;
  }
}

export function bootLogNativeState(state: string): void {
  bootLog(`通知原生：${STATES[state] ?? state}`, `状态码: ${state}`);
}

/**
 * The first act of a game's page: marks the origin of all times, then loads the game itself. The host hears when that
 * can't be had, since it covers the page until the launch, which follows if the game comes after all.
 */
export async function bootPage(importGame: () => Promise<unknown>): Promise<void> {
  page.__SLG_BOOT_T0 = performance.now();
  bootPageLog('网页开始加载');
  await retried(importGame).catch((error) => {
    console.error('[BootTiming] 引擎入口脚本导入失败', error);
    endArrivalWatch(error);
    return untilDone(importGame);
  });
  bootPageLog('引擎入口脚本导入完成');
}

page.__SLG_bootLog = bootLog;
page.__SLG_bootLogNativeState = bootLogNativeState;
