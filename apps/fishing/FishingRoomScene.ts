import { bootLog, bootTimed } from '#framework/core/BootTiming';
import type { DeviceQualityState } from '#framework/core/quality/DeviceQuality';
import { RoomScene } from '#framework/room/start/RoomScene';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { FishingPond } from '#games/fishing/pond/FishingPond';
import { lateModels, showPond } from '#games/fishing/pond/scene/loadModel';
import { FishingShellUi } from '#games/fishing/screens/shell/FishingShellUi';

/** Seconds, since models that were missed often come together. */
const RENEWAL_PAUSE = 0.5;

/** The game's one scene. It puts the session, the screens and the pond together, and the session ends with it. */
export class FishingRoomScene extends RoomScene {
  protected readonly startOptions = {
    failed: '[FishingRoomScene] boot failed:',
    startStep: 'FishingRoom→startGame',
  };

  private _pond!: FishingPond;
  private _qualityStep = 0;
  private _cancelRenewal = () => {};

  override onLoad(): void {
    console.log('***---fishing-version:1.0.256---***');
    bootLog('FishingRoomScene onLoad');
    const session = FishingSessionService.instance;
    session.shell = FishingShellUi;
    session.ensureNativeRoomEventsBound();
    this.atEnd(() => session.dispose());
    this._pond = this.node.addComponent(FishingPond);
    this.listen(lateModels, 'arrived', () => {
      this._cancelRenewal();
      this._cancelRenewal = this.after(RENEWAL_PAUSE, () => this._renewPond());
    });
  }

  protected override prepare({ step }: DeviceQualityState): void {
    this.lowerQuality(step);
  }

  protected override content(): Promise<unknown> {
    return this._pond.built;
  }

  protected override lowerQuality(step: number): void {
    this._qualityStep = step;
    this._pond.setQualityStep(step);
  }

  protected async enter(): Promise<void> {
    bootLog('★★★ 已到达 PL_Launch ★★★');
    showPond();
    void this._pond.stock();
    await bootTimed('FishingSession.start', () => FishingSessionService.instance.startAfterLaunch());
  }

  /** A new pond takes up the match as it finds it, and has the model that was missing. */
  private _renewPond(): void {
    this.node.removeComponent(this._pond);
    this._pond = this.node.addComponent(FishingPond);
    this._pond.setQualityStep(this._qualityStep);
    void this._pond.stock();
  }
}
