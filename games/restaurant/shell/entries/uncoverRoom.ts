import { App } from '#framework/core/App';
import { logFailure } from './logFailure';

/**
 * Lets popups make way for what opens in the room itself, as the fish bag and the cook stations do. What greets the player
 * at the entry stays, since it comes but once.
 */
export function uncoverRoom(): void {
  const greetings = ['NewbieGuidePopup', 'NewcomerRewardPopup', 'YesterdayReportPopup'] as const;
  logFailure(App.instance.uiManager.uncoverScene('CookStationPopup', ...greetings));
}
