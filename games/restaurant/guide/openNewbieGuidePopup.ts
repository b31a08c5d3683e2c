import { App } from '#framework/core/App';
import { isNewbieGuideDone } from './newbieGuideDone';

/** Resolves with the guide as soon as it shows, the same for all callers; null if it is done and not forced. */
export async function openNewbieGuidePopup({ force = false } = {}) {
  if (!force && isNewbieGuideDone()) return null;
  const { uiManager } = App.instance;
  return uiManager.getUI('NewbieGuidePopup') ?? uiManager.open('NewbieGuidePopup');
}
