import { App } from '#framework/core/App';
import { logFailure } from './logFailure';

/**
 * Lets popups make way for where the player is led, since the fish bag and the cook stations lie in the room itself. What
 * greets the player at the entry stays, since it comes but once.
 */
export function uncoverRoom(): void {
  const greetings = ['NewbieGuidePopup', 'NewcomerRewardPopup', 'YesterdayReportPopup'] as const;
  logFailure(App.instance.uiManager.uncoverScene('CookStationPopup', ...greetings));
}
