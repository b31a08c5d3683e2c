import { App } from '#framework/core/App';
import type { ScreenOf } from '#framework/ui/screens';
import type { CookStationOpenOptions } from './CookStationOpenOptions';

// By name, since the station, the order board and the seats open each other in a ring.
type Station = ScreenOf<'CookStationPopup'>;

/** The station that is open; null if there is none. */
export function currentCookStation(): Station | null {
  return App.instance.uiManager.getUI('CookStationPopup');
}

/** Opens the cook station, or turns the open one to these options. */
export async function openCookStationPopup(options: CookStationOpenOptions = {}): Promise<Station> {
  const open = currentCookStation();
  const station = open ?? (await App.instance.uiManager.open('CookStationPopup', options));
  // An open that was still loading is joined, and doesn't get the new options by itself.
  if (open || station.openData !== options)
    await Promise.race([station.switchTo(options), station.whenClosing()]);
  return station;
}
