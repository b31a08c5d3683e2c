import type { Game } from '#engine/scene/Game';
import { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { watchFirstFiles } from '#framework/core/launch';
import { program } from '#framework/core/program';
import { openScene } from '#framework/core/SceneManager';

/** Puts the program into its running game: the boot component, then the first scene, which starts the rest. */
export async function openGame(game: Game): Promise<void> {
  game.assets.preload('first');
  game.root.addChild(new Node('App')).addComponent(App);
  watchFirstFiles(game.assets);
  await openScene(program.profile.firstScene);
}
