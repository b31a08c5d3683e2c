/*
 * Builds a row of name pieces and an optional badge beside a seat's name, and scrolls the pieces
 * when they do not fit. `bind` compares a signature of everything drawn and rebuilds the nodes
 * only on a difference. `_layOut` then measures and places them, and runs again whenever a picture
 * has loaded, since its real proportions may change the width. Each layout ends with `onLayout`,
 * so the owner can react to the new `width`.
 */
import { Node } from '#engine/scene/Node';
import { Tween } from '#engine/tween/Tween';
import { build } from '#engine/view/build';
import { Mask } from '#engine/view/Mask';
import { Sprite } from '#engine/view/Sprite';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { type MicSeatInfo, MicState } from '#games/mining/room/mic/MicModel';
import {
  BADGE_WIDTHS,
  DEFAULT_ROOM_MODE,
  micNameBadgeOf,
  NAME_ART,
  type NameBadge,
  type NamePiece,
  namePiecesOf,
} from './namePieces';

export interface NameDecorOptions {
  maxWidth: number;
  lineHeight: number;
  color?: string;
  isRoomOwner?: boolean;
  roomMode?: number;
  useNameColors?: boolean;
}

export const NAME_COLOR = '#ffffffeb';
const BADGE = { height: 28, gap: 4 };
const MARQUEE = { pauseSeconds: 1.2, speed: 60, beyond: 32 };

/** A seated member's name with badge, title, naming and pendant. What is too wide for the row runs through it. */
export class MicNameDecorView {
  /** The row, "NameDecorations"; its owner places it. */
  readonly node: Node;
  onLayout: (() => void) | null = null;

  private _options: NameDecorOptions;
  private _signature = '';
  private _marquee: Tween<Node> | null = null;

  constructor(seatNode: Node, options: NameDecorOptions) {
    this._options = options;
    const name = seatNode.child('Name');
    // The row takes the position of the seat's own "Name" node, where there is one, and stays
    // hidden until an occupied seat is bound.
    this.node = seatNode.addChild(build({ name: 'NameDecorations', x: name?.x, y: name?.y, active: false }));
  }

  get width(): number {
    return this.node.width;
  }

  /** Takes effect with the next `bind`. */
  setAppearance(
    maxWidth: number,
    color: string,
    isRoomOwner = false,
    roomMode = DEFAULT_ROOM_MODE,
    lineHeight = this._options.lineHeight,
  ): void {
    this._options = { ...this._options, maxWidth, color, isRoomOwner, roomMode, lineHeight };
  }

  /** Builds the row anew only when it would look different. */
  bind(seat: MicSeatInfo | null | undefined): void {
    const { maxWidth, lineHeight, color = NAME_COLOR, isRoomOwner = false, roomMode } = this._options;
    const isOccupied = seat?.state === MicState.Occupied;
    const pieces = isOccupied ? namePiecesOf(seat, color, this._options.useNameColors !== false) : [];
    const badge = micNameBadgeOf(seat, isRoomOwner, roomMode);
    const signature = JSON.stringify([pieces, badge, maxWidth, lineHeight]);
    // Visibility is not part of the signature, so it is set before the early return.
    this.node.active = isOccupied;
    if (signature === this._signature) return;
    // `stop` empties the signature, so it has to come before the new one is stored.
    this.stop();
    this._signature = signature;
    this.node.destroyChildren();
    this.node.width = 0;
    // An empty seat ends here with a width of 0 and without a call to `onLayout`.
    if (!isOccupied) return;

    // The viewport must be the first child and the badge the second, because `_layOut` tells them
    // apart by position.
    const viewport = this.node.addChild(build({ name: 'NameViewport', mask: {} }));
    const content = viewport.addChild(build({ name: 'NameContent', anchor: [0, 0.5] }));
    for (const piece of pieces) content.addChild(this._pieceNode(piece));
    if (badge) this.node.addChild(this._badgeNode(badge));
    this._layOut();
  }

  /** Halts the marquee; the next `bind` builds the row anew. */
  stop(): void {
    this._signature = '';
    this._marquee?.stop();
  }

  dispose(): void {
    this.stop();
    this.onLayout = null;
    // Only the contents are destroyed; the row itself remains a child of the seat.
    if (this.node.isValid) this.node.destroyChildren();
  }

  private _pieceNode(piece: NamePiece): Node {
    const { lineHeight } = this._options;
    if ('picture' in piece) {
      const resize = (node: Node, aspect: number) => node.setSize(lineHeight * aspect, lineHeight);
      return this._pictureNode(piece.name, piece.picture, piece.aspect, resize);
    }
    const { text, color, isOutlined = false } = piece;
    // A line height of 28 gives 20.16, rounded to a font size of 20, and an outline of 20 / 7,
    // rounded to 3. Small rows stop at 12.
    const fontSize = Math.max(12, Math.round(0.72 * lineHeight));
    const outline = isOutlined ? { color: '#ffffff', width: Math.round(fontSize / 7) } : null;
    return build({ name: 'Text', label: { text, color, fontSize, lineHeight, bold: isOutlined, outline } });
  }

  private _badgeNode(badge: NameBadge): Node {
    const resize = (node: Node, aspect: number) => {
      // The 16 are the gap of 4 and the 12 that `_layOut` grants the name at least. With
      // `maxWidth` 60 and an aspect of 2, the badge shrinks to 44 by 22, which leaves exactly 12
      // for the name.
      const height = Math.min(BADGE.height, (this._options.maxWidth - 16) / aspect);
      node.setSize(height * aspect, height);
    };
    return this._pictureNode(
      'MemberBadge',
      `${NAME_ART}/${badge}`,
      BADGE_WIDTHS[badge] / BADGE.height,
      resize,
    );
  }

  /** Sized by the expected aspect ratio at first, and by its own once it has loaded. */
  private _pictureNode(
    name: string,
    source: string,
    aspect: number,
    resize: (node: Node, aspect: number) => void,
  ) {
    const node = new Node(name);
    const sprite = node.addComponent(Sprite);
    resize(node, aspect);
    void setPicture(sprite, source).then(() => {
      // The row may have been rebuilt while the picture was loading. Without a frame the expected
      // size stays.
      if (!node.isValid || !sprite.frame) return;
      resize(node, sprite.frame.width / Math.max(1, sprite.frame.height));
      this._layOut();
    });
    return node;
  }

  private _layOut(): void {
    const { maxWidth, lineHeight } = this._options;
    const [viewport, badge] = this.node.children;
    const content = viewport?.children[0];
    if (!viewport || !content) return;
    let contentWidth = 0;
    for (const piece of content.children) {
      // Pieces are placed by their centres, counted from the content's left edge, where its anchor
      // lies.
      piece.x = contentWidth + piece.width / 2;
      contentWidth += piece.width;
    }
    const indent = badge ? badge.width + BADGE.gap : 0;
    // The name gets what the badge leaves. With `maxWidth` 120, a badge of 40 and content of 100,
    // the indent is 44 and the room 76. The badge then spans -60 to -20 and the viewport -16 to
    // 60, with the gap of 4 between them.
    const room = Math.min(contentWidth, Math.max(12, maxWidth - indent));
    this.node.setSize(indent + room, Math.max(lineHeight, BADGE.height));
    badge?.setPosition((badge.width - this.width) / 2, 0);
    viewport.setPosition(indent / 2, 0);
    viewport.setSize(room, lineHeight + 4);
    content.setPosition(-room / 2, 0);
    content.setSize(contentWidth, lineHeight);

    // The half unit keeps rounding differences from starting a marquee.
    const overflows = contentWidth > room + 0.5;
    // A clip costs draw calls, and most names need none.
    viewport.ensure(Mask).enabled = overflows;
    // The old run was measured for the old width. The content is already back at its start, which
    // `_runMarquee` reads as the place to return to.
    this._marquee?.stop();
    if (overflows) this._runMarquee(content);
    this.onLayout?.();
  }

  private _runMarquee(content: Node): void {
    const { x } = content;
    // Content 200 wide travels 232 units, about 3.9 seconds at speed 60, so it has left the
    // viewport completely before it jumps back.
    const way = content.width + MARQUEE.beyond;
    this._marquee = new Tween(content, content)
      .delay(MARQUEE.pauseSeconds)
      .to(way / MARQUEE.speed, { x: x - way })
      .call(() => content.setPosition(x, 0))
      .forever();
    void this._marquee.run();
  }
}
