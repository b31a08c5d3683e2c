import { App } from '#framework/core/App';

// Both popups are fetched only when asked for. The ".lazy" in their files' names keeps the profile from collecting them.

export async function openMiningUiMockPanel(): Promise<void> {
  const { MiningUiMockPanel } = await import('./MiningUiMockPanel.lazy');
  await App.instance.uiManager.open(MiningUiMockPanel, { openSvgaPreview: openMiningSvgaMockPreview });
}

export async function openMiningSvgaMockPreview(): Promise<void> {
  const { MiningSvgaMockPreview } = await import('./MiningSvgaMockPreview.lazy');
  await App.instance.uiManager.open(MiningSvgaMockPreview);
}
