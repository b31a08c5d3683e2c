import { settledOrLate } from '#engine/scene/settledOrLate';
import { App } from '#framework/core/App';
import { RoomStay } from '#framework/room/RoomStay';
import type { ScreenRef } from '#framework/ui/screens';
import type { Id } from '#games/restaurant/api/restaurantCall';
import { restaurantLog } from '#games/restaurant/projectDef';
import { resolveOrderSessionIds } from '#games/restaurant/session/resolveOrderSessionIds';
import { HallRewardsApi } from './HallRewardsApi';
import type { HallRewardsData } from './HallRewardsData';
import { openNewcomerRewardPopup, openYesterdayReportPopup } from './openRewardPopups';

export const HALL_REWARDS_MOCK_FAMILY_ID = 10001;

export interface HallRewardsOptions {
  /** By default the room's family. */
  familyId?: Id;
  /** Where the gift's button leads. */
  openOrder?: () => void;
  /** Stands in for the server's answer. */
  mockData?: HallRewardsData;
}

/** Shows the gift of fish and then yesterday's report, as far as the server has any. False if it didn't answer. */
export async function runHallRewardsEnterFlow(options: HallRewardsOptions = {}): Promise<boolean> {
  const data = options.mockData ?? (await RoomStay.during(fetchRewards(options.familyId)));
  if (!data) return false;
  const { newcomer_rewards: rewards, yesterday_report: report } = data;
  if (rewards.length > 0) {
    // An earlier entry is showing the gift, and its report will follow.
    if (App.instance.uiManager.isOpen('NewcomerRewardPopup')) return true;
    const result = await RoomStay.during(openNewcomerRewardPopup({ rewards }));
    try {
      if (result === 'claim') options.openOrder?.();
    } catch (error) {
      restaurantLog('[HallRewardsFlow] openOrder fail', error);
    }
  }
  if (report) await openYesterdayReportPopup({ report });
  return true;
}

async function fetchRewards(familyId: Id = resolveOrderSessionIds().familyId) {
  const answer = await HallRewardsApi.fetch({ familyId });
  if (!answer.ok) restaurantLog('[HallRewardsFlow] fetch skip', answer.error);
  return answer.ok ? answer.data : null;
}

/** Resolves once the screen isn't open or begins to close, and after `capMs` at the latest. */
export async function waitUiClosed(screen: ScreenRef, capMs = 180_000): Promise<void> {
  const open = App.instance.uiManager.getUI(screen);
  if (open) await settledOrLate(open.whenClosing(), capMs);
}

/** For developers: the real request and its popups, also outside a room. */
export function mockHallRewardsHttp({ familyId, openOrder }: HallRewardsOptions = {}): Promise<boolean> {
  const family = familyId || resolveOrderSessionIds().familyId || HALL_REWARDS_MOCK_FAMILY_ID;
  return runHallRewardsEnterFlow({ familyId: family, openOrder });
}
