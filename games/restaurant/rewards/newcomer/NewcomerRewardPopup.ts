/*
 * Fills the gift popup from the list of rewards and reports which way it was closed. Opening
 * writes the texts, centres the used rows and keeps the panel hidden while the pictures load; only
 * then does the base class go on with the opening. The result starts as 'close', a tap on the
 * claim button changes it, and closing hands it to the caller.
 */
import type { Node } from '#engine/scene/Node';
import { settledOrLate } from '#engine/scene/settledOrLate';
import { toCount } from '#framework/core/helpers/record';
import { nodeIn } from '#framework/ui/nodeIn';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { write } from '#framework/ui/write';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { RestaurantUiPaths } from '#games/restaurant/resources/RestaurantUiPaths';
import type { HallNewcomerReward } from '#games/restaurant/rewards/HallRewardsData';
import type { NewcomerRewardOptions, NewcomerRewardResult } from '#games/restaurant/rewards/openRewardPopups';
import { LoadFirstPopupBase } from '#games/restaurant/ui/LoadFirstPopupBase';

declare module '#framework/ui/screens' {
  // Merges into the framework's interface, so that types connect the name with this class; it does
  // nothing at run time.
  interface Screens {
    NewcomerRewardPopup: NewcomerRewardPopup;
  }
}

export const COLUMNS = 3;
export const ROW_PITCH = 160;

/** Welcomes a new member with the fish that they were given. They are in the bag already, whichever button is tapped. */
export class NewcomerRewardPopup extends LoadFirstPopupBase {
  override prefabPath = RestaurantPrefabPaths.newcomerRewardPopup;
  override requirePrefab = true;
  override closeOnMaskClick = false;
  override maskOpacity = 160;
  override panelFit = { width: 0.92, height: 0.86, max: 1, lift: -0.01 };

  private _result: NewcomerRewardResult = 'close';
  private _onResult: NewcomerRewardOptions['onResult'];

  override onLoad(): void {
    this.onTap('BtnClaim', () => {
      // Has to be set before closing, as onClose passes on whatever stands here.
      this._result = 'claim';
      this.closeSelf();
    });
  }

  override async onOpen(options: NewcomerRewardOptions = {}): Promise<void> {
    const { rewards = [] } = options;
    this._onResult = options.onResult;
    // The count is of all kinds given, even those beyond the nine cells.
    const gift = rewards.length > 0 ? `送你${rewards.length}种鱼` : '送你鱼货';
    write(this.node, 'Line2', `${gift}，快去烹饪吧～`);
    const grid = nodeIn(this.node, 'Grid')!;
    const cells = grid.children;
    // Fewer rows stand in the middle.
    const emptyRows = Math.floor(Math.max(0, cells.length - rewards.length) / COLUMNS);
    // With four kinds five cells are empty, which is one whole row, so the grid goes down by 80. A
    // partly filled row counts as used.
    grid.y -= (emptyRows * ROW_PITCH) / 2;
    await this.hiddenWhile(settledOrLate(Promise.all(cells.map((cell, i) => fillCell(cell, rewards[i])))));
    // The popup may have been closed while its pictures were loading, and then the opening must
    // not go on.
    if (!this.isClosing) await super.onOpen(options);
  }

  override onClose(): Promise<void> {
    this._onResult?.(this._result);
    return super.onClose();
  }

  override playCloseAnim(): Promise<void> {
    return this.playScaleCloseAnim();
  }
}

async function fillCell(cell: Node, reward: HallNewcomerReward | undefined): Promise<void> {
  // Cells beyond the last reward are hidden and load no picture.
  cell.active = reward !== undefined;
  if (!reward) return;
  write(cell, 'Qty', `x${toCount(reward.quantity)}`);
  await showPicture(nodeIn(cell, 'Icon'), reward.icon, RestaurantUiPaths.hallRewards.fishPlaceholder);
}
