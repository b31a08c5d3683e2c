import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { build } from '#engine/view/build';
import { ListView } from '#engine/view/ListView';
import { ScrollView } from '#engine/view/ScrollView';
import { shortened } from '#framework/core/helpers/format';
import { eachProgram } from '#framework/core/program';
import { onTap } from '#framework/ui/onTap';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/garden/models';
import { AVATAR_SIZE, friendItem } from './friendItem';
import { GardenStealService } from './GardenStealService';
import { type GardenStealFriend, PLUCKED } from './GardenStealTypes';

const DEFAULT_AVATAR = 'daduzaru/friends/garden_friend_avatar_default';
/** How far the friend on the screen stands from the left edge when the bar scrolls there. */
const LEAD = 100;

/** The friends, kept while the player goes from garden to garden; null before they are known. */
let knownFriends: GardenStealFriend[] | null;
eachProgram(() => {
  knownFriends = null;
});

/** Leads a visitor from garden to garden. Friends from whom something can be plucked come first. */
export class GardenGuestFriendBarCtrl extends Component {
  /** With the `GardenStealFriend`. */
  static readonly EVENT_FRIEND_CLICKED = 'garden-guest-friend-bar-friend-clicked';

  /** Whose garden is on the screen; 0 for nobody's. */
  private _hostUserId = 0;
  private _scrolledTo = -1;
  private _isLoading = false;

  static clearSession(): void {
    knownFriends = null;
  }

  override onLoad(): void {
    this._list?.set({
      make: (index) => {
        const item = build(friendItem);
        onTap(this, item, () => this._visit(index()));
        return item;
      },
      show: (item, index) => this._drawFriend(item, knownFriends?.[index]),
    });
  }

  refresh(visible: boolean, hostUserId: number | null): void {
    this._hostUserId = hostUserId ?? 0;
    this.node.active = visible;
    if (!visible) return;
    if (!knownFriends) void this._fetchFriends();
    else if (this._followGarden() || this._scrolledTo !== this._hostUserId) this._drawAndScroll();
    else this._draw();
  }

  /** The player has taken their share from this member's garden. */
  markHostStolen(hostUserId: number): void {
    if (this._change(hostUserId, PLUCKED)) this._draw();
  }

  private async _fetchFriends(): Promise<void> {
    if (this._isLoading) return;
    this._isLoading = true;
    const friends = await GardenStealService.fetchFriends();
    this._isLoading = false;
    // Who has gone home meanwhile gets a new list on the next visit.
    if (!this.isValid || !this.node.active) return;
    knownFriends = sorted(friends ?? []);
    this._followGarden();
    this._drawAndScroll();
  }

  /** The garden on the screen knows better than the list whether it can be plucked. True when the list was wrong. */
  private _followGarden(): boolean {
    const { gardenSceneMode } = dataCenter();
    if (!gardenSceneMode.isVisitorMode || gardenSceneMode.hostUserId !== this._hostUserId) return false;
    const canSteal = gardenSceneMode.can('canStealFromLand');
    return this._change(this._hostUserId, { canSteal, showStealIcon: canSteal });
  }

  private _change(hostUserId: number, changes: Partial<GardenStealFriend>): boolean {
    const friends = knownFriends ?? [];
    const friend = friends.find((candidate) => candidate.hostUserId === hostUserId);
    const isNews = Object.entries(changes).some(
      ([key, value]) => friend?.[key as keyof typeof friend] !== value,
    );
    if (!friend || !isNews) return false;
    knownFriends = sorted(friends.map((other) => (other === friend ? { ...friend, ...changes } : other)));
    return true;
  }

  private _visit(index: number): void {
    const friend = knownFriends?.[index];
    if (friend && friend.hostUserId !== this._hostUserId)
      this.node.emit(GardenGuestFriendBarCtrl.EVENT_FRIEND_CLICKED, friend);
  }

  private _draw(): void {
    this._list?.fill(knownFriends?.length ?? 0);
  }

  private _drawAndScroll(): void {
    this._draw();
    this._scrolledTo = this._hostUserId;
    const index = knownFriends?.findIndex(({ hostUserId }) => hostUserId === this._hostUserId) ?? -1;
    const list = this._list;
    if (list && index >= 0)
      void list.node.getComponent(ScrollView)?.scrollTo(list.cell[0] * index - LEAD, 0.15);
  }

  private _drawFriend(item: Node, friend?: GardenStealFriend): void {
    if (!friend) return;
    const { avatar, nickname, hostUserId, showStealIcon } = friend;
    write(item, 'NameLabel', shortened(nickname || String(hostUserId), 5));
    void setPicture(item.find('AvatarImage'), avatar, {
      meanwhile: DEFAULT_AVATAR,
      cover: [AVATAR_SIZE, AVATAR_SIZE],
    });
    setShown(item, 'SelectedRing', hostUserId === this._hostUserId);
    setShown(item, 'StealIcon', showStealIcon);
  }

  private get _list(): ListView | null | undefined {
    return this.node.child('ListScrollView')?.getComponent(ListView);
  }
}

/** Those with something to pluck first, otherwise in the server's order. */
function sorted(friends: readonly GardenStealFriend[]): GardenStealFriend[] {
  return [...friends].sort((a, b) => Number(b.showStealIcon) - Number(a.showStealIcon));
}
