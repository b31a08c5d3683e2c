import { Component } from '#engine/scene/Component';

/** Leads a visitor from garden to garden. It is not built yet. */
export class GardenGuestFriendBarCtrl extends Component {
  /** With the `GardenStealFriend`. */
  static readonly EVENT_FRIEND_CLICKED = 'garden-guest-friend-bar-friend-clicked';

  /** Forgets the list of friends, which is kept from garden to garden. */
  static clearSession(): void {}

  refresh(_visible: boolean, _hostUserId: number | null): void {}

  markHostStolen(_hostUserId: number): void {}
}
