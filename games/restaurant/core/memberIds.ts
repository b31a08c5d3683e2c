import { asRecord, toId } from '#framework/core/helpers/record';

/**
 * All that a member is known by. Server, host and pushes each fill in other fields, so two records are the
 * same member when they share any of these.
 */
export function memberIds(member: unknown): string[] {
  const { id, uid, zb_uid, member_id } = asRecord(member);
  return [id, uid, zb_uid, member_id].map(toId).filter(Boolean);
}
