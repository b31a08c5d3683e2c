import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { ListView } from '#engine/view/ListView';
import { componentIn } from '#framework/ui/componentIn';
import { enableButton } from '#framework/ui/kit/enableButton';
import { row } from '#framework/ui/kit/Layout';
import { button, ink, onTone, type ToneName } from '#framework/ui/kit/specs';
import { nodeIn } from '#framework/ui/nodeIn';
import { onTap } from '#framework/ui/onTap';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import {
  type InviteFriend,
  InviteMicRowMetrics,
  inviteRelationLabel,
} from '#games/restaurant/mic/InviteFriend';
import { CARD } from '#games/restaurant/ui/specs';

const { width, height, avatar, badgeW, badgeH, btnW, padX } = InviteMicRowMetrics;
const NICK_WIDTH = 210;
const NICK_SIZE = 28;

export const INVITE_ROW = [width, height - 8] as const;

const badge = (name: string, relation: 'cp' | 'friend', tone: ToneName): NodeSpec => ({
  name,
  size: [badgeW, badgeH],
  sprite: `common/tag_${tone}`,
  children: [{ name: 'BadgeLabel', y: 1, label: onTone(inviteRelationLabel(relation), tone, 20) }],
});

const dot = (name: string, size: number, color: string): NodeSpec => ({
  name,
  size: [size, size],
  sprite: { frame: 'common/disc', color },
});

const inviteMicRow: NodeSpec = {
  name: 'InviteMicRow',
  size: INVITE_ROW,
  sprite: CARD,
  children: [
    { name: 'Avatar', x: padX + (avatar - width) / 2 + 4, y: 2, size: [avatar, avatar] },
    { ...dot('OnlineDot', 24, '#ffffff'), x: -206, y: -28, children: [dot('Green', 17, '#4cd964')] },
    row(
      'Name',
      [
        { name: 'Nick', label: { bold: true, color: ink.text } },
        badge('BadgeCp', 'cp', 'pink'),
        badge('BadgeFriend', 'friend', 'violet'),
      ],
      { x: -178, y: 2, anchor: [0, 0.5], gap: 8 },
    ),
    button('BtnInvite', '', { x: (width - btnW) / 2 - padX, y: 1, size: [btnW, 64], fontSize: 27 }),
  ],
};

/** The friends whom a cook can invite, in the `ListView` of its node. It sends nothing itself. */
export class InviteMicListView extends Component {
  /** The words on the button of a friend who isn't invited yet. */
  buttonText = '';
  onInvite: (friend: InviteFriend) => unknown = () => {};

  private _friends: InviteFriend[] = [];

  private get _list(): ListView {
    return this.node.ensure(ListView);
  }

  get data(): readonly InviteFriend[] {
    return this._friends;
  }

  override onLoad(): void {
    this._list.show = (node, index) => this._showFriend(node, this._friends[index]);
    this._list.make = (index) => {
      const node = build(inviteMicRow);
      onTap(this, nodeIn(node, 'BtnInvite'), () => {
        const friend = this._friends[index()];
        if (friend && !friend.invited) this.onInvite(friend);
      });
      return node;
    };
  }

  setData(friends: readonly InviteFriend[]): void {
    this._friends = [...friends];
    this._list.fill(friends.length);
    void this._list.scrollToIndex(0);
  }

  markInvited(memberId: string): void {
    const index = this._friends.findIndex(({ id }) => id === memberId);
    const friend = this._friends[index];
    if (!friend) return;
    this._friends[index] = { ...friend, invited: true };
    this._list.refresh(index);
  }

  private _showFriend(node: Node, friend?: InviteFriend): void {
    if (!friend) return;
    showFace(nodeIn(node, 'Avatar'), friend.avatarUrl, friend.nick);
    const nick = componentIn(node, 'Nick', Label).set({ fontSize: NICK_SIZE, text: friend.nick });
    if (nick.node.width > NICK_WIDTH) nick.fontSize = Math.floor((NICK_SIZE * NICK_WIDTH) / nick.node.width);
    setShown(node, 'BadgeCp', friend.relation === 'cp');
    setShown(node, 'BadgeFriend', friend.relation === 'friend');
    setShown(node, 'OnlineDot', friend.online === true);
    write(node, 'BtnInvite/Label', friend.invited ? '已邀请' : this.buttonText);
    enableButton(node, 'BtnInvite', !friend.invited);
  }
}
