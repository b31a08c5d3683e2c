import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { captureConsole, installHost } from '#framework/bridge/hostFixture';
import { GFM } from '#framework/core/GFM';
import { textOf } from '#framework/core/helpers/record';
import { NativeUiGuard } from './NativeUiGuard';

beforeEach(() => {
  vi.useFakeTimers();
  captureConsole();
  GFM.reset();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** "+A" acquires, "-A" releases, "!" resyncs, a number lets milliseconds pass. */
function run(script: string): void {
  for (const step of script.split(' ')) {
    if (step[0] === '+') NativeUiGuard.acquire(step.slice(1));
    else if (step[0] === '-') NativeUiGuard.release(step.slice(1));
    else if (step === '!') NativeUiGuard.resync();
    else vi.advanceTimersByTime(Number(step));
  }
}

test.each([
  ['+A +B +A -A 500', ['hide A'], false],
  ['+A +B -A -B 99', ['hide A'], false],
  ['+A +B -A -B 100', ['hide A', 'show B'], true],
  ['+A -A 50 +B 500', ['hide A', 'hide B'], false],
  ['+A -A 60 -A 500', ['hide A', 'show A'], true],
  ['+ -A 500', [], true],
  ['+A +B +C -A !', ['hide A', 'hide B'], false],
  ['+A -A ! 500', ['hide A', 'show resync'], true],
])('%s tells the host %j', (script, told, visible) => {
  const sent = installHost();
  run(script);
  expect(sent.map(({ type, data }) => [type, textOf(data, 'event'), textOf(data, 'eventData')])).toEqual(
    told
      .map((line) => line.split(' '))
      .map(([what, owner]) => ['PL_GameStage', `${what}_native_ui`, `{"owner":"${owner}"}`]),
  );
  expect(NativeUiGuard.visible).toBe(visible);
});
