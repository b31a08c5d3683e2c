import {
  asRecord,
  firstOf,
  toFlag,
  toId,
  toNumber,
  toText,
  withoutGaps,
} from '#framework/core/helpers/record';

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

/** Who has invited the viewer to a stove. */
export interface Inviter extends InviteFriend {
  /** The server's words for the invitation. */
  subtitle?: string;
  /** 0 for a man. */
  sex?: number;
}

export const InviteMicRowMetrics = {
  width: 600,
  height: 124,
  avatar: 84,
  badgeW: 76,
  badgeH: 32,
  btnW: 152,
  btnH: 48,
  padX: 16,
} as const;

const LABELS: Record<InviteRelation, string> = { cp: 'CP', friend: '密友', partner: '玩伴', other: '好友' };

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

export const inviteRelationLabel = (relation: InviteRelation): string => LABELS[relation];

export function inviteArriveSubtitle({ subtitle, sex }: Pick<Inviter, 'subtitle' | 'sex'>): string {
  return subtitle || `邀请你上麦帮${sex === 0 ? '他' : '她'}加速`;
}

/** The viewer's relation to a room member. A member's `relation` of 1 means friend, unlike an invite row's. */
export function resolveMicStripRelation(member: unknown): InviteRelation {
  const { is_friend, is_playmate, relation, follow_type } = asRecord(member);
  const isTrue = (value: unknown) => toFlag(value) || /^(?:1|true|yes)$/i.test(toText(value));
  const intimacy = toNumber(firstOf(member, 'intimacy_relation', 'intimacyRelation'));
  if (intimacy === 1) return 'cp';
  if ([2, 3, 4].includes(intimacy) || isTrue(is_friend) || toNumber(relation) === 1) return 'friend';
  const word = toText(firstOf(member, 'relation_type', 'rel', 'intimate_type'));
  const named = Number.isNaN(Number(word)) ? parseInviteRelation(word) : 'other';
  if (named !== 'other') return named;
  return isTrue(is_playmate) || toNumber(follow_type) === 3 ? 'partner' : 'other';
}

export function createDemoInviteFriends(): InviteFriend[] {
  const relations = ['cp', 'friend', 'other', 'other', 'friend', 'partner'] as const;
  const nicks = ['小满', '阿柚', '豆豆', '晚风', '米粒', '团子'];
  return relations.map((relation, i) => ({
    id: String(i + 1),
    nick: nicks[i] ?? '',
    relation,
    invited: i === 3,
    online: i !== 3,
  }));
}
