import { App } from '#framework/core/App';
import { restaurantLog } from '#games/restaurant/projectDef';
import type { HallNewcomerReward, HallYesterdayReport } from './HallRewardsData';

export type NewcomerRewardResult = 'claim' | 'close';

export interface NewcomerRewardOptions {
  rewards?: readonly HallNewcomerReward[];
  /** Called once, as the popup closes. */
  onResult?: (result: NewcomerRewardResult) => void;
}

export interface YesterdayReportOptions {
  report?: HallYesterdayReport;
  /** Called once, however the popup closes. */
  onClose?: () => void;
}

/** Resolves when the popup closes; with "close" at once if it can't be opened. */
export async function openNewcomerRewardPopup(options: NewcomerRewardOptions): Promise<NewcomerRewardResult> {
  let result: NewcomerRewardResult = 'close';
  const onResult = (chosen: NewcomerRewardResult) => {
    result = chosen;
    options.onResult?.(chosen);
  };
  await untilClosed(App.instance.uiManager.open('NewcomerRewardPopup', { ...options, onResult }));
  return result;
}

/** Resolves when the popup closes; at once if it can't be opened. */
export function openYesterdayReportPopup(options: YesterdayReportOptions = {}): Promise<void> {
  return untilClosed(App.instance.uiManager.open('YesterdayReportPopup', options));
}

async function untilClosed(opening: Promise<{ whenClosing(): Promise<void> }>): Promise<void> {
  try {
    await (await opening).whenClosing();
  } catch (error) {
    restaurantLog('[HallRewardsFlow] open fail', error);
  }
}
