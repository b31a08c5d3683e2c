import { App } from '#framework/core/App';
import { logFailure } from './logFailure';

/** Lets popups make way for what opens in the room itself, as the fish bag and the cook stations do. */
export function uncoverRoom(): void {
  logFailure(App.instance.uiManager.uncoverScene('CookStationPopup'));
}
