/*
 * Builds the host's chip and keeps it in step with the room. On sync it merges the snapshot's
 * owner with the member on seat 1, redraws the avatar, frame and name, and then decides which
 * mentor entry fits. The host and the offer found there are kept in fields, and the tap handlers
 * read those fields when the tap comes. addMentorEntries may come later or not at all, since sync
 * skips entries that do not exist yet.
 */
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build, type NodeSpec } from '#engine/view/build';
import { componentIn } from '#framework/ui/componentIn';
import { words } from '#framework/ui/kit/specs';
import { onTap } from '#framework/ui/onTap';
import { RoundAvatar } from '#framework/ui/pictures/RoundAvatar';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningBridge } from '#games/mining/host/MiningBridge';
import type { MentorEntry } from '#games/mining/host/MiningRoomEntries';
import { dataCenter } from '#games/mining/models';
import { MINING_LOCAL_MOCK } from '#games/mining/projectDef';
import { AvatarFrameView } from '#games/mining/room/mic/decor/AvatarFrameView';
import { MicNameDecorView } from '#games/mining/room/mic/decor/MicNameDecorView';
import { MicSpeakingView } from '#games/mining/room/mic/decor/MicSpeakingView';
import { ownUid } from '#games/mining/room/ownUid';
import { MiningMentorEntryView } from '#games/mining/room/shell/entries/MiningMentorEntryView';
import { currentMentorEntry } from './currentMentorEntry';
import { type HostProfile, hostProfileOf } from './hostProfile';
import { roomOwnerOf } from './roomOwner';

const HOST = '主持人';
const DEMO_NICKNAME = '矿场主';
const WHITE = '#ffffff';
const AVATAR_X = -96;
const NAME = { left: -32, width: 124, maxWidth: 160, besideMentor: 96 };

/** Shows who hosts the room, and the two mentor entries, which depend on who that is. */
export class HostChip extends Component {
  /**
   * What the last sync showed. It is null before the first one, and a tap then passes on no uid or
   * nickname.
   */
  private _host: HostProfile | null = null;
  private _mentorEntry: MentorEntry | null = null;
  private _nameRow: MicNameDecorView | null = null;
  private _shoutu: MiningMentorEntryView | null = null;
  private _baishi: MiningMentorEntryView | null = null;

  override onLoad(): void {
    const look = { maxWidth: NAME.maxWidth, lineHeight: 36, color: WHITE, useNameColors: false };
    this._nameRow = new MicNameDecorView(this.node, look);
    // The row's width decides where the mentor entry stands, so both are placed again whenever the
    // row reports a new layout, not just on sync.
    this._nameRow.onLayout = () => this._placeName();
    onTap(this, this.node, () =>
      MiningBridge.openMember({ memberId: this._host?.uid, nickname: this._host?.nickname }),
    );
  }

  /** The leader is offered an apprentice on seat 3's card; the member there is offered a master beside this chip. */
  addMentorEntries(prefab: NodeSpec, seat3: Node): void {
    // The prefab is copied for the new name, which leaves the shared one as it was for the second
    // entry.
    const add = (parent: Node, name: string, kind: 'mentorShoutu' | 'mentorBaishi') => {
      // The offer is read at the tap and not when the entry is built, so the latest target is
      // used. Without an offer the tap does nothing.
      const onClick = () => this._mentorEntry && MiningBridge.openRoomEntry(kind, this._mentorEntry.targetId);
      return parent
        .addChild(build({ ...prefab, name }))
        .ensure(MiningMentorEntryView)
        .set({ onClick });
    };
    this._baishi = add(this.node, 'MentorBaishi', 'mentorBaishi');
    this._shoutu = add(seat3, 'MentorShoutu', 'mentorShoutu');
    this._shoutu.alignToSeatTop();
  }

  sync(): void {
    const { mining, mic } = dataCenter();
    const room = roomOwnerOf(mining.roomSnapshot);
    // The last resort for a name, used when neither the snapshot nor the seat has one.
    const unnamed = MINING_LOCAL_MOCK ? DEMO_NICKNAME : HOST;
    const host = hostProfileOf(room, mic.occupantAt(1), { selfUid: ownUid(), unnamed });
    const avatar = componentIn(this.node, 'Avatar', RoundAvatar);
    // This must run before `_host` is replaced, or nothing would ever differ. On the first sync
    // the left side compares a string with undefined and is true, so the right side is not reached
    // while `_host` is null.
    if (host.avatar !== this._host?.avatar || host.nickname !== this._host.nickname)
      void avatar.show(host.avatar, host.nickname);
    this._host = host;
    componentIn(this.node, 'AvatarFrame', AvatarFrameView).show(host.svgaName, host.frameUrl);
    MicSpeakingView.attach(this.node, avatar.node, host.seat);

    this._mentorEntry = currentMentorEntry(room, host.uid);
    // An offer has one kind, so at least one of the two entries is given null.
    const kind = this._mentorEntry?.kind;
    this._shoutu?.render(kind === 'shoutu' ? kind : null);
    this._baishi?.render(kind === 'baishi' ? kind : null);

    write(this.node, 'Name', host.nickname);
    // With nobody on seat 1 the plain label carries the name. Otherwise it is hidden and the name
    // row, bound to the seat below, takes over.
    setShown(this.node, 'Name', !host.seat);
    // The baishi entry stands on the same line as the name, so the name gets 96 instead of 160
    // while that entry is offered.
    this._nameRow?.setAppearance(kind === 'baishi' ? NAME.besideMentor : NAME.maxWidth, WHITE);
    this._nameRow?.bind(host.seat);
    this._placeName();
  }

  /**
   * Both nodes are placed by their middle, hence the half widths. A row 96 wide has its middle at
   * -32 + 48 = 16, and the entry's left edge is at -32 + 96 + 8 = 72. If the row is inactive, the
   * plain label's fixed width of 124 counts instead and the entry starts at 100.
   */
  private _placeName(): void {
    const [row, mentor] = [this._nameRow?.node, this._baishi?.node];
    row?.setPosition(NAME.left + row.width / 2, 0);
    mentor?.setPosition(NAME.left + (row?.active ? row.width : NAME.width) + 8 + mentor.width / 2, 0);
  }
}

/**
 * The tag comes last among the children so that it is drawn over the avatar and its frame. It
 * spans y from -58 to -30, across the avatar's lower edge at -44.
 */
export const hostChipSpec: NodeSpec = {
  name: 'HostChip',
  size: [300, 96],
  button: 1,
  with: [HostChip],
  children: [
    { name: 'Avatar', x: AVATAR_X, size: [88, 88], with: [RoundAvatar] },
    { name: 'AvatarFrame', x: AVATAR_X, size: [112, 112], with: [AvatarFrameView] },
    words('Name', [NAME.left + NAME.width / 2, 0, NAME.width, 36], 26, { color: WHITE, align: 'left' }),
    {
      name: 'HostTag',
      x: AVATAR_X,
      y: -44,
      size: [92, 28],
      graphics: (pen) => pen.box(14).fill('#000000', 102),
      children: [{ name: 'Label', opacity: 235, label: { text: HOST, fontSize: 20, lineHeight: 24 } }],
    },
  ],
};
