import { App } from '#framework/core/App';
import type { ScreenRef } from './screens';

/** Closes a screen if it is open, and takes back an open that still waits for its pictures. */
export async function closeScreen(screen: ScreenRef): Promise<void> {
  const { uiManager } = App.instance;
  uiManager.cancelPendingOpens(screen);
  if (uiManager.isOpen(screen)) await uiManager.close(screen);
}
