import { onLongPress } from '#engine/input/onLongPress';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { Graphics } from '#engine/view/Graphics';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import { type MiningChatMessage, SendStatus } from '#games/mining/room/chat/MiningChatMessage';
import { actionButton } from './actionButton';
import { decorateCard, drawBubble } from './bubbleLook';
import type { HostBubbles } from './HostBubbles';
import { hasHeader, headerPieces } from './headerPieces';
import { MiningChatBody } from './MiningChatBody';
import { MiningChatMediaView } from './MiningChatMediaView';
import {
  type BubbleMeasures,
  CARD_ART,
  GIFT_ART,
  measureBubble,
  SIDE_PADDING,
  TOP_PADDING,
} from './measureBubble';
import { NameBlock, type PictureShapes } from './NameBlock';
import { chatPicture, onStillTap, openChatMember, TOP_LEFT } from './rowPieces';

export const AVATAR_SIZE = 39;
const HEADER_HEIGHT = 51;
const REPLY_PRESS_MS = 550;
const ACTION_PAUSE_MS = 500;

/** What all rows of a chat share. */
export interface RowSurroundings extends PictureShapes {
  hostBubbles: HostBubbles;
}

/**
 * One message of any kind: the sender's face and name, and a bubble with words, a picture or buttons. Rows are
 * reused. What only one message needs is built anew and destroyed with `reset`, so late pictures find nothing to land on.
 */
export class MiningChatRow extends Component {
  private _message: MiningChatMessage | null = null;
  private _endLongPress: (() => void) | null = null;
  private _actedAt = Number.NEGATIVE_INFINITY;

  override onLoad(): void {
    for (const name of ['Avatar', 'NameDecorations']) onStillTap(this._part(name), () => this._openSender());
    onStillTap(this._part('SendFailure'), () => this._retry());
    this.atEnd(() => this._endLongPress?.());
  }

  /** Shows the message at this width, and gives the height that it needs. */
  bind(message: MiningChatMessage, width: number, surroundings: RowSurroundings): number {
    this.reset();
    this._message = message;
    this.node.width = width;
    const body = this._part('Body');
    const measures = measureBubble(message, width, (room) => body.ensure(MiningChatBody).show(message, room));
    const headerHeight = this._showHeader(message, measures.height, surroundings);
    const top = headerHeight + measures.gapAbove;

    const bubble = this._part('Bubble');
    bubble.setPosition(measures.left, -top);
    bubble.setSize(measures.width, measures.height);
    body.setPosition(measures.bodyLeft, -measures.bodyTop);
    drawBubble(bubble.ensure(Graphics), message);
    if (message.chatFrameId) void this._showHostBubble(message, measures, surroundings.hostBubbles);
    decorateCard(this._part('Behind'), message, measures.width, measures.height);
    this._showMedia(message, measures);
    this._showArt(message, measures);
    this._showActions(message, measures);
    if (message.serverId && !measures.media && !message.notice) this._offerReply(message);

    const failure = this._part('SendFailure');
    failure.active = message.sendStatus === SendStatus.Failed;
    failure.setPosition(measures.left + measures.width + 28, -top - measures.height / 2);
    return top + measures.height + measures.gapBelow;
  }

  reset(): void {
    this._message = null;
    this._endLongPress?.();
    this._part('Body').ensure(MiningChatBody).clear();
    for (const name of ['NameDecorations', 'Behind', 'InFront']) this._part(name).destroyChildren();
  }

  private _part(name: string): Node {
    return nodeIn(this.node, name)!;
  }

  /** Gives the header's height. An entry line has none, and its face stands beside the bubble. */
  private _showHeader(message: MiningChatMessage, bubbleHeight: number, shapes: PictureShapes): number {
    const [avatar, names] = [this._part('Avatar'), this._part('NameDecorations')];
    const isCard = message.rowLayout === 'card';
    let height = 0;
    names.active = hasHeader(message);
    if (names.active) {
      const lineWidth = Math.max(40, this.node.width - AVATAR_SIZE - 34);
      const namesHeight = new NameBlock(names, lineWidth, shapes).fill(headerPieces(message));
      height = isCard ? namesHeight : Math.max(HEADER_HEIGHT, namesHeight);
      names.setPosition(isCard ? 0 : 55, (namesHeight - height) / 2);
    }
    avatar.active = message.rowLayout === 'join' || (names.active && !isCard);
    avatar.y = -(height || bubbleHeight) / 2;
    if (avatar.active) showFace(avatar, message.avatarUrl, message.name ?? '');
    return height;
  }

  private async _showHostBubble(message: MiningChatMessage, measures: BubbleMeasures, bubbles: HostBubbles) {
    const size = [measures.width, measures.height] as const;
    const node = this._part('Behind').addChild(build({ name: 'NativeChatBubble', anchor: TOP_LEFT, size }));
    const frame = await bubbles.frameFor(message, measures);
    if (!frame || !node.isValid) return;
    this._part('Bubble').ensure(Graphics).clear();
    void setPicture(node, frame);
  }

  private _showMedia(
    { dice, imageUrl = '', metaType = 'image' }: MiningChatMessage,
    { media }: BubbleMeasures,
  ): void {
    if (!media) return;
    const size = [media.width, media.height] as const;
    const node = this._addBox('Media', media.top, size);
    const source = dice ? chatPicture(`public_live_ic_dice_${dice}`) : imageUrl;
    void node.addComponent(MiningChatMediaView).load(source, metaType, size);
    if (!dice) onStillTap(node, () => MiningBridge.previewChatImage(imageUrl));
  }

  private _showArt(message: MiningChatMessage, { hasGiftArt, cardArtTop, width }: BubbleMeasures): void {
    const show = (
      name: string,
      address: string | undefined,
      top: number,
      inside: readonly [number, number],
    ) => void setPicture(this._addBox(name, top, inside), address, { inside });
    if (hasGiftArt) show('GiftArt', message.giftIconUrl, TOP_PADDING, [GIFT_ART, GIFT_ART]);
    if (cardArtTop !== null)
      show('CardArt', message.cardImageUrl, cardArtTop, [width - 2 * SIDE_PADDING, CARD_ART]);
  }

  /** A node at the bubble's left edge, in whose middle a smaller picture stays. */
  private _addBox(name: string, top: number, size: readonly [number, number]): Node {
    const spec = { name, size, x: SIDE_PADDING + size[0] / 2, y: -top - size[1] / 2 };
    return this._part('InFront').addChild(build(spec));
  }

  private _showActions(message: MiningChatMessage, measures: BubbleMeasures): void {
    for (const action of measures.actions) {
      const button = this._part('InFront').addChild(build(actionButton(action, message, measures)));
      onStillTap(button, () => {
        if (!action.enabled || Date.now() - this._actedAt < ACTION_PAUSE_MS) return;
        this._actedAt = Date.now();
        MiningBridge.chatAction(message.nativeId ?? '', action.kind, message.roomId);
      });
    }
  }

  private _offerReply({ serverId, senderId, name, metaType = 'text', text = '' }: MiningChatMessage): void {
    const quote = {
      msg_id: serverId,
      sender_id: senderId,
      sender_nickname: name,
      meta_type: metaType,
      preview: text,
    };
    this._endLongPress = onLongPress(this._part('Bubble'), {
      ms: REPLY_PRESS_MS,
      slop: 0,
      allows: () => MiningBridge.available,
      pressed: () => MiningBridge.openInput('text', { quote }),
    });
  }

  private _openSender(): void {
    const sent = this._message;
    if (sent?.senderUid) openChatMember({ uid: sent.senderUid, name: sent.name, sent });
  }

  private _retry(): void {
    if (this._message?.localId && !this._message.riskRejected) MiningBridge.retryChat(this._message.localId);
  }
}
