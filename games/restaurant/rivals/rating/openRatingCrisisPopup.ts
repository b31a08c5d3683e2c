import { App } from '#framework/core/App';
import type { RatingPopupData, ReceivedReviewRow } from './RatingPanelLoader';

export interface RatingCrisisOpenData extends Partial<RatingPopupData> {
  /** By default, whether the viewer is the family's leader or deputy. */
  canClear?: boolean;
  /** In place of the revenge popup. */
  onRevenge?: (row: ReceivedReviewRow) => unknown;
  onOk?: () => void;
  /** In place of the confirmation. */
  onClearCrisis?: () => unknown;
}

export function openRatingCrisisPopup(data: RatingCrisisOpenData = {}) {
  return App.instance.uiManager.open('RatingCrisisPopup', data);
}
