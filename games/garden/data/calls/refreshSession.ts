import { ApiConfig } from '#framework/bridge/ApiConfig';
import { syncJankMonitorFromApiConfig } from '#games/garden/jankMonitor';

/** Asks the host anew who plays, and with which settings. Never fails: without an answer the game goes on. */
export async function refreshSession(): Promise<void> {
  await ApiConfig.init();
  syncJankMonitorFromApiConfig();
}
