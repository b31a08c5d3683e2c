import { eachProgram } from '#framework/core/program';
import type { MineCookingChange } from '#games/restaurant/core/MineCookingChange';

/** Holds back an amount that the float button shows only when its flying money has landed. */
export interface CookFloatEarnHooks {
  stage(amount: number): void;
  apply(options?: { pulse?: boolean }): void;
  cancel(): void;
  hasPending(): boolean;
}

type CookFloatSyncHandler = (change?: MineCookingChange) => void;

// The shell owns the float button. It binds its handlers here and takes them back when it closes, so that the
// cook station and the order board reach the button without knowing the shell.
let sync: CookFloatSyncHandler | null;
let earn: CookFloatEarnHooks | null;
eachProgram(() => {
  sync = null;
  earn = null;
});

export function bindCookFloatSync(handler: CookFloatSyncHandler | null): void {
  sync = handler;
}

/** Without a change the shell asks the server what the viewer is cooking. */
export function requestCookFloatSync(change?: MineCookingChange): void {
  sync?.(change);
}

export function bindCookFloatEarn(hooks: CookFloatEarnHooks | null): void {
  earn = hooks;
}

export function stageCookFloatEarn(amount: number): void {
  earn?.stage(amount);
}

export function applyCookFloatEarn(options?: { pulse?: boolean }): void {
  earn?.apply(options);
}

export function cancelCookFloatEarn(): void {
  earn?.cancel();
}

export function hasCookFloatEarnPending(): boolean {
  return earn?.hasPending() ?? false;
}
