import { latest } from '#framework/core/helpers/latest';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { closeScreen } from '#framework/ui/closeScreen';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { FishingRareReplayPopup } from '#games/fishing/screens/rare/FishingRareReplayPopup';
import { FishingSettlePopup } from '#games/fishing/screens/settle/FishingSettlePopup';
import { openScreen } from './openScreen';
import { ReadyButtonDriver } from './ReadyButtonDriver';
import { settleDataOf } from './settleDataOf';

/** Hides the host's controls while the popup loads; once it is open, it does that itself. */
const PENDING_OWNER = 'FishingSettlePopup:pending';

/** Opens the settlement once for each game, and after it the offer to play on for a rare fish. */
export class SettlementFlow {
  private _shownGameId = '';
  private _warnedNoEnded = false;
  /** The shell's own close outdates the popup, so that only a player's close leads on to the offer. */
  private readonly _begin = latest();

  async open(model: FishingModel): Promise<void> {
    const { ended } = model;
    if (!ended && !this._warnedNoEnded)
      console.warn('[FishingShellUi] 已在结算阶段但还没收到 ended 数据，等 IM 到达再开弹窗');
    this._warnedNoEnded = !ended;
    const gameKey = model.roundId || 'unknown';
    if (!ended || gameKey === this._shownGameId) return;
    this._shownGameId = gameKey;

    const isReplayWanted = model.nextRare && model.isPlayerSeat;
    // The last game's is still open for a member who has missed this game's start.
    void this.close();
    const isCurrent = this._begin();
    const onClosed = () => {
      if (isReplayWanted && isCurrent()) offerReplay(model);
    };
    NativeUiGuard.acquire(PENDING_OWNER);
    const data = { ...settleDataOf(model, ended), onClosed };
    const outcome = await openScreen(FishingSettlePopup, '结算弹窗打开失败', data);
    if (!isCurrent()) return;
    NativeUiGuard.release(PENDING_OWNER);
    if (outcome === 'failed') this._shownGameId = '';
  }

  close(): Promise<void> {
    this._begin();
    NativeUiGuard.release(PENDING_OWNER);
    return closeScreen(FishingSettlePopup);
  }

  async closeAll(): Promise<void> {
    await Promise.all([this.close(), closeScreen(FishingRareReplayPopup)]);
  }
}

function offerReplay(model: FishingModel): void {
  const onReady = () => {
    if (!ReadyButtonDriver.isSelfReady(model)) void ReadyButtonDriver.toggleReady(model);
  };
  void openScreen(FishingRareReplayPopup, '续玩弹窗打开失败', { onReady });
}
