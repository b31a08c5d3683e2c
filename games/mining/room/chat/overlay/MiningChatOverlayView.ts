import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { stopTweens } from '#engine/tween/tweens';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { MeasuredList } from '#engine/view/MeasuredList';
import { clamp } from '#framework/core/helpers/numbers';
import { componentIn } from '#framework/ui/componentIn';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { dataCenter } from '#games/mining/models';
import { MINING_CHAT_EVENT } from '#games/mining/room/chat/model/MiningChatModel';
import { HostBubbles } from '#games/mining/room/chat/row/HostBubbles';
import { MiningChatRow } from '#games/mining/room/chat/row/MiningChatRow';
import { RecentMap } from '#games/mining/room/chat/row/RecentMap';
import { estimateMiningChatRowHeight } from './estimateMiningChatRowHeight';
import { type MiningChatListRow, MiningChatVirtualList } from './MiningChatVirtualList';

const LEAST_HEIGHT = 80;
const SLIDE_SECONDS = 0.22;

/**
 * The room's chat, in a drawer at the left. It follows new messages while the reader is at its end; anywhere else it
 * keeps their place and counts what has arrived in a tip.
 */
export class MiningChatOverlayView extends Component {
  private _drawer!: Node;
  private _tip!: Node;
  private _list!: MeasuredList<MiningChatListRow>;
  private readonly _rows = new MiningChatVirtualList();
  private _scale = 1;
  private _expanded = true;
  private _hasLayout = false;
  private _dataDirty = true;
  private _chatRoomId = '';
  private _unread = 0;

  get expanded(): boolean {
    return this._expanded;
  }

  initialize(rowPrefab: NodeSpec): void {
    this._drawer = nodeIn(this.node, 'ChatDrawer')!;
    this._tip = nodeIn(this.node, 'NewMsgTip')!;
    this._list = componentIn<MeasuredList<MiningChatListRow>>(this.node, 'view', MeasuredList);
    this._bindRows(rowPrefab);
    onTap(this, this._tip, () => this._list.scrollToEnd());
    this.listen(dataCenter().chat, MINING_CHAT_EVENT, this.refresh);
  }

  /** Sizes are in screen units; `topInset` stays free of messages. */
  applyLayout(width: number, height: number, scale: number, topInset = 0): void {
    const fullHeight = Math.max(LEAST_HEIGHT * scale, height);
    const inset = clamp(topInset, 0, 0.4 * fullHeight);
    const isSameWidth = this._hasLayout && width === this.node.width && scale === this._scale;
    this._scale = scale;
    this._hasLayout = true;
    this.node.setSize(width, fullHeight);
    this._drawer.setSize(width, fullHeight);
    const view = this._list.node;
    view.scale = this._tip.scale = scale;
    view.y = -inset / 2;
    view.setSize(width / scale, Math.max(LEAST_HEIGHT, (fullHeight - inset) / scale));
    this._placeTip();
    // Folding the chat moves the side entries, and so changes its height: that must not cut the slide short.
    if (!isSameWidth) this._placeDrawer(false);
    this._flush();
  }

  setExpanded(expanded: boolean, animate = true): void {
    this._expanded = expanded;
    this._placeDrawer(animate);
    this._flush();
  }

  /** Has the messages read anew at the end of the frame, once for any number of changes. */
  refresh(): void {
    this._dataDirty = true;
  }

  override lateUpdate(): void {
    this._flush();
  }

  private _bindRows(rowPrefab: NodeSpec): void {
    const list = this._list;
    const { chat } = dataCenter();
    const hostBubbles = new HostBubbles();
    const aspects = new RecentMap<number>(200);
    this.listen(chat, MINING_CHAT_EVENT, () => {
      if (chat.messages.length === 0) hostBubbles.askAnew();
    });
    this.atEnd(() => hostBubbles.clear());
    list.bind({
      keyOf: ({ key }) => key,
      looksSame: (shown, row) => shown.message === row.message,
      estimate: ({ message }) => estimateMiningChatRowHeight(message, list.node.width),
      make: () => build(rowPrefab),
      show: (node, { key, message }) =>
        node
          .ensure(MiningChatRow)
          .bind(message, list.node.width, { hostBubbles, aspects, bindAgain: () => list.refresh(key) }),
      hide: (node) => node.ensure(MiningChatRow).reset(),
    });
  }

  private _placeDrawer(animate: boolean): void {
    const drawer = this._drawer;
    const x = this._expanded ? 0 : -(this.node.width + 16 * this._scale);
    const arrive = () => {
      drawer.x = x;
      drawer.active = this._expanded;
    };
    stopTweens(drawer);
    if (this._expanded) drawer.active = true;
    if (animate) void this.tween(drawer).to(SLIDE_SECONDS, { x }, 'sineOut').call(arrive).run();
    else arrive();
  }

  private _flush(): void {
    if (!this._hasLayout || !this._expanded) return;
    if (this._dataDirty) this._readMessages();
    if (this._list.isFollowing) this._unread = 0;
    this._tip.active = this._unread > 0;
  }

  private _readMessages(): void {
    const { messages, roomId } = dataCenter().chat;
    const isNewRoom = roomId !== this._chatRoomId;
    this._dataDirty = false;
    this._chatRoomId = roomId;
    // Another room's messages may bear the same ids.
    if (isNewRoom) this._rows.sync([]);
    this._unread += this._rows.sync(messages);
    this._list.setItems(this._rows.rows, isNewRoom || this._list.isFollowing);
    this._placeTip();
  }

  private _placeTip(): void {
    const { _tip: tip, _scale: scale } = this;
    const { width, height } = this.node;
    const label = componentIn(tip, 'TipLabel', Label);
    label.text = `有${Math.min(99, this._unread)}条新消息`;
    tip.width = Math.min(width / scale - 16, label.node.width + 34);
    tip.setPosition((8 + tip.width / 2) * scale - width / 2, (4 + tip.height / 2) * scale - height / 2);
  }
}
