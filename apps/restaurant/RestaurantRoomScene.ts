import { App } from '#framework/core/App';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { RoomScene } from '#framework/room/start/RoomScene';
import { MapMicLayerView } from '#games/restaurant/map/MapMicLayerView';
import { RestaurantSessionService } from '#games/restaurant/session/RestaurantSessionService';

/** The game's one scene: the kitchen's map, with the shell above it. Leaving and entering rooms is the session's work. */
export class RestaurantRoomScene extends RoomScene {
  protected readonly startOptions = {
    failed: '[RestaurantRoomScene] 启动失败:',
    finished: 'RestaurantRoom 基建启动完成',
  };

  override onLoad(): void {
    console.log('***---restaurant-version:1.0.259---***');
    bootLog('RestaurantRoomScene.start');
  }

  protected override prepare(): void {
    RestaurantSessionService.instance.ensureNativeRoomEventsBound();
  }

  /** A failed join leaves the room empty, but the shell opens all the same. */
  protected async enter(): Promise<void> {
    await bootTimed('join_room 进房快照', () => RestaurantSessionService.instance.startAfterLaunch());
    if (!this.isValid) return;
    NativeUiGuard.resync();
    await bootTimed('打开 RestaurantShell', () => App.instance.uiManager.open('RestaurantShellUI'));
    if (this.isValid) MapMicLayerView.instance?.bindFromApp();
  }
}
