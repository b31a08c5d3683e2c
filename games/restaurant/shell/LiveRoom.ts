import type { Component } from '#engine/scene/Component';
import { GFM } from '#framework/core/GFM';
import { resolveIsOwnFamilyFromRestaurant } from '#games/restaurant/core/FamilyRole';
import { dataCenter } from '#games/restaurant/models';
import { refreshRatingEntryFromApi } from '#games/restaurant/rivals/rating/RatingHintSync';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';
import { RESTAURANT_EVENT } from '#games/restaurant/session/RestaurantModel';
import { RESTAURANT_SESSION_REFRESHED } from '#games/restaurant/session/sessionEvents';
import { bindRatingEntry } from './entries/bindRatingEntry';
import { EnterRoomPopups } from './entries/EnterRoomPopups';
import { HostRequests } from './entries/HostRequests';
import { ShellEntries } from './entries/ShellEntries';
import { InputActions } from './input/InputActions';
import { CookFloat } from './order/CookFloat';
import { OrderEndings } from './order/OrderEndings';
import type { ShellViews } from './RestaurantShellBuilder';
import { RoomMirror } from './RoomMirror';
import type { ShellContext } from './ShellContext';
import { ShellLayout } from './ShellLayout';

/** The shell once its parts are built: it connects the collaborators, and leads them through each change of room. */
export class LiveRoom implements ShellContext {
  readonly owner: Component;
  readonly views: ShellViews;
  readonly cookFloat: CookFloat;
  isOwnFamily = true;
  /** The developer's switch that keeps `isOwnFamily` as it is, whatever the room says. */
  isOwnFamilyForced = false;

  private readonly _layout: ShellLayout;
  private readonly _mirror: RoomMirror;
  private readonly _entries: ShellEntries;
  private readonly _enterPopups: EnterRoomPopups;

  constructor(owner: Component, views: ShellViews) {
    this.owner = owner;
    this.views = views;
    // First, so that the others' listeners know already whose room it is.
    owner.listen(dataCenter().restaurant, RESTAURANT_EVENT, () => this._showRoom());
    owner.listen(GFM.EventMgr, RESTAURANT_SESSION_REFRESHED, () => this._startOver());
    this._layout = new ShellLayout(this);
    this._mirror = new RoomMirror(this);
    this.cookFloat = new CookFloat(this);
    this._entries = new ShellEntries(this, this.cookFloat);
    this._enterPopups = new EnterRoomPopups(this, this._entries);
    const input = new InputActions(this, this._entries);
    this.cookFloat.onSync = ({ onMic }) => input.syncMic(onMic);
    new OrderEndings(this, this.cookFloat);
    bindRatingEntry(this);

    this.setOwnFamily(resolveIsOwnFamilyFromRestaurant(dataCenter().restaurant));
    this._enter();
    // Last, since it may act at once on an invitation that has waited.
    new HostRequests(this, this._entries);
  }

  /** Switches between a member's chrome and a guest's. */
  setOwnFamily(isOwnFamily: boolean): void {
    this.isOwnFamily = isOwnFamily;
    this.cookFloat.sync();
    this._layout.applyOwnFamilyChrome();
  }

  private _enter(): void {
    this._showRoom();
    this._mirror.showSeats();
    this._entries.refreshOrderBadge();
    void this.cookFloat.refresh();
    this._enterPopups.arm();
  }

  private _showRoom(): void {
    const { restaurant } = dataCenter();
    if (!restaurant.roomSnapshot) return;
    const isOwnFamily = resolveIsOwnFamilyFromRestaurant(restaurant, this.isOwnFamily);
    if (isOwnFamily !== this.isOwnFamily && !this.isOwnFamilyForced) this.setOwnFamily(isOwnFamily);
    this._mirror.showRoom();
    void refreshRatingEntryFromApi();
    void refreshCookRoomSeats();
  }

  /** The host has entered a room again. Nothing of the one before may stay. */
  private _startOver(): void {
    const { cookEvent, cookSeatRoom } = dataCenter();
    this.cookFloat.reset();
    this.views.floats.setOrderCount(0);
    cookEvent.reset();
    cookSeatRoom.reset();
    this._enter();
    void this.views.sheet.fishPanel.reload();
  }
}
