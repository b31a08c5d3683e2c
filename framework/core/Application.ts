import { WebAudio } from '#engine/audio/WebAudio';
import { startInBrowser } from '#engine/platform/startInBrowser';
import { EWebGameState } from '#framework/bridge/messages';
import { bootPageLog, since } from '#framework/core/BootTiming';
import type { GameProfile } from '#framework/core/GameProfile';
import { GFM } from '#framework/core/GFM';
import { maskConsole } from '#framework/core/helpers/maskConsole';
import { loadManifest } from '#framework/core/loadManifest';
import { openGame } from '#framework/core/openGame';
import { program } from '#framework/core/program';
import { endArrivalWatch } from '#framework/core/watchArrival';

/** Runs a game in this page, and adds the engine's own start to the boot timeline. */
export class Application {
  constructor(profile: Partial<GameProfile>) {
    maskConsole(console);
    GFM.reset(profile);
    bootPageLog('Application 初始化（引擎对象已就绪）');
    endArrivalWatch();
  }

  /** The host hears when the game can't be shown, since it covers the page until the launch. */
  async start(): Promise<void> {
    const { name, prefabs, needsWebGL2 } = program.profile;
    const [width, height] = program.profile.designSize;
    const base = `${import.meta.env.BASE_URL}art/${name}/`;
    const start = performance.now();
    bootPageLog('开始执行 game.init');
    try {
      const assets = { manifest: await loadManifest(base), base, prefabs };
      const game = await startInBrowser({ width, height, needsWebGL2, assets, audio: new WebAudio() });
      bootPageLog('引擎初始化完成');
      bootPageLog('game.init 结束', since(start));
      bootPageLog('游戏初始化完成（即将进入 Entry 场景）');
      await openGame(game);
    } catch (error) {
      console.error('[Game] The game could not be opened:', error);
      GFM.setGameState(EWebGameState.LOADERROR, { error: String(error) });
    }
  }
}
