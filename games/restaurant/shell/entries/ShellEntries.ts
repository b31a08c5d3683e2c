import { SheetContentTab } from '#framework/room/layout/LayoutMode';
import { RoomStay } from '#framework/room/RoomStay';
import { Toast } from '#framework/ui/Toast';
import { openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { openCookSeatPopup } from '#games/restaurant/cook/seatPopup/openCookSeatPopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import type { HubShortcut } from '#games/restaurant/hub/openHub';
import { MicCookType } from '#games/restaurant/mic/MicCookType';
import { dataCenter } from '#games/restaurant/models';
import { openOrderPopup } from '#games/restaurant/orders/board/openOrderPopup';
import { OrderPanelLoader } from '#games/restaurant/orders/OrderPanelLoader';
import { resolveSelfCanDeleteOrder } from '#games/restaurant/orders/resolveSelfCanDeleteOrder';
import { openGuestPutBugEntry } from '#games/restaurant/rivals/putBug/openGuestPutBugPopup';
import { openSheetAt } from '#games/restaurant/sheet/openSheetAt';
import { resolveCookBtnPhase } from '#games/restaurant/shell/float/cookPhase';
import type { CookFloat } from '#games/restaurant/shell/order/CookFloat';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import { logFailure } from './logFailure';
import { uncoverRoom } from './uncoverRoom';

/** What the floating buttons and the hub's shortcuts open. */
export class ShellEntries {
  private readonly _shell: ShellContext;
  private readonly _float: CookFloat;
  private readonly _orderCount = RoomStay.fetched(
    // Only a room's count is asked for again if that fails.
    () => OrderPanelLoader.fetchUnclaimedCount({}, dataCenter().restaurant.roomSnapshot ? null : 0),
    (count) => this._showOrderCount(count),
    { isRetried: true },
  );

  constructor(shell: ShellContext, float: CookFloat) {
    this._shell = shell;
    this._float = float;
    float.onOrderChanged = () => this.refreshOrderBadge();
    shell.views.floats.setActionHandler((action) => {
      if (action === 'bug') logFailure(openGuestPutBugEntry());
      else this.open(action);
    });
  }

  open(shortcut: HubShortcut): void {
    if (shortcut === 'cook') this._openCooking();
    else if (shortcut === 'order') this._openOrderPanel();
    else this._openFishPanel();
  }

  refreshOrderBadge(): void {
    void this._orderCount.refreshAnew();
  }

  private _openCooking(): void {
    const context = this._float.resolveContext();
    const phase = resolveCookBtnPhase(context);
    uncoverRoom();
    if (phase === 'cooking') logFailure(openCookStationPopup({ hasOrder: true }));
    else if (phase === 'visitJoin') this._takeChatSeat();
    else {
      const { hasOrder, kind } = this._float.order;
      const seats = openCookSeatPopup({
        ...context,
        hasOrder: hasOrder || undefined,
        matchedCookKind: kind ?? undefined,
        onSeated: () => {
          this._float.override = null;
        },
      });
      logFailure(seats);
    }
  }

  private _takeChatSeat(): void {
    const micNum = dataCenter().mic.firstEmptyMicNum('hang');
    if (micNum === null) {
      Toast.show('当前无闲聊麦位');
      return;
    }
    this._float.override = null;
    void RestaurantBridge.upMic({ micCookType: MicCookType.Hang, micNum });
  }

  private _openOrderPanel(): void {
    const board = openOrderPopup({
      isLeader: resolveSelfCanDeleteOrder(),
      tab: 'all',
      onUnclaimedCountChange: (count) => {
        // It may be newer than one that is being fetched, or older.
        this._orderCount.noteNews();
        this._showOrderCount(count);
      },
      onMineCookingChange: (change) => this._float.applyChange(change),
    });
    logFailure(board);
  }

  private _openFishPanel(): void {
    if (!this._shell.isOwnFamily) return;
    uncoverRoom();
    openSheetAt(SheetContentTab.Fish);
  }

  private _showOrderCount(count: number): void {
    if (this._shell.owner.isValid) this._shell.views.floats.setOrderCount(count);
  }
}
