/*
 * Lays a sheet with the final figures over the stage and offers one button to go on. The figures
 * are written once, from the result given to the constructor. Of the texts, only the host's
 * message can change afterwards, through setHostMessage, and it starts out empty.
 */
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { everywhere } from '#framework/ui/kit/specs';
import { write } from '#framework/ui/write';
import type { StackGameResult } from '#games/mining/stack/StackTypes';
import { FlatButton } from './FlatButton';
import { ACCENT, DARK, line, MUTED, TEXT } from './frameSpec';

/** The game's own result, over the whole stage. Its button works once, and not at all without an action. */
export class StackResultPanel {
  private readonly _node: Node;

  constructor(stage: Node, result: StackGameResult, label: string | undefined, action: (() => void) | null) {
    this._node = stage.addChild(build(resultSpec(result)));
    // Disabling comes first, so that the button is already off while the action runs.
    const button = new FlatButton(this._node, 'ConfirmResult', [0, -182, 500, 86], () => {
      button.enabled = false;
      action?.();
    });
    button.enabled = action !== null;
    // An empty label also falls back to the default text.
    button.paint(label || '再挑战一次', ACCENT, DARK);
  }

  setHostMessage(text: string): void {
    write(this._node, 'ResultHostMessage', text);
  }
}

const resultSpec = ({
  score,
  layers,
  maxCombo,
  perfectCount,
  comboScore,
  players,
}: StackGameResult): NodeSpec => ({
  name: 'StackResult',
  pin: everywhere,
  blocksTouch: true,
  // The first box dims the whole stage; the second is the panel, 646 by 600 about the centre.
  graphics: (pen) => pen.box().fill('#080f1d', 232).rect(-323, -300, 646, 600, 28).fill('#19263b'),
  children: [
    line('ResultTitle', 0, 225, 600, 34, TEXT, '两个人，一座塔'),
    line('ResultScore', 0, 122, 600, 68, ACCENT, `${score} 分`),
    line('ResultDetails', 0, 43, 610, 25, TEXT, `成功堆叠 ${layers} 层   ·   最高连击 ${maxCombo}`),
    line('ResultCombo', 0, -5, 610, 22, MUTED, `精准放置 ${perfectCount} 次   ·   连击加分 ${comboScore}`),
    line('ResultPlayers', 0, -71, 600, 25, TEXT, players.map(({ name }) => name).join('  ×  ')),
    line('ResultHostMessage', 0, -116, 600, 20, ACCENT),
  ],
});
