import { type Fields, isRecord, textOf } from '#framework/core/helpers/record';
import type { JoinRoomSnapshot } from '#framework/room/join/JoinRoomResult';
import { Toast } from '#framework/ui/Toast';
import { patchBugHelpProgress, upsertBugHelpFromPush } from '#games/restaurant/chat/bugHelp/ChatBugHelpSync';
import { memberIds } from '#games/restaurant/core/memberIds';
import { EWebSocketMessageType } from '#games/restaurant/messages';
import { resolveMicAdminNotice } from '#games/restaurant/mic/adminNotice/MicAdminNotice';
import { MicAdminNoticeQueue } from '#games/restaurant/mic/adminNotice/MicAdminNoticeQueue';
import {
  dismissMicAdminNotice,
  presentMicAdminNotice,
} from '#games/restaurant/mic/adminNotice/presentMicAdminNotice';
import { dataCenter } from '#games/restaurant/models';
import { restaurantLog } from '#games/restaurant/projectDef';
import { applyRatingHintFromPush } from '#games/restaurant/rivals/rating/RatingHintSync';
import { withRelation } from './RelationOverlay';
import { ROOM_NEWS } from './RestaurantModel';
import { RestaurantPushEvent } from './RestaurantPushEvent';
import {
  belongsToRoom,
  enterPatch,
  isEmptyPatch,
  isSameRoom,
  micAreasPatch,
  micMemberPatch,
  quitPatch,
  roomInfoPatch,
} from './roomPatches';

/** Writes the join and the pushes into the models. The methods for the room's pushes say whether the room changed. */
export class RestaurantStateMachine {
  private readonly _notices = new MicAdminNoticeQueue(presentMicAdminNotice, dismissMicAdminNotice);

  applyJoinSnapshot(snapshot: JoinRoomSnapshot): void {
    const { restaurant, mic } = dataCenter();
    mic.rebuildFromRoom(snapshot.room);
    restaurant.applyJoinRoomSnapshot(snapshot);
  }

  applyMicChange(push: Fields): boolean {
    const room = roomFor(EWebSocketMessageType.MIC_CHANGE, push, isSameRoom);
    if (!room) return false;
    const { selfUid, selfMemberId } = dataCenter().restaurant;
    const notice = resolveMicAdminNotice(push, { room, selfUid, selfMemberId });
    patchRoom(room, { ...micAreasPatch(push), ...micMemberPatch(room, push.member, paint) }, true);
    if (notice) this._notices.enqueue(notice);
    return true;
  }

  applyRoomInfoChange(push: Fields): boolean {
    const room = roomFor(EWebSocketMessageType.ROOM_INFO_CHANGE, push, belongsToRoom);
    return room !== null && patchRoom(room, roomInfoPatch(room, push));
  }

  applyEnterRoom(push: Fields): boolean {
    const room = roomFor(EWebSocketMessageType.ENTER_ROOM, push, isSameRoom);
    if (!room || !isRecord(push.member)) return false;
    return patchRoom(room, { ...enterPatch(room, push.member, paint), ...micAreasPatch(push) });
  }

  applyQuitRoom(push: Fields): boolean {
    const room = roomFor(EWebSocketMessageType.QUIT_ROOM, push, isSameRoom);
    if (!room || !isRecord(push.member)) return false;
    // The viewer leaves only at the host's command.
    if (memberIds(push.member).some((id) => dataCenter().restaurant.isSelf(id))) return false;
    const patch = quitPatch(room, push.member);
    return patch !== null && patchRoom(room, { ...patch, ...micAreasPatch(push) }, true);
  }

  applyRestaurantEvent(event: string, payload: unknown): void {
    const { cookEvent, cookSeatRoom } = dataCenter();
    // Seats first: the tips are placed by them.
    if (event === RestaurantPushEvent.COOK_SEAT_SYNC) cookSeatRoom.applySeatSync(payload);
    cookEvent.applyRestaurantEvent(event, payload);
    if (event === RestaurantPushEvent.BUG_CARD) upsertBugHelpFromPush(payload);
    if (event === RestaurantPushEvent.COOK_SPEED) cookSeatRoom.applyCookSpeed(payload);
    if (event === RestaurantPushEvent.BUG_PROGRESS) patchBugHelpProgress(payload);
    const tips = textOf(payload, 'tips');
    if (event === RestaurantPushEvent.COOK_AMOUNT && tips) Toast.show(tips);
    if (event === RestaurantPushEvent.RATING_HINT) applyRatingHintFromPush(payload);
  }

  /** The viewer has left the room. */
  clear(): void {
    const { restaurant, mic, cookEvent, cookSeatRoom } = dataCenter();
    this._notices.reset();
    restaurant.resetRoom();
    for (const model of [mic, cookEvent, cookSeatRoom]) model.reset();
  }
}

/** The room that a push is to change; null outside a room, and for another room's push. */
function roomFor(
  type: string,
  push: Fields,
  isMeant: (push: Fields, room: Fields) => boolean,
): Fields | null {
  const { restaurant } = dataCenter();
  const room = restaurant.roomSnapshot;
  restaurant.notify(ROOM_NEWS);
  if (!room) console.warn(`[RestaurantSM] ${type} ignored: no room snapshot`);
  else if (isMeant(push, room)) return room;
  else restaurantLog(`[RestaurantSM] ${type} dropped: another room`);
  return null;
}

/** Seats show their members' names and mics, so a change of a member can change them without new `mic_areas`. */
function patchRoom(room: Fields, patch: Fields, changesSeats = 'mic_areas' in patch): boolean {
  if (isEmptyPatch(patch) && !changesSeats) return false;
  const { restaurant, mic } = dataCenter();
  restaurant.replaceRoom({ ...room, ...patch });
  if (changesSeats) mic.rebuildFromRoom(restaurant.roomSnapshot);
  return true;
}

function paint(member: Fields): Fields {
  return withRelation(member, dataCenter().restaurant.findRelationOverlay(memberIds(member)));
}
