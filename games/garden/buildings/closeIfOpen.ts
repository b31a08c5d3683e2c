/*
 * Closes a building popup and waits until that is done, or does nothing if it isn't open.
 */
import { App } from '#framework/core/App';

export async function closeIfOpen(
  popup: 'GardenBuildingDetailPopup' | 'GardenBuildingExchangePopup',
): Promise<void> {
  const { uiManager } = App.instance;
  if (uiManager.isOpen(popup)) await uiManager.close(popup);
}
