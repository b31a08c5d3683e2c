import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { RoomScene } from '#framework/room/start/RoomScene';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingShellUi } from '#games/fishing/screens/shell/FishingShellUi';

/** The game's one scene. It puts the session, the screens and the pond together, and the session ends with it. */
export class FishingRoomScene extends RoomScene {
  protected readonly startOptions = {
    failed: '[FishingRoomScene] boot failed:',
    startStep: 'FishingRoom→startGame',
  };

  override onLoad(): void {
    console.log('***---fishing-version:1.0.256---***');
    bootLog('FishingRoomScene onLoad');
    const session = FishingSessionService.instance;
    session.shell = FishingShellUi;
    session.ensureNativeRoomEventsBound();
    this.atEnd(() => session.dispose());
  }

  protected async enter(): Promise<void> {
    bootLog('★★★ 已到达 PL_Launch ★★★');
    await bootTimed('FishingSession.start', () => FishingSessionService.instance.startAfterLaunch());
  }
}
