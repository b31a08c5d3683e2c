import { Component } from '#engine/scene/Component';
import { StackGame } from '#games/mining/stack/view/game/StackGame';

/** The developer scene "StackDemo": the stacking game alone, for two players at one device. */
export class StackDemo extends Component {
  override start(): void {
    const game = StackGame.mount(this.node.parent ?? this.node, {
      players: [
        { id: 'player-a', name: '玩家一' },
        { id: 'player-b', name: '玩家二' },
      ],
      subtitle: '同屏双人 · 各点自己的按钮，交替搭一座塔',
    });
    this.atEnd(() => game.dispose());
  }
}
