/*
 * Posts a join built from the developer's local settings and shapes the answer into the same
 * result that the host's way gives. The order in fetch matters: settings are loaded first, then a
 * token is sought, then the join is posted, judged and made a snapshot. The steps hand their state
 * on through ApiConfig and LocalDevConfig rather than as arguments. A missing file or a refusal
 * comes back as a failed result with null data.
 */
import { ApiConfig } from '#framework/bridge/ApiConfig';
import { HTTP_POST_CONTENT_TYPE } from '#framework/bridge/HttpUtil';
import { hostPresent } from '#framework/bridge/hostPresent';
import { LocalDevConfig } from '#framework/bridge/LocalDevConfig';
import { MockAuthRefresh } from '#framework/bridge/MockAuthRefresh';
import { GFM } from '#framework/core/GFM';
import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import {
  asRecord,
  type Fields,
  firstOf,
  isRecord,
  listOf,
  recordOf,
  textOf,
  toId,
  toNumberOrText,
  withoutGaps,
} from '#framework/core/helpers/record';
import { RoomAPI } from '#framework/room/http/RoomAPI';
import { failedJoin, JOIN_ROOM_CODE, type JoinRoomResult, type JoinRoomSnapshot } from './JoinRoomResult';

/**
 * Limits the login alone; the join posted after it is given no limit here.
 */
const LOGIN_TIMEOUT_MS = 8000;

/** Joins the room of the developer's properties file over HTTP, where there is no host to do it. */
export class MockJoinRoom {
  static shouldUse(): boolean {
    return !hostPresent();
  }

  /** Gives the result that a host would. Never rejects. */
  static async fetch(): Promise<JoinRoomResult> {
    await ApiConfig.applyLocalDevConfig();
    // The file may have been written since the page first looked for it.
    if (!LocalDevConfig.hasProperties()) await ApiConfig.applyLocalDevConfig(true);
    // Stops before the login and the post, so the result keeps failedJoin's defaults: code 2 and
    // fromServer false.
    if (!LocalDevConfig.hasProperties()) {
      console.warn('[MockJoinRoom] local.properties 未加载，请确认 local/local.properties.txt');
      return failedJoin('local.properties not loaded');
    }
    await MockJoinRoom.ensureAuth();
    const answer = await postJoin();
    if (!MockJoinRoom.isHttpOk(answer)) return refusalOf(answer);
    // The answer's data is the room itself, whereas a host wraps the room in a larger record. That
    // is why toSnapshot takes a room and asSnapshot looks for one.
    const data = MockJoinRoom.toSnapshot(recordOf(answer, 'data'));
    console.log('[MockJoinRoom] join_room ok', {
      roomId: firstOf(data.room, 'id', 'room_id'),
      memberCount: listOf(data.room, 'member_list').length,
      self_uid: data.self_uid ? '***' : '(empty)',
    });
    return { code: JOIN_ROOM_CODE.OK, msg: 'ok', fromServer: true, degraded: false, data };
  }

  /** Signs in if the session has no token. When that fails, the join is still worth a try. */
  static async ensureAuth(): Promise<void> {
    // A token that is already there is used as it is; only an empty one leads to a login.
    if (ApiConfig.token) return;
    const token = await MockAuthRefresh.refresh(null, LOGIN_TIMEOUT_MS);
    if (!token) {
      console.warn('[MockJoinRoom] MockAuthRefresh 换票失败，检查 qz.refresh.code / qz.uid');
      return;
    }
    ApiConfig.updateToken(token);
    console.log('[MockJoinRoom] auth refreshed before join_room');
  }

  /**
   * Data must be a record, and a code counts against the answer only if it is a number other than
   * 0. So code 'ok' with data passes, 5001 with data doesn't, and neither does 0 without data.
   */
  static isHttpOk(answer: unknown): boolean {
    const { code, data } = asRecord(answer);
    return isRecord(data) && (typeof code !== 'number' || code === 0);
  }

  /**
   * The player's ids come from the session, not from the answer, so they may be empty although the
   * room is complete.
   */
  static toSnapshot(room: Fields): JoinRoomSnapshot {
    const { uid, memberId } = ApiConfig;
    const self_family_id = MockJoinRoom.resolveSelfFamilyId(room, uid, memberId);
    return withoutGaps({ room, self_uid: uid, self_member_id: memberId, self_family_id });
  }

  /** The family of the player's own entry in the member list. The first id that is there decides, even a 0. */
  static resolveSelfFamilyId(room: Fields, uid: string, memberId: string): number | string | undefined {
    // An empty uid or member id is left out of the comparison. textOf gives an empty text for a
    // field that isn't there, so without these guards an empty uid would match an entry that lacks
    // an id.
    const own = listOf(room, 'member_list').find(
      (member) =>
        (uid && [textOf(member, 'id'), textOf(member, 'uid')].includes(uid)) ||
        (memberId && textOf(member, 'member_id', 'memberId') === memberId),
    );
    const belonging = recordOf(own, 'belong_family', 'belongFamily');
    const id =
      firstOf(recordOf(own, 'family'), 'id') ??
      firstOf(belonging, 'id') ??
      firstOf(own, 'family_id', 'familyId') ??
      firstOf(belonging, 'family_id', 'familyId');
    // With family.id 0 and belong_family.id 88 the chain above stops at the 0, which is no id
    // here, so the result is undefined and not 88. Otherwise the type is kept: 42 stays a number,
    // '9' a text.
    return toId(id) ? toNumberOrText(id) : undefined;
  }
}

function postJoin(): Promise<unknown> {
  const { comeFrom, ensureJoin, nType, roomId, roomType } = LocalDevConfig.getJoinRoomConfig();
  const body = {
    come_from: comeFrom,
    ensure_join: ensureJoin,
    n_type: nType,
    room_id: roomId,
    room_type: roomType,
  };
  const address = ApiConfig.buildUrl(RoomAPI.JOIN_ROOM);
  const { token, uid, memberId } = ApiConfig;
  // The log tells only whether a token and a uid are there, not what they are.
  const session = { hasAuth: token !== '', hasUid: uid !== '', memberId: memberId || '(empty)' };
  console.log('[MockJoinRoom] POST', address, body, session);
  return GFM.HttpUtil.post(address, body, HTTP_POST_CONTENT_TYPE.JSON);
}

/**
 * Keeps a numeric code, so 5001 reaches the caller, and uses 2 for the rest. An answer with code 0
 * but no data record keeps its 0 too, which is why callers must look at the data as well as the
 * code.
 */
function refusalOf(answer: unknown): JoinRoomResult {
  console.warn('[MockJoinRoom] join_room failed', maskCredentials(answer));
  const { code } = asRecord(answer);
  return failedJoin(textOf(answer, 'error', 'msg', 'errmsg') || 'mock join_room failed', {
    code: typeof code === 'number' ? code : JOIN_ROOM_CODE.FETCH_FAILED,
    fromServer: true,
  });
}
