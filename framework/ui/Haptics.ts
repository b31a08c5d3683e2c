import { eachProgram } from '#framework/core/program';

let vibrate: ((milliseconds: number) => unknown) | null | undefined;
eachProgram(() => {
  vibrate = undefined;
});

/** Looked up once. Desktop browsers offer the function too, but nothing shakes there. */
function findVibrate(): typeof vibrate {
  const { userAgent = '', vibrate: found } = globalThis.navigator ?? {};
  if (found && /Android|iPhone|iPad|Mobile/i.test(userAgent)) return found.bind(navigator);
  console.log('[Haptics] 当前环境不支持震动，已跳过');
  return null;
}

/** Short vibrations, on devices that can. */
export class Haptics {
  static tap(): void {
    Haptics.play(15);
  }

  static eventAlert(): void {
    Haptics.play(220);
  }

  static play(milliseconds: number): void {
    if (vibrate === undefined) vibrate = findVibrate();
    try {
      vibrate?.(milliseconds);
    } catch (error) {
      console.warn('[Haptics] vibrate failed', error);
    }
  }
}
