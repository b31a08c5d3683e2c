import { type Fields, firstOf, toId } from '#framework/core/helpers/record';
import { RoomStay } from '#framework/room/RoomStay';
import { openCookStationPopup } from '#games/restaurant/cook/openCookStationPopup';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { MIC_EVENT, MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';
import { refreshCookRoomSeats } from '#games/restaurant/session/cooking/refreshCookRoomSeats';
import { RESTAURANT_EVENT } from '#games/restaurant/session/RestaurantModel';
import type { ShellContext } from '#games/restaurant/shell/ShellContext';
import { logFailure } from './logFailure';
import type { ShellEntries } from './ShellEntries';
import { uncoverRoom } from './uncoverRoom';

/** What the host asks the room to open. An invitation may come before the room's data, and then waits for it. */
export class HostRequests {
  private readonly _entries: ShellEntries;
  private _isInvitedToCook = false;
  /** The member whose station is to open; "" for none. */
  private _inviterId = '';

  constructor({ owner }: ShellContext, entries: ShellEntries) {
    this._entries = entries;
    const { restaurant, mic } = dataCenter();
    const onHubAction = (action: string, payload: Fields) => this._onHubAction(action, payload);
    const onInviteCook = () => {
      this._isInvitedToCook = true;
      this._serve();
    };
    owner.listen(restaurant, RESTAURANT_EVENT, () => this._serve());
    owner.listen(mic, MIC_EVENT, () => this._serve());
    RestaurantBridge.onHubAction(onHubAction);
    RestaurantBridge.onInviteCook(onInviteCook);
    owner.atEnd(() => {
      RestaurantBridge.offHubAction(onHubAction);
      RestaurantBridge.offInviteCook(onInviteCook);
    });
  }

  private _onHubAction(action: string, payload: Fields): void {
    if (action === 'cook' || action === 'fish' || action === 'order') this._entries.open(action);
    else if (action === 'cook_station_if_cooking') {
      this._inviterId = toId(firstOf(payload, 'targetMemberId', 'target_member_id', 'memberId'));
      this._serve();
    } else console.warn('[Shell] hub_action unknown', action);
  }

  private _serve(): void {
    const { restaurant, mic } = dataCenter();
    const { roomSnapshot, selfUid, selfMemberId } = restaurant;
    const [isInvited, inviterId] = [this._isInvitedToCook, this._inviterId];
    if (mic.seats.length === 0 || !MicModel.findMember(roomSnapshot, selfUid, selfMemberId)) return;
    this._isInvitedToCook = false;
    this._inviterId = '';
    if (isInvited) this._entries.open('cook');
    if (inviterId) logFailure(this._openStationOf(inviterId));
  }

  /** Opens nothing for a member who has stopped cooking. */
  private async _openStationOf(memberId: string): Promise<void> {
    const { cookSeatRoom, mic } = dataCenter();
    await RoomStay.during(refreshCookRoomSeats());
    const stove = cookSeatRoom.findByMemberId(memberId);
    if (!stove) return;
    uncoverRoom();
    await openCookStationPopup({
      hasOrder: true,
      orderId: stove.orderId,
      targetMemberId: memberId,
      targetUid: mic.seats.find((seat) => seat.memberId === memberId)?.uid,
      micNum: stove.micNum,
    });
  }
}
