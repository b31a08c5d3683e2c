import { Game } from '#engine/scene/Game';
import { Pin } from '#engine/view/Pin';
import { minutesClock } from '#framework/core/helpers/format';
import { secondsUntil } from '#framework/core/serverClock';
import { BaseUI } from '#framework/ui/BaseUI';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import { FishingLayout } from '#games/fishing/core/resources/FishingLayout';
import { FishingUiPaths } from '#games/fishing/core/resources/FishingUiPaths';

export interface FishingTopBarData {
  fishCoin?: number;
  remainSec?: number;
  endAt?: number;
  showTimer?: boolean;
}

/** The match's coins and the time left, at the upper right. */
export class FishingTopBar extends BaseUI {
  override layer: UILayer = UILayer.Scene;
  override requirePrefab = true;
  override prefabPath: string = FishingUiPaths.prefabTopBar;
  private _endAt = 0;

  override onOpen(data: FishingTopBarData = {}): void {
    super.onOpen(data);
    if (data.fishCoin === undefined) this.setFishCoinIdle();
    else this.setFishCoin(data.fishCoin);
    this.setTimerVisible(data.showTimer === true);
    this.setRemainSec(data.remainSec ?? 0);
    this.setDeadline(data.endAt ?? 0);
    this._place();
    this.listen(Game.running.screen, 'resize', this._place);
    this.every(1, () => this._tick());
  }

  setFishCoin(coins: number): void {
    write(this.node, 'CoinValue', Math.max(0, Math.floor(coins) || 0));
  }

  setFishCoinIdle(): void {
    write(this.node, 'CoinValue', '未开始');
  }

  setRemainSec(seconds: number): void {
    write(this.node, 'TimerValue', minutesClock(seconds));
  }

  setTimerVisible(isVisible: boolean): void {
    setShown(this.node, 'Timer', isVisible);
  }

  /** The timer counts down to this time, in epoch milliseconds; 0 leaves it standing. */
  setDeadline(endAt: number): void {
    if (endAt === this._endAt) return;
    this._endAt = endAt;
    this._tick();
  }

  private _tick(): void {
    if (this._endAt > 0) this.setRemainSec(secondsUntil(this._endAt));
  }

  /** The host's controls above it grow with the screen's width. */
  private _place(): void {
    const top = (FishingLayout.topBarTop * Game.running.screen.width) / FishingLayout.designWidth;
    this.node.ensure(Pin).set({ top }).align();
  }
}

declare module '#framework/ui/screens' {
  interface Screens {
    FishingTopBar: FishingTopBar;
  }
}
