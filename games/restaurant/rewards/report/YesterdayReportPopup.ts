/*
 * Shows yesterday's winnings on two boards and tells the caller when it closes. Opening reads the
 * report into complete values, fills both boards at once and keeps the panel hidden until their
 * faces are settled or late. The base class continues the opening only after that, so no
 * half-filled board is seen.
 */
import { settledOrLate } from '#engine/scene/settledOrLate';
import { nodeIn } from '#framework/ui/nodeIn';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { readYesterdayReport } from '#games/restaurant/rewards/HallRewardsData';
import type { YesterdayReportOptions } from '#games/restaurant/rewards/openRewardPopups';
import { LoadFirstPopupBase } from '#games/restaurant/ui/LoadFirstPopupBase';
import { fillBoard } from './fillBoard';

declare module '#framework/ui/screens' {
  interface Screens {
    YesterdayReportPopup: YesterdayReportPopup;
  }
}

/** What the family and its best members won the day before. It shows once all faces have loaded, failed or taken too long. */
export class YesterdayReportPopup extends LoadFirstPopupBase {
  override prefabPath = RestaurantPrefabPaths.yesterdayReportPopup;
  override requirePrefab = true;
  override maskOpacity = 160;
  override panelFit = { width: 0.94, height: 0.88, max: 1, lift: -0.01 };

  /**
   * Kept from onOpen for onClose, which gets no options of its own.
   */
  private _onClose: YesterdayReportOptions['onClose'];

  override onLoad(): void {
    this.onTap('BtnOk', () => this.closeSelf());
  }

  override async onOpen(options: YesterdayReportOptions = {}): Promise<void> {
    this._onClose = options.onClose;
    // Reading it here gives the totals and lists a value even when the popup is opened without a
    // report.
    const report = readYesterdayReport(options.report);
    const boards = [
      fillBoard(nodeIn(this.node, 'FamilyCol')!, '总奖励', report.family_reward_total, report.family_top3),
      fillBoard(
        nodeIn(this.node, 'PersonalCol')!,
        `${report.personal_winner_count}人上榜，共奖励`,
        report.personal_reward_total,
        report.personal_top3,
      ),
    ];
    // One wait covers both boards, and a slow face can't hold the popup back for good.
    await this.hiddenWhile(settledOrLate(Promise.all(boards)));
    // A popup closed during the wait must not be opened further.
    if (!this.isClosing) await super.onOpen(options);
  }

  override onClose(): Promise<void> {
    // Told from here rather than from the button, so that every way of closing reaches the caller.
    this._onClose?.();
    return super.onClose();
  }

  override playCloseAnim(): Promise<void> {
    return this.playScaleCloseAnim();
  }
}
