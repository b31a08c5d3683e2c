import { App } from '#framework/core/App';
import type { OpenArgs, ScreenClass, ScreenOf } from '#framework/ui/screens';
import { UIOpenCancelledError } from '#framework/ui/UIManager';

/** Opens a popup and gives it once it is gone again; null if the open was cancelled. Other failures reject. */
export async function untilClosed<S extends ScreenClass>(
  screen: S,
  ...data: OpenArgs<S>
): Promise<ScreenOf<S> | null> {
  try {
    const popup = await App.instance.uiManager.open(screen, ...data);
    await new Promise<void>((resolve) => popup.atEnd(resolve));
    return popup;
  } catch (error) {
    if (error instanceof UIOpenCancelledError) return null;
    throw error;
  }
}
