/*
 * Opens the revenge popup by its screen name, with empty data by default.
 */
import { App } from '#framework/core/App';
import type { RevengeOpenData } from './RevengeOpenData';

export function openRevengePopup(data: RevengeOpenData = {}) {
  return App.instance.uiManager.open('RevengePopup', data);
}
