/** Tells the viewer when the family's leader or deputy has muted them or taken them off the mic. */

import { shortened } from '#framework/core/helpers/format';
import { clamp } from '#framework/core/helpers/numbers';
import { type Fields, numberOf, recordsOf, textOf, toId } from '#framework/core/helpers/record';
import { colorRun } from '#framework/core/helpers/richText';
import { FamilyRole } from '#games/restaurant/core/FamilyRole';
import { memberIds } from '#games/restaurant/core/memberIds';
import { roomIdOf } from '#games/restaurant/core/roomIdOf';
import { MicState } from '#games/restaurant/mic/MicState';

export interface MicAdminNoticeEntry {
  kind: 'mute' | 'kick';
  roomId: string;
  targetId: string;
  operatorId: string;
  operatorNickname: string;
  /** `FamilyRole.OWNER` or `VICE_OWNER`. */
  operatorRole: number;
  /** The push's message id. */
  messageKey?: string;
}

export interface MicAdminNoticeContext {
  /** The room before the push is applied. */
  room: Fields | null;
  selfUid?: string;
  selfMemberId?: string;
}

const RESTAURANT_MODE = 31;
const ADMINS: number[] = [FamilyRole.OWNER, FamilyRole.VICE_OWNER];
const LONGEST_NICKNAME = 12;
const TEXT_WIDTH = 552;

const isRealId = (id: string) => id !== '' && id !== '-1';
const idsOf = (member: unknown) => memberIds(member).filter(isRealId);
const hasAnyOf = (member: unknown, ids: string[]) => idsOf(member).some((id) => ids.includes(id));

/** All that the viewer is known by in this room. */
function ownIds({ room, selfUid, selfMemberId }: MicAdminNoticeContext): string[] {
  const ids = [selfUid, selfMemberId].map(toId).filter(isRealId);
  for (const member of recordsOf(room, 'member_list')) if (hasAnyOf(member, ids)) ids.push(...idsOf(member));
  return ids;
}

function isForRoom(push: Fields, roomId: string): boolean {
  const named = [push.belong_room_id, roomIdOf(push.room)].map(toId).filter(isRealId);
  return named.length > 0 && named.every((id) => id === roomId);
}

/** The notice that a MIC_CHANGE push calls for, if any. */
export function resolveMicAdminNotice(
  push: Fields,
  context: MicAdminNoticeContext,
): MicAdminNoticeEntry | null {
  const { room } = context;
  const { operator, member } = push;
  const roomId = roomIdOf(room);
  if (numberOf(room, 'mode') !== RESTAURANT_MODE || !isForRoom(push, roomId)) return null;

  const [operatorId] = idsOf(operator);
  const operatorNickname = textOf(operator, 'nickname');
  const operatorRole = numberOf(operator, 'family_manage_role');
  if (!operatorId || !operatorNickname || !ADMINS.includes(operatorRole)) return null;

  const [targetId] = idsOf(member);
  const self = ownIds(context);
  if (!targetId || !hasAnyOf(member, self) || hasAnyOf(operator, self)) return null;

  const micState = numberOf(member, 'mic_state');
  const before = recordsOf(room, 'member_list').find((listed) => hasAnyOf(listed, idsOf(member)));
  if (![MicState.Off, MicState.Default].includes(micState) || numberOf(before, 'mic_state') === micState)
    return null;

  const kind = micState === MicState.Off ? 'mute' : 'kick';
  const messageKey = toId(textOf(push, 'msg_id', 'message_id')) || undefined;
  return { kind, roomId, targetId, operatorId, operatorNickname, operatorRole, messageKey };
}

/** The notice as markup, and the size in which it fits one line. */
export function micAdminNoticeCopy(notice: MicAdminNoticeEntry): { text: string; fontSize: number } {
  const { operatorNickname: name } = notice;
  const who = `@${[...name].length > LONGEST_NICKNAME ? shortened(name, LONGEST_NICKNAME - 1) : name}`;
  const role = notice.operatorRole === FamilyRole.OWNER ? '家族长 ' : '副族长 ';
  const deed = notice.kind === 'mute' ? ' 替你闭麦了' : ' 抱你下麦了';
  const ems = [...(role + who + deed)].reduce((sum, letter) => sum + (letter > '\u00ff' ? 1 : 0.55), 0);
  return {
    text: `<b>${colorRun(role, '#915418')}${colorRun(who, '#f34e43')}${colorRun(deed, '#915418')}</b>`,
    fontSize: clamp(Math.floor(TEXT_WIDTH / ems), 24, 32),
  };
}
