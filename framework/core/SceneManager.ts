import { Game } from '#engine/scene/Game';
import { build, type NodeSpec } from '#engine/view/build';
import { picturesIn } from '#engine/view/picturesIn';
import { bootLog, bootLogStep } from '#framework/core/BootTiming';
import type { Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';
import { Bundle } from '#framework/core/resources/Bundle';

/** Switches between the game's scenes. Each is the prefab at "scene/" and its name; the one before it is destroyed. */
export class SceneManager {
  private _currentScene = '';
  private _previousScene = '';
  private _isLoading = false;
  private _sceneData: Fields | null = null;

  /** The scene switched to last. The program's first scene doesn't count, so `back` never leads there. */
  get currentScene(): string {
    return this._currentScene;
  }

  get previousScene(): string {
    return this._previousScene;
  }

  get isLoading(): boolean {
    return this._isLoading;
  }

  /** Fails when the scene, its pictures or one of its bundles is missing, and then leaves the current scene as it is. */
  async loadScene(
    name: string,
    data: Fields | null = null,
    onProgress?: (done: number) => void,
  ): Promise<void> {
    if (this._isLoading) {
      const error = new Error('[SceneManager] Scene is already loading');
      console.warn(error.message);
      if (program.profile.secondSceneSwitch === 'fails') throw error;
      return;
    }
    this._isLoading = true;
    this._sceneData = data;
    try {
      bootLog(`开始切换场景 → ${name}`);
      const start = performance.now();
      // The host covers the first scene, whose requests shouldn't wait for its pictures.
      if (this._currentScene) await this.preloadScene(name);
      await openScene(name);
      this._previousScene = this._currentScene;
      this._currentScene = name;
      onProgress?.(1);
      bootLogStep(`场景切换完成 → ${name}`, performance.now() - start);
    } finally {
      this._isLoading = false;
    }
  }

  /** What the last switch brought along, once. */
  consumeSceneData(): Fields | null {
    const data = this._sceneData;
    this._sceneData = null;
    return data;
  }

  async back(fallback = program.profile.mainScene): Promise<void> {
    const target = this._previousScene || fallback;
    if (target && target !== this._currentScene) await this.loadScene(target);
  }

  async preloadScene(name: string): Promise<void> {
    const pictures = picturesIn(await fetchScene(name));
    if (!(await Game.running.assets.loadPixels(pictures)))
      throw new Error(`[SceneManager] The pictures of scene "${name}" could not be loaded`);
  }
}

/** Shows a scene past the manager, as the program does with its first one. */
export async function openScene(name: string): Promise<void> {
  const game = Game.running;
  game.showScene(build(await fetchScene(name)));
}

async function fetchScene(name: string): Promise<NodeSpec> {
  const { assets } = Game.running;
  for (const bundle of program.profile.sceneBundles[name] ?? []) await Bundle.load(bundle);
  const prefab = await assets.loadPrefab(`scene/${name}`);
  if (!prefab) throw new Error(`[SceneManager] There is no scene "${name}"`);
  return prefab;
}
