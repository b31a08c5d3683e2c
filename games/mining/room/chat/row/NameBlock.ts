import type { Node } from '#engine/scene/Node';
import { lettersOf } from '#engine/text/letters';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { Sprite } from '#engine/view/Sprite';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { fitChatDecoration, placeChatDecoration } from '#games/mining/room/chat/ChatDecoration';
import type { HeaderPiece } from './headerPieces';
import type { RecentMap } from './RecentMap';
import { badgeText, chatPicture } from './rowPieces';

const LINE_HEIGHT = 36;
const PICTURE_HEIGHT = 28;
const PICTURE_GAP = 4;

export interface PictureShapes {
  /** Width by height of the pictures that have loaded, by address. */
  aspects: RecentMap<number>;
  /** Called when a picture turns out to have another shape than its place. */
  bindAgain(): void;
}

/** Sets the pieces of a sender's name into a node from left to right, in as many lines as they need. */
export class NameBlock {
  private _x = 0;
  private _line = 0;

  constructor(
    private readonly _node: Node,
    private readonly _width: number,
    private readonly _shapes: PictureShapes,
  ) {}

  /** Gives the height of the lines. */
  fill(pieces: readonly HeaderPiece[]): number {
    for (const piece of pieces) {
      if ('badge' in piece) this._addBadge(piece);
      else if ('address' in piece) this._addPicture(piece);
      else this._addText(piece);
    }
    this._node.setSize(this._width, (this._line + 1) * LINE_HEIGHT);
    return this._node.height;
  }

  private _addText(piece: Extract<HeaderPiece, { color: string }>): void {
    const { text, color, isOutlined } = piece;
    const outline = isOutlined ? { color: '#ffffff', width: 1 } : null;
    const node = build({
      name: 'Text',
      label: { text, color, outline, bold: true, lineHeight: LINE_HEIGHT },
    });
    this._node.addChild(node);
    const letters = lettersOf(text);
    if (letters.length > 1 && node.width > this._width - this._x) {
      node.destroy();
      for (const letter of letters) this._addText({ ...piece, text: letter });
      return;
    }
    if (node.width > this._width) {
      node.ensure(Label).overflow = 'shrink';
      node.width = this._width;
    }
    this._place(node, 0);
  }

  private _addBadge({ badge, width, height, text }: Extract<HeaderPiece, { badge: string }>): void {
    const size = [Math.min(width, this._width), height] as const;
    const children = text ? [badgeText(text, ...size)] : [];
    this._place(this._node.addChild(build({ name: 'Badge', size, sprite: chatPicture(badge), children })));
  }

  private _addPicture({
    address,
    aspect: expected,
    isRound,
  }: Extract<HeaderPiece, { address: string }>): void {
    const { aspects, bindAgain } = this._shapes;
    const aspect = isRound ? 1 : (aspects.get(address) ?? expected);
    const { width, height } = fitChatDecoration(PICTURE_HEIGHT, aspect, this._width);
    const mask = isRound ? ({ shape: 'ellipse' } as const) : undefined;
    const node = this._node.addChild(build({ name: 'Picture', size: [width, height], mask }));
    this._place(node);
    void setPicture(node, address).then(() => {
      const frame = node.isValid ? node.ensure(Sprite).frame : null;
      if (isRound || !frame?.width || !frame.height || frame.width / frame.height === aspect) return;
      aspects.set(address, frame.width / frame.height);
      bindAgain();
    });
  }

  private _place(node: Node, gap = PICTURE_GAP): void {
    const { x, line, nextX } = placeChatDecoration(this._x, this._line, node.width, this._width, gap);
    node.setPosition(x + node.width / 2, -(line + 0.5) * LINE_HEIGHT);
    this._x = nextX;
    this._line = line;
  }
}
