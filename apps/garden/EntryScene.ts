import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { bootLog, bootTimed } from '#framework/core/BootTiming';
import { GFM } from '#framework/core/GFM';

/** Starts the program and hands over to the garden. The host covers the game until it hears of the launch. */
export class EntryScene extends Component {
  override async start(): Promise<void> {
    bootLog('Entry 场景 start（开始业务启动流程）');
    const { instance: app } = App;
    try {
      await bootTimed('Entry→startGame（鉴权/多语言等）', () => app.startGame());
      // Destroys this scene, so from here on nothing of it may be touched.
      await bootTimed('加载 DaDuzaru 场景', () => app.sceneManager.loadScene('DaDuzaru'));
      // The host uncovers the game at its launch, and should find no gaps then.
      await Game.running.assets.ready();
      GFM.setGameState(EWebGameState.GAMELAUNCH);
      bootLog('★★★ 已到达 PL_Launch（启动完成关键点）★★★');
    } catch (error) {
      console.error('[EntryScene] Initialization failed:', error);
      const text = error instanceof Error ? error.message : String(error);
      GFM.setGameState(EWebGameState.LOADERROR, { error: text });
    }
  }
}
