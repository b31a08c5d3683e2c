import { Game } from '#engine/scene/Game';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { NativeUiGuard } from '#framework/room/host/NativeUiGuard';
import { RoomScene } from '#framework/room/start/RoomScene';
import { MiningSessionService } from '#games/mining/session/MiningSessionService';

/** The game's one scene. It goes on when the start or the join fails, since the match can be played on the device. */
export class MiningRoomScene extends RoomScene {
  protected readonly startOptions = {
    failed: '[MiningRoomScene] 启动异常:',
    goesOnWith: '[MiningRoomScene] App.startGame 失败，继续本地玩法',
    finished: 'MiningRoom 启动完成（场景内应已有 Background + GameBoard）',
  };

  /** Shows frame rate and draw calls, over a part of the chat. */
  showPerformanceStats = false;

  override start(): Promise<void> {
    console.log('***---mining-version:1.0.0---***');
    if (this.showPerformanceStats) void showStats();
    const { width, height } = Game.running.screen;
    bootLog('MiningRoomScene.start', `visible=${width}x${height}`);
    return super.start();
  }

  protected override prepare(): void {
    MiningSessionService.instance.ensureNativeRoomEventsBound();
  }

  protected async enter(): Promise<void> {
    const session = MiningSessionService.instance;
    session.announceRoomProtocol();
    try {
      await bootTimed('join_room', () => session.startAfterLaunch({ fetchServer: true }));
    } catch (error) {
      console.warn('[MiningRoomScene] join_room 失败（本地玩法不受影响）', maskCredentials(error));
    }
    NativeUiGuard.resync();
  }
}

/** The overlay brings the drawing library along, which a game without a screen can't load. */
async function showStats(): Promise<void> {
  try {
    (await import('#framework/core/legacy/debug/DebugUtil')).DebugUtil.showStats();
  } catch (error) {
    console.warn('[MiningRoom] profiler.showStats 失败 @start', error);
  }
}
