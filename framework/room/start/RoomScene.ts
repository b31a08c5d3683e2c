import { CancelledWork } from '#engine/scene/CancelledWork';
import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { GFM } from '#framework/core/GFM';
import { errorText } from '#framework/core/helpers/errorText';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { launch } from '#framework/core/launch';
import { DeviceQuality, type DeviceQualityState } from '#framework/core/quality/DeviceQuality';
import { showWaitingSign } from '#framework/ui/showWaitingSign';

/** What a game's start writes into the log, and whether it survives a failed start of the framework. */
export interface RoomStartOptions {
  /** Stands before the error that ends the start. */
  failed: string;
  /** The boot log's name for the framework's start; "App.startGame" by default. */
  startStep?: string;
  /** The boot log's last line. */
  finished?: string;
  /** For a game that can be played without the framework's start: the warning with which it goes on. */
  goesOnWith?: string;
}

/**
 * The root of a room game's one scene. Its start rates the device, starts the framework, tells the host of the launch,
 * enters the room and then watches the frame rate. A failure ends it, and the host hears of one only before the launch.
 */
export abstract class RoomScene extends Component {
  protected abstract readonly startOptions: RoomStartOptions;

  /** Before the framework starts: the place to listen to the host, whose commands may come from then on. */
  protected prepare?(quality: DeviceQualityState): void;

  /** What the first screen needs beside its pictures; the launch waits for it. */
  protected content?(): Promise<unknown>;

  /** After the launch, once the host has named the player: joins the room and opens its first screen. */
  protected abstract enter(quality: DeviceQualityState): Promise<unknown>;

  /** The device has proved too slow, and the game should do less from this step on. */
  protected lowerQuality?(step: number): void;

  private _isLaunched = false;

  override async start(): Promise<void> {
    this.atEnd(() => DeviceQuality.stopMonitoring());
    this.listen(Game.running, 'show', () => DeviceQuality.settle());
    try {
      await this._boot();
    } catch (error) {
      console.error(this.startOptions.failed, maskCredentials(error));
      if (this._isLaunched) return;
      const text = errorText(error);
      GFM.setGameState(EWebGameState.LOADERROR, { error: text });
    }
  }

  override update(seconds: number): void {
    DeviceQuality.tick(seconds);
  }

  private async _boot(): Promise<void> {
    const quality = await bootTimed('DeviceQuality.resolve', () => DeviceQuality.resolve());
    if (!this.isValid) return;
    bootLog(`DeviceQuality tier=${quality.tier} step=${quality.step} fps=${Game.running.frameRate}`);
    this.prepare?.(quality);
    await this._startFramework();
    if (!this.isValid) return;
    await launch(this.content?.());
    this._isLaunched = true;
    if (!this.isValid) return;
    const entering = this._enterByName(quality);
    showWaitingSign(entering, this.node);
    try {
      await entering;
    } catch (error) {
      // A room that was left on its way in may be entered again, so the frame rate is watched all the same.
      if (!(error instanceof CancelledWork)) throw error;
    }
    if (!this.isValid) return;
    DeviceQuality.startMonitoring((step, averageFps) => {
      this.lowerQuality?.(step);
      bootLog(`DeviceQuality step=${step}, averageFps=${averageFps.toFixed(1)}`);
    });
    if (this.startOptions.finished) bootLog(this.startOptions.finished);
  }

  private async _enterByName(quality: DeviceQualityState): Promise<void> {
    await App.instance.whenPlayerNamed();
    if (this.isValid) await this.enter(quality);
  }

  private async _startFramework(): Promise<void> {
    const { startStep = 'App.startGame', goesOnWith } = this.startOptions;
    try {
      await bootTimed(startStep, () => App.instance.startGame());
    } catch (error) {
      if (!goesOnWith) throw error;
      console.warn(goesOnWith, maskCredentials(error));
    }
  }
}
