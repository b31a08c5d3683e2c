import { BaseModel } from '#framework/core/BaseModel';
import { type Fields, firstOf, numberOf, recordOf, toNumber, toText } from '#framework/core/helpers/record';
import type { JoinRoomSnapshot } from '#framework/room/join/JoinRoomResult';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { type RelationOverlay, readRelations } from './RelationOverlay';

export const RESTAURANT_EVENT = 'restaurant:updated';
/** A push about a room has come, perhaps before the join's answer. That answer may then be older than the push. */
export const ROOM_NEWS = 'restaurant:news';

/** Who the viewer is, and the room that they are in. */
export class RestaurantModel extends BaseModel<{ [RESTAURANT_EVENT]: []; [ROOM_NEWS]: [] }> {
  userId = '';
  nickname = '';
  avatar = '';
  /** Also the id of the family that owns the room; -1 outside a room. */
  roomId = -1;
  /** The viewer's encrypted user id, as the host knows it. */
  selfUid = '';
  selfMemberId = '';
  /** The viewer's own family, which for a guest isn't the room's. */
  selfFamilyId = '';
  /** The server's record of the room. A push replaces it and never changes it. */
  roomSnapshot: Fields | null = null;
  /** By any of a member's ids. */
  relationByMemberId: ReadonlyMap<string, RelationOverlay> = new Map();
  /** The server's factors for the volumes. */
  bgmVolume = 1;
  sfxVolume = 1;

  updateFromServer(data: unknown): void {
    const user = recordOf(data, 'user');
    for (const name of ['userId', 'nickname', 'avatar'] as const)
      this[name] = toText(firstOf(user, name) ?? this[name]);
    this.roomId = numberOf(data, ['room_id', 'roomId'], this.roomId);
    this.markRoomUpdated();
  }

  applyJoinRoomSnapshot(snapshot: JoinRoomSnapshot): void {
    this.selfUid = toText(snapshot.self_uid);
    this.selfMemberId = toText(snapshot.self_member_id);
    this.selfFamilyId = toText(snapshot.self_family_id);
    this.relationByMemberId = readRelations(snapshot.relations);
    const roomId = toNumber(roomIdOf(snapshot.room));
    if (roomId > 0) this.roomId = roomId;
    this.replaceRoom(snapshot.room);
  }

  replaceRoom(room: Fields): void {
    this.notify(ROOM_NEWS);
    this.roomSnapshot = room;
    this.markRoomUpdated();
  }

  /** Whether this is the viewer's member id or encrypted user id. */
  isSelf(id: unknown): boolean {
    const text = toText(id);
    return text !== '' && (text === this.selfMemberId || text === this.selfUid);
  }

  /** The overlay of the first of a member's ids that has one. */
  findRelationOverlay(keys: readonly string[]): RelationOverlay | null {
    return keys.map((key) => this.relationByMemberId.get(key)).find(Boolean) ?? null;
  }

  markRoomUpdated(): void {
    this.notify(RESTAURANT_EVENT);
  }

  resetRoom(): void {
    this.roomId = -1;
    this.selfUid = this.selfMemberId = this.selfFamilyId = '';
    this.relationByMemberId = new Map();
    this.bgmVolume = this.sfxVolume = 1;
    this.roomSnapshot = null;
    this.markRoomUpdated();
  }

  reset(): void {
    this.userId = this.nickname = this.avatar = '';
    this.resetRoom();
  }
}
