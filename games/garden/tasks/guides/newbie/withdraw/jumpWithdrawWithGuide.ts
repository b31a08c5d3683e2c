import { sendBusinessEvent } from '#games/garden/data/calls/sendBusinessEvent';
import { BusinessEvent } from '#games/garden/messages';
import { GardenJumpRoute } from '#games/garden/tasks/routes/GardenJumpRoute';

export const FIRST_TIER = 'newbie_withdraw_first_tier';

/** Asks the host for the page on which red packets are paid out; `guide` tells it what to point at there. */
export function jumpWithdrawWithGuide(
  guide: { type: string; highlight_first_tier?: boolean } = { type: FIRST_TIER, highlight_first_tier: true },
): void {
  try {
    sendBusinessEvent(BusinessEvent.qz_garden_jump_route, { jump_route: GardenJumpRoute.MY_PACKAGE, guide });
  } catch (error) {
    console.error('[NewbieGuideV2] jumpWithdrawWithGuide failed:', error);
  }
}
