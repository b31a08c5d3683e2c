import { firstOf, toId, toText, withoutGaps } from '#framework/core/helpers/record';

export type InviteRelation = 'cp' | 'friend' | 'partner' | 'other';

/** A member whom a cook can invite to the mic or to a rescue. */
export interface InviteFriend {
  /** The member id. */
  id: string;
  nick: string;
  relation: InviteRelation;
  avatarUrl?: string;
  /** Was invited already. */
  invited: boolean;
  /** Absent where the server doesn't know. */
  online?: boolean;
}

/** The server's codes and words for each relation; the first that fits counts. */
const RELATIONS: [InviteRelation, RegExp][] = [
  ['cp', /^1$|cp/],
  ['friend', /^(?:friend|[234])$|密友|intimate|闺蜜|铁铁|知己/],
  ['partner', /^partner$|玩伴|buddy|playmate/],
];

/** A row of the server's list; null if it names nobody. */
export function mapInviteListItem(row: unknown): InviteFriend | null {
  const id = toId(firstOf(row, 'member_id', 'target_id', 'targetId', 'uid', 'id'));
  if (!id) return null;
  const invited = firstOf(row, 'invited', 'has_invited', 'hasInvited');
  return withoutGaps({
    id,
    nick: toText(firstOf(row, 'nickname', 'nick', 'name', 'member_name')) || `用户${id}`,
    relation: parseInviteRelation(firstOf(row, 'relation', 'relation_type', 'rel')),
    avatarUrl: toText(firstOf(row, 'avatar_url', 'avatarUrl', 'avatar', 'head_img')) || undefined,
    invited: invited === true || invited === 1 || toText(invited).toLowerCase() === 'true',
    online: parseInviteOnline(row),
  });
}

export function parseInviteRelation(value: unknown): InviteRelation {
  const word = toText(value).toLowerCase();
  return RELATIONS.find(([, pattern]) => pattern.test(word))?.[0] ?? 'other';
}

export function parseInviteOnline(row: unknown): boolean | undefined {
  const online = firstOf(row, 'online', 'is_online', 'isOnline', 'online_status');
  if (typeof online === 'boolean' || typeof online === 'number') return Boolean(online);
  if (/^(?:1|true|online|yes)$/i.test(toText(online))) return true;
  return /^(?:0|false|offline|no)$/i.test(toText(online)) ? false : undefined;
}
