import { Game } from '#engine/scene/Game';
import { build } from '#engine/view/build';
import { bootLog, bootLogStep } from '#framework/core/BootTiming';

/** Opens the game's scenes. Each is the prefab at "scene/" and its name; the scene before it is destroyed. */
export class SceneManager {
  private _currentScene = '';
  private _isLoading = false;

  get currentScene(): string {
    return this._currentScene;
  }

  get isLoading(): boolean {
    return this._isLoading;
  }

  /** Fails when there is no such scene, and while another one is being opened. */
  async loadScene(name: string): Promise<void> {
    if (this._isLoading) {
      const error = new Error('[SceneManager] Scene is already loading');
      console.warn(error.message);
      throw error;
    }
    this._isLoading = true;
    try {
      bootLog(`开始切换场景 → ${name}`);
      const start = performance.now();
      const game = Game.running;
      const prefab = await game.assets.loadPrefab(`scene/${name}`);
      if (!prefab) throw new Error(`[SceneManager] There is no scene "${name}"`);
      game.showScene(build(prefab));
      this._currentScene = name;
      bootLogStep(`场景切换完成 → ${name}`, performance.now() - start);
    } finally {
      this._isLoading = false;
    }
  }
}
