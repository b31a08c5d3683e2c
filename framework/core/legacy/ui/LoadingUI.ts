import { Component } from '#engine/scene/Component';
import { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import type { ProgressBar } from '#framework/ui/kit/ProgressBar';

/** The older loading overlay. It has no looks of its own: whoever shows it gives it a bar. */
export class LoadingUI extends Component {
  private static _instance: LoadingUI | null = null;

  progressBar: ProgressBar | null = null;

  static show(): LoadingUI {
    if (LoadingUI._instance?.isValid) return LoadingUI._instance;
    const node = new Node('LoadingUI');
    LoadingUI._instance = node.addComponent(LoadingUI);
    Game.running.scene?.addChild(node);
    return LoadingUI._instance;
  }

  static hide(): void {
    LoadingUI._instance?.node.destroy();
    LoadingUI._instance = null;
  }

  updateProgress(progress: number): void {
    if (this.progressBar) this.progressBar.share = progress;
  }
}
