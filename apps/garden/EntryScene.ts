import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import type { Label } from '#engine/view/Label';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import { launch } from '#framework/core/launch';
import { SceneName } from '#games/garden/SceneName';
import { GardenScene } from '#games/garden/scene/GardenScene';

/** Starts the program and hands over to the garden. The host covers the game until it hears of the launch. */
export class EntryScene extends Component {
  statusLabel: Label | null = null;
  progressBar: { progress: number } | null = null;

  override onLoad(): void {
    bootLog('Entry 场景 onLoad');
    this._update('Initializing...');
  }

  override async start(): Promise<void> {
    const scene = Game.running.scene?.name || '(null)';
    if (scene !== SceneName.Entry) return reportFailure(`unexpected launch scene: ${scene}`);
    bootLog('Entry 场景 start（开始业务启动流程）');
    try {
      await this._launch();
    } catch (error) {
      console.error('[EntryScene] Initialization failed:', maskCredentials(error));
      this._update('Initialization failed, please restart');
      reportFailure(error instanceof Error ? error.message : String(error));
    }
  }

  private async _launch(): Promise<void> {
    const { instance: app } = App;
    this._update('Loading resources...', 0.1);
    await bootTimed('Entry→startGame（鉴权/多语言等）', () => app.startGame());
    this._update('Entering my garden...', 0.9);
    await bootTimed('加载 DaDuzaru 场景', () => app.sceneManager.loadScene(SceneName.DaDuzaru, {}));
    await launch(GardenScene.instance?.opened);
    bootLog('★★★ 已到达 PL_Launch（启动完成关键点）★★★');
    this._update('Ready!', 1);
  }

  private _update(status: string, progress?: number): void {
    console.log(`[EntryScene] ${status}`);
    // The switch to the garden destroys this scene, and the launch goes on without it.
    if (!this.isValid) return;
    if (this.statusLabel) this.statusLabel.text = status;
    if (this.progressBar && progress !== undefined) this.progressBar.progress = progress;
  }
}

function reportFailure(error: string): void {
  GFM.setGameState(EWebGameState.LOADERROR, { error });
}
