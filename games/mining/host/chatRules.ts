import { asRecord, textOf, toText } from '#framework/core/helpers/record';
import { dataCenter } from '#games/mining/models';

/** What holds for a chat message whether it comes from the host or from the server. */

const RELATION_NOTICES = ['add_friend_apply', 'add_playmate_tip', 'follow', 'follow_operate'];

/** Whether the message tells that two members now stand differently to each other. */
export function changesRelations(message: unknown): boolean {
  return RELATION_NOTICES.includes(textOf(message, 'metaType', 'meta_type').toLowerCase());
}

/** Those of the member's two ids that are known. */
export function ownIds(): string[] {
  const { selfUid, selfMemberId } = dataCenter().mining;
  return [selfUid, selfMemberId].filter(Boolean);
}

export function idsOf(member: unknown): unknown[] {
  const { member_id, uid, id } = asRecord(member);
  return [member_id, uid, id];
}

export function isOwn(...ids: unknown[]): boolean {
  return ids.some((id) => ownIds().includes(toText(id)));
}
