/*
 * Builds the stage once and then fits it to the parent at each draw, so a resize needs no event of
 * its own. The ground line is passed on at each fit, while sizes and child positions are only
 * redone when the measured layout changes. The drop message is written by announce, but its fade
 * and size follow from the age of the placement in the drawn state.
 */
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { stackPlacementAgeMs } from '#games/mining/stack/StackMath';
import type { StackPlacement, StackState } from '#games/mining/stack/StackTypes';
import { StackBoardView } from '#games/mining/stack/view/board/StackBoardView';
import { backdropSpec, compactY, line } from '#games/mining/stack/view/frame/frameSpec';
import type { StackGameOptions } from './StackGameOptions';
import { STAGE_HEIGHT, STAGE_WIDTH, type StackLayoutBox } from './StackLayout';
import { getStackViewport } from './StackViewport';

/** The node "Stage" with the tower and the drop message, fitted into the game's parent. */
export class StackStage {
  readonly node: Node;
  readonly board: StackBoardView;
  private readonly _backdrop: Node | null;
  private readonly _message: Node;
  /** The y that each child was built with. */
  private readonly _homes = new Map<Node, number>();
  private _layoutKey = '';

  constructor(
    private readonly _root: Node,
    private readonly _options: StackGameOptions,
  ) {
    const isFramed = !_options.frameless;
    this._backdrop = isFramed ? _root.addChild(build(backdropSpec)) : null;
    this.node = _root.addChild(
      build({ name: 'Stage', size: [STAGE_WIDTH, STAGE_HEIGHT], blocksTouch: isFramed }),
    );
    this.board = new StackBoardView(this.node);
    this.board.setBaseFramePath(_options.baseFramePath ?? null);
    this._message = this.node.addChild(
      build({ ...line('PlacementFeedback', 0, 83, 670, 32, '#ffa3a0'), opacity: 0 }),
    );
    this._message.ensure(Label).set({ bold: true, outline: { color: '#3a1030', width: 6 } });
  }

  announce({ kind }: StackPlacement): void {
    // Any other drop clears the text, so the fade that follows shows nothing.
    this._message.ensure(Label).text = kind === 'miss' ? '差一点，再来一局' : '';
  }

  draw(state: StackState, nowMs: number, frameSeconds: number): void {
    this.fit();
    this.board.draw(state, nowMs, frameSeconds);
    // Without a placement the age counts as one second, which makes the message fully transparent.
    const age = state.placement ? stackPlacementAgeMs(nowMs, state.placement.atMs) / 1000 : 1;
    this._message.opacity = Math.round(255 * (1 - age));
    // Starts at 1.14 and is back to 1 after 0.14 / 0.6 ≈ 0.23 seconds, well before the fade ends.
    this._message.scale = 1 + Math.max(0, 0.14 - 0.6 * age);
  }

  fit(): void {
    const { parent } = this._root;
    if (!parent) return;
    const { safeInsets, compact = false, groundY = Number.NaN } = this._options;
    const viewport = getStackViewport(parent, safeInsets, compact ? 860 : 1280);
    const { width, height, scale, centerX, centerY } = viewport;
    // Undoes the stage's offset and scale, since the board counts in stage units.
    if (Number.isFinite(groundY)) this.board.setBaseY((groundY - parent.y - centerY) / scale);

    const key = [parent.width, parent.height, width, height, scale, centerX, centerY].join(':');
    // Nodes added after a layout keep their own y until one of these values changes.
    if (key === this._layoutKey) return;
    this._layoutKey = key;
    this._root.setSize(parent.width, parent.height);
    // The backdrop hangs on the root, not the stage, so it covers the whole parent, insets
    // included.
    this._backdrop?.setSize(parent.width, parent.height);
    this._backdrop?.setPosition(parent.box.x + parent.width / 2, parent.box.y + parent.height / 2);
    this.node.scale = scale;
    this.node.setPosition(centerX, centerY);
    this.node.setSize(width, height);
    this._placeChildren(viewport, compact);
    this.board.setViewport(-height / 2, height / 2, compact);
  }

  /** Upper nodes keep their distance from the top edge, lower ones from the bottom. */
  private _placeChildren({ height, topShift, bottomShift }: StackLayoutBox, compact: boolean): void {
    for (const child of this.node.children) {
      // The board gets its place from setBaseY and setViewport, and the result panel keeps the y
      // it was built with.
      if (child === this.board.node || child.name === 'StackResult') continue;
      // Shifts start from the first y, not the current one, or they would add up. A node built at
      // 83 goes to 103 with a shift of 20, and then to 3 with −80, not to 23.
      const y = this._homes.get(child) ?? child.y;
      this._homes.set(child, y);
      const fixed = compact ? compactY(child.name, height / 2) : undefined;
      child.y = fixed ?? y + (y >= 0 ? topShift : bottomShift);
    }
  }
}
