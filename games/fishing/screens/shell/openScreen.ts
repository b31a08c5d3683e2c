import { App } from '#framework/core/App';
import type { OpenArgs, ScreenClass } from '#framework/ui/screens';
import { UIOpenCancelledError } from '#framework/ui/UIManager';

export type OpenOutcome = 'opened' | 'cancelled' | 'failed';

/** Opens a screen, or joins its open if that is under way. Never fails: `failure` is logged with the error. */
export async function openScreen<S extends ScreenClass>(
  screen: S,
  failure: string,
  ...data: OpenArgs<S>
): Promise<OpenOutcome> {
  const { uiManager } = App.instance;
  try {
    if (!uiManager.isOpen(screen)) await uiManager.open(screen, ...data);
    return App.isRunning ? 'opened' : 'cancelled';
  } catch (error) {
    if (error instanceof UIOpenCancelledError) return 'cancelled';
    console.error(`[FishingShellUi] ${failure}`, error);
    return 'failed';
  }
}
