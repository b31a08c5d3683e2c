import { Component } from '#engine/scene/Component';
import { toCount } from '#framework/core/helpers/record';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { type ChatMessage, ChatSendStatus } from '#games/restaurant/chat/ChatMessage';
import { CHAT_EVENT } from '#games/restaurant/chat/ChatModel';
import { dataCenter } from '#games/restaurant/models';
import { ChatVirtualList } from './ChatVirtualList';
import { changeOf } from './changeOf';

/** For so long after the viewer has sent a line, the view follows whatever comes. */
const FORCE_STICK_MS = 400;
const GLIDE_SECONDS = 0.2;

const isMini = () => dataCenter().layout.layoutMode === LayoutMode.Mini;
const mentionsAll = ({ mentions = [] }: ChatMessage) => mentions.some(({ isAll }) => isAll);
const mentionsViewer = ({ mentions = [] }: ChatMessage) =>
  mentions.some(({ id }) => id && id === dataCenter().restaurant.selfUid);

/** The sheet's chat tab. It follows the newest line, and counts what a reader who is elsewhere hasn't seen. */
export class ChatPanelView extends Component {
  onUnreadCountChanged: ((count: number) => void) | null = null;

  private _pendingNewCount = 0;
  private _lastIds: string[] = [];
  private _forceStickUntil = 0;
  private _guestTipHidden = false;

  get virtualList(): ChatVirtualList {
    return componentIn(this.node, 'List', ChatVirtualList);
  }

  get pendingNewCount(): number {
    return this._pendingNewCount;
  }

  override onLoad(): void {
    this.listen(dataCenter().chat, CHAT_EVENT, this._onChatUpdated);
    onTap(this, nodeIn(this.node, 'NewMsgTip'), () => this._onTipTap());
  }

  /** The fish bag has made room for the chat. */
  override onEnable(): void {
    this.refreshUnreadPresentation();
  }

  /** The history may have come before the sheet was built. By now the list has its size. */
  override start(): void {
    this._onChatUpdated();
  }

  /**
   * Keeps the tip up to date with the reader. Once a frame and not as the list scrolls, which it also does while the
   * sheet changes its height, before it finds its place again.
   */
  override update(): void {
    if (this._pendingNewCount > 0 && this._isInSight)
      this._setPending(this.virtualList.isFollowing ? 0 : this._pendingNewCount);
  }

  setGuestTipHidden(hidden: boolean): void {
    this._guestTipHidden = hidden;
    this._setPending(this._pendingNewCount);
  }

  /**
   * After a change of layout. A sheet that opens at the chat's end shows what came meanwhile, and needs no tip. If the
   * viewer is mentioned there, it opens at that line instead.
   */
  refreshUnreadPresentation(): void {
    const isAtEnd = this._isInSight && this.virtualList.isFollowing;
    const mention = isAtEnd && this._mentionIn(this._pendingNewCount);
    if (mention) this._jumpTo(mention.id);
    else this._setPending(isAtEnd ? 0 : this._pendingNewCount);
  }

  mockSetPendingNewCount(count: number): void {
    this._setPending(toCount(count));
  }

  private get _isInSight(): boolean {
    return this.node.activeInHierarchy && !isMini();
  }

  private _onChatUpdated(): void {
    const { chat } = dataCenter();
    const list = this.virtualList;
    const ids = chat.messages.map(({ id }) => id);
    const change = changeOf(this._lastIds, ids);
    const fresh = change === 'appended' ? chat.messages.slice(this._lastIds.length) : [];
    this._lastIds = ids;
    const isSending = fresh.some(({ sendStatus }) => sendStatus === ChatSendStatus.Sending);
    if (isSending) this._forceStickUntil = Date.now() + FORCE_STICK_MS;
    const isForced = !isMini() && change !== 'prepended' && Date.now() < this._forceStickUntil;
    const follows = change === 'replaced' || isForced || (change !== 'prepended' && list.isFollowing);

    list.setItems(chat.messages, follows);
    // A line's state may have been changed in place.
    if (change === 'same') list.refresh();

    const anchor = chat.consumeEnterAnchor();
    if (anchor && this.node.activeInHierarchy) this._jumpTo(anchor.msgId);
    else if (change === 'replaced' || (follows && this._isInSight)) this._setPending(0);
    else if (!isSending) this._setPending(this._pendingNewCount + fresh.length);
  }

  private _onTipTap(): void {
    const mention = this._nextPendingMention();
    if (mention) {
      this._jumpTo(mention.id);
      return;
    }
    this.virtualList.scrollToEnd(GLIDE_SECONDS);
    this._setPending(0);
  }

  private _jumpTo(id: string): void {
    this.virtualList.scrollToKey(id);
    this._setPending(this.virtualList.countBelow);
  }

  /** The first unread one below the view. Lines that were read before may lie there too. */
  private _nextPendingMention(): ChatMessage | undefined {
    return this._mentionIn(Math.min(this.virtualList.countBelow || Infinity, this._pendingNewCount));
  }

  /** The first of so many newest lines that is meant for the viewer. */
  private _mentionIn(count: number): ChatMessage | undefined {
    const { messages } = dataCenter().chat;
    return messages
      .slice(Math.max(0, messages.length - count))
      .find((line) => mentionsAll(line) || mentionsViewer(line));
  }

  private _setPending(count: number): void {
    this._pendingNewCount = count;
    const hasTip = count > 0 && !this._guestTipHidden && !isMini();
    setShown(this.node, 'NewMsgTip', hasTip);
    if (hasTip) write(this.node, 'NewMsgTip/TipLabel', this._tipText());
    this.onUnreadCountChanged?.(count);
  }

  private _tipText(): string {
    const mention = this._nextPendingMention();
    if (!mention) return `有${this._pendingNewCount}条新消息`;
    return mentionsAll(mention) ? '有@所有人新消息' : '有@我的新消息';
  }
}
