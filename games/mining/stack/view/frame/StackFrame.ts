/*
 * Builds the screen's nodes once in the constructor, then refreshes them from the game's state
 * whenever show is called. Texts and cards are found again by node name, so the names used here
 * must match those in frameSpec. The drop buttons are kept in a field instead, and their clicks
 * leave through the actions; the state passed to show is only read.
 */
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { Label } from '#engine/view/Label';
import { componentIn } from '#framework/ui/componentIn';
import { write } from '#framework/ui/write';
import type { StackState } from '#games/mining/stack/StackTypes';
import type { StackFeedback } from '#games/mining/stack/view/game/StackFeedback';
import type { StackGameOptions } from '#games/mining/stack/view/game/StackGameOptions';
import { FlatButton } from './FlatButton';
import { cardX, DARK, MUTED, playerColor, playerSpecs, textSpecs } from './frameSpec';

export interface StackFrameActions {
  drop(playerId: string): void;
  exit(): void;
}

/** What makes a whole screen of the tower, for two players at one device: title, score, cards and buttons. */
export class StackFrame {
  private readonly _dropButtons: FlatButton[];

  constructor(
    private readonly _stage: Node,
    options: StackGameOptions,
    feedback: StackFeedback,
    actions: StackFrameActions,
  ) {
    this._dropButtons = options.players.map((player, i) => {
      for (const spec of playerSpecs(player, i)) _stage.addChild(build(spec));
      // The card's spec draws nothing by itself; _showCard needs this component to paint it.
      _stage.child(`Player${i + 1}`)?.addComponent(Graphics);
      const place = [cardX(i), -575, 314, options.compact ? 112 : 100] as const;
      return new FlatButton(_stage, `Place${i}`, place, () => actions.drop(player.id));
    });
    for (const spec of textSpecs(options)) _stage.addChild(build(spec));
    new FlatButton(_stage, 'Exit', [-286, 656, 104, 50], actions.exit).paint(
      options.onExit ? '返回' : '重来',
    );

    // The arrow names sound before it exists, which works because it first runs after the
    // assignment below.
    const paintSound = () => sound.paint(feedback.enabled ? '声音 开' : '声音 关');
    const sound = new FlatButton(_stage, 'Sound', [278, 656, 118, 50], () => {
      feedback.enabled = !feedback.enabled;
      paintSound();
    });
    paintSound();
  }

  show(state: StackState, controlled: ReadonlySet<string>): void {
    const { phase, players, activePlayerIndex, blocks, combo, maxCombo } = state;
    const turn = `轮到 ${players[activePlayerIndex]?.name} 放置`;
    write(this._stage, 'Score', state.score);
    // One block is not counted as a layer: 8 blocks read as 7.
    write(this._stage, 'Metrics', `${blocks.length - 1} 层   ·   连击 ${combo}   ·   最高连击 ${maxCombo}`);
    write(this._stage, 'Turn', { ended: '合作挑战结束', settling: '正在放置…', moving: turn }[phase]);
    players.forEach(({ id, name }, i) => {
      // Once the game has ended nobody is active, so every card is dimmed and every button
      // disabled.
      const isActive = i === activePlayerIndex && phase !== 'ended';
      this._showCard(i, isActive, phase);
      const waiting = isActive ? '放置中…' : '等待搭档';
      const mayDrop = controlled.has(id) && isActive && phase === 'moving';
      // Buttons were made in the order of options.players, so the state must list the same players
      // in that order, and no more of them.
      const button = this._dropButtons[i]!;
      button.enabled = mayDrop;
      if (mayDrop) button.paint(`${name} · 放置`, playerColor(i), DARK);
      else button.paint(controlled.has(id) ? waiting : `${name} · 观战`, '#1e2b40', MUTED);
    });
  }

  setHostMessage(text: string): void {
    write(this._stage, 'HostMessage', text);
  }

  private _showCard(index: number, isActive: boolean, phase: StackState['phase']): void {
    const pen = componentIn(this._stage, `Player${index + 1}`, Graphics);
    pen
      .clear()
      .box(18)
      .fill(isActive ? '#1e3142' : '#182235');
    if (isActive) pen.stroke(playerColor(index), 2);
    // During play only the active player's card shows this; at the end every card does, in the
    // muted colour.
    const own = { ended: '挑战完成', settling: '放置中…', moving: '轮到你了' }[phase];
    componentIn(this._stage, `PlayerHint${index}`, Label).set({
      text: isActive || phase === 'ended' ? own : '等待搭档操作',
      color: isActive ? playerColor(index) : MUTED,
    });
  }
}
