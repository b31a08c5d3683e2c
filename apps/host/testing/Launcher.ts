import { Component } from '#engine/scene/Component';
import { EWebGameState } from '#framework/bridge/messages';
import { App } from '#framework/core/App';
import { GFM } from '#framework/core/GFM';

/** The least that a game's first scene does. */
export class Launcher extends Component {
  override async start() {
    await App.instance.startGame();
    GFM.setGameState(EWebGameState.GAMELAUNCH);
  }
}
