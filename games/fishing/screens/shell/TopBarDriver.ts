import { ApiConfig } from '#framework/bridge/ApiConfig';
import { App } from '#framework/core/App';
import { closeScreen } from '#framework/ui/closeScreen';
import type { FishingModel } from '#games/fishing/core/FishingModel';
import { isMatchPlaying } from '#games/fishing/core/FishingPhase';
import { FishingTopBar } from '#games/fishing/screens/topBar/FishingTopBar';
import { openScreen } from './openScreen';

/** From this build on, the host draws the top bar itself. */
const NATIVE_TOP_BAR_MIN_CODE_TAG = 'varno-3.0.940';
const MOST_FAILED_OPENS = 3;

/** Keeps the top bar open and up to date for hosts that have none of their own. */
export class TopBarDriver {
  private _failedOpens = 0;
  private _isOpening = false;

  async sync(model: FishingModel): Promise<void> {
    if (ApiConfig.isCodeTagAtLeast(NATIVE_TOP_BAR_MIN_CODE_TAG)) return this.closeAll();
    const bar = App.instance.uiManager.getUI(FishingTopBar);
    if (bar) return draw(bar, model);
    if (this._isOpening || this._failedOpens >= MOST_FAILED_OPENS) return;
    this._isOpening = true;
    const outcome = await openScreen(FishingTopBar, 'TopBar 打开/关闭失败', { showTimer: false });
    this._isOpening = false;
    if (outcome === 'failed') this._failedOpens++;
    if (outcome === 'opened') await this.sync(model);
  }

  closeAll(): Promise<void> {
    return closeScreen(FishingTopBar);
  }
}

function draw(bar: FishingTopBar, model: FishingModel): void {
  const isPlaying = isMatchPlaying(model.phase);
  if (isPlaying) bar.setFishCoin(model.currentFishCoin);
  else bar.setFishCoinIdle();
  bar.setTimerVisible(isPlaying);
  bar.setDeadline(isPlaying ? model.gameEndAt : 0);
  if (isPlaying && model.gameEndAt <= 0) bar.setRemainSec(model.gameRemainSec);
}
