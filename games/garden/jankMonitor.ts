import { Game } from '#engine/scene/Game';
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';
import { JankMonitor } from '#framework/core/quality/JankMonitor';

/** Tells the host how smoothly the garden runs, if the host wants to know. The game starts also without that. */
export function startJankMonitor(): void {
  const { uiManager } = App.instance;
  try {
    JankMonitor.init({
      ...ApiConfig.getJankMonitorOptions(),
      trackKey: 'garden_jank',
      reporter: { report: (key, summary) => GFM.NativeWebBridge.sendQzGardenApmStatics(key, summary) },
      contextProvider: () => ({
        scene: Game.running.scene?.name ?? '',
        topUi: uiManager.getTopUI()?.constructor.name ?? '',
      }),
    });
    JankMonitor.start();
  } catch (error) {
    console.warn('[App] JankMonitor init failed:', error);
  }
}

/** Follows settings that the host has changed. */
export function syncJankMonitorFromApiConfig(): void {
  try {
    JankMonitor.applyConfig(ApiConfig.getJankMonitorOptions());
  } catch (error) {
    console.warn('[App] JankMonitor applyConfig failed:', error);
  }
}
