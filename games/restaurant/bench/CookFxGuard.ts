import { toText } from '#framework/core/helpers/record';
import { pageStorage } from '#framework/core/pageStorage';
import { eachProgram } from '#framework/core/program';

/**
 * Keeps a skeleton that froze the game on this device from playing again, and keeps the bench's log. An effect is
 * marked in the device's storage for its first seconds; a mark found at the next start names the culprit.
 */

/** Build setting. While it is off, every skeleton plays. */
const ENFORCE = false;
const CONFIRM_MS = 2000;
const LOG_LINES = 200;

const PENDING = 'qz_cook_fx_pending';
const BLOCK = 'qz_cook_fx_block';
const OFF = 'qz_cook_fx_off';

interface Guard {
  isEnforced: boolean;
  blocked: Set<string>;
  startedAt: number;
  logs: string[];
  timers: Map<string, ReturnType<typeof setTimeout>>;
}

let running: Guard | null;
eachProgram(() => {
  running = null;
});

const guard = () => running ?? startCookFxGuard();

/** Reads what the last run left. The guard's first use does this by itself. */
export function startCookFxGuard(isEnforced: boolean = ENFORCE): Guard {
  running = { isEnforced, blocked: new Set(), startedAt: Date.now(), logs: [], timers: new Map() };
  if (!isEnforced) {
    wipe();
    cookFxLog('guard', 'ENFORCE off：已清黑名单，全部灶台 Spine 放行');
    return running;
  }
  running.blocked = new Set(storedBlocks());
  const culprit = pageStorage().getItem(PENDING);
  if (culprit) {
    running.blocked.add(culprit);
    saveBlocks();
    cookFxLog('guard', `上次卡死在 ${culprit}，已自动拉黑`);
    store(PENDING, null);
  }
  return running;
}

export function cookFxEnforceOn(): boolean {
  return guard().isEnforced;
}

export function cookFxAllowed(path: string): boolean {
  if (!cookFxEnforceOn()) return true;
  const refusal =
    pageStorage().getItem(OFF) === '1' ? '全局关闭，跳过 ' : guard().blocked.has(path) ? '黑名单，跳过 ' : '';
  if (refusal) cookFxLog('guard', refusal + path);
  return !refusal;
}

export function cookFxBegin(path: string): void {
  const { timers } = guard();
  store(PENDING, path);
  cookFxLog('spine begin', path);
  clearTimeout(timers.get(path));
  timers.set(
    path,
    setTimeout(() => cookFxEnd(path, 'alive'), CONFIRM_MS),
  );
}

export function cookFxEnd(path: string, reason = 'stop'): void {
  const { timers } = guard();
  clearTimeout(timers.get(path));
  timers.delete(path);
  if (pageStorage().getItem(PENDING) !== path) return;
  store(PENDING, null);
  cookFxLog('spine safe', path, reason);
}

export function cookFxBlock(path: string, reason: string): void {
  if (cookFxEnforceOn()) {
    guard().blocked.add(path);
    saveBlocks();
    cookFxLog('guard', `拉黑 ${path}：${reason}`);
  } else cookFxLog('guard', `ENFORCE off，跳过拉黑 ${path}：${reason}`);
  cookFxEnd(path, reason);
}

export function cookFxUnblock(path: string): void {
  if (!guard().blocked.delete(path)) return;
  saveBlocks();
  cookFxLog('guard', `解除拉黑 ${path}`);
}

/** Writes to the console, and to the ring buffer that `__cookFx.dump()` shows. */
export function cookFxLog(tag: string, ...values: unknown[]): void {
  const { logs, startedAt } = guard();
  const head = `[CookFx +${Date.now() - startedAt}ms] ${tag}`;
  console.log(head, ...values);
  logs.push([head, ...asTexts(values)].join(' '));
  if (logs.length > LOG_LINES) logs.shift();
}

/** For developers, as `__cookFx` in the browser's console. */
export const cookFxConsole = {
  dump() {
    const { logs, blocked, isEnforced } = guard();
    const marks = { pending: pageStorage().getItem(PENDING), off: pageStorage().getItem(OFF) === '1' };
    const state = { logs: [...logs], blocked: [...blocked], ...marks, enforce: isEnforced };
    console.log('[CookFx] dump', state);
    return state;
  },
  reset(): void {
    guard().blocked.clear();
    wipe();
    console.log('[CookFx] block list cleared');
  },
  unblock: cookFxUnblock,
  enforce(isOn: unknown): void {
    guard().isEnforced = Boolean(isOn);
    console.log('[CookFx] ENFORCE=', Boolean(isOn));
    if (!isOn) cookFxConsole.reset();
  },
  off(): void {
    // Has to run first: the guard's start may clear the flag that is stored next.
    guard();
    store(OFF, '1');
    console.log('[CookFx] all bench spine OFF');
  },
  on(): void {
    store(OFF, null);
    console.log('[CookFx] bench spine ON');
  },
};
Reflect.set(globalThis, '__cookFx', cookFxConsole);

function asTexts(values: unknown[]): string[] {
  try {
    return values.map((value) => (typeof value === 'string' ? value : JSON.stringify(value)));
  } catch {
    return ['[unserializable]'];
  }
}

function storedBlocks(): string[] {
  try {
    const list: unknown = JSON.parse(pageStorage().getItem(BLOCK) ?? '[]');
    return Array.isArray(list) ? list.map((path) => toText(path)) : [];
  } catch {
    return [];
  }
}

function saveBlocks(): void {
  store(BLOCK, JSON.stringify([...guard().blocked]));
}

function wipe(): void {
  for (const key of [BLOCK, PENDING, OFF]) store(key, null);
}

function store(key: string, value: string | null): void {
  try {
    if (value === null) pageStorage().removeItem(key);
    else pageStorage().setItem(key, value);
  } catch {
    // A full storage keeps no more blocks, which then last for this run only.
  }
}
