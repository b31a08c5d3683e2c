/*
 * Finds one record that describes the relation of two members and turns it into a PairRelation.
 * Direct fields of the push come first, then the room's, then entries of the lists in either. The
 * first record whose type isn't 'none' wins, and without one the result is EMPTY_RELATION.
 */
import {
  type Fields,
  firstOf,
  isRecord,
  listOf,
  toCount,
  toNumber,
  toText,
} from '#framework/core/helpers/record';
import { bondOf, keepsakeOf, PLAYMATES } from '#games/mining/api/relations';
import { EMPTY_RELATION, type PairRelation } from '#games/mining/room/mic/MicModel';
import { inside } from './memberFields';

/** The relation of two members, by their member ids, as far as a seat push or its room tells it. */
export function relationInPush(push: Fields, room: Fields | undefined, left = '', right = ''): PairRelation {
  if (!left || !right) return EMPTY_RELATION;
  // Only the first defined value is kept. If its type turns out to be 'none', the search goes on
  // in the lists and not in the other direct fields.
  const direct = [
    ...inside(push, 'intimacy_relation', 'data'),
    ...inside(push, 'relation', 'data'),
    firstOf(room, 'intimacy_relation', 'relation'),
  ].find((value) => value !== undefined);
  // List entries can be about other members, so both ids must occur in an entry's pair; which of
  // them comes first doesn't matter.
  const listed = [
    ...inside(push, 'relations', 'data', 'payload'),
    ...inside(push, 'relation_list', 'data'),
    room?.relations,
    room?.relation_list,
  ]
    .flatMap((list) => (Array.isArray(list) ? list : []))
    .filter((entry) => [left, right].every((id) => relationPairOf(entry).includes(id)));
  const record = [direct, ...listed].filter(isRecord).find((entry) => relationTypeOf(entry) !== 'none');
  return record ? toPairRelation(record) : EMPTY_RELATION;
}

const TYPE_NAMES = [
  'relation_type',
  'relationType',
  'intimate_type',
  'intimacy_type',
  'intimacy_relation',
  'rel',
  'type',
];

/**
 * Flags beat type names. The exact names 'playmate' and 'mate' must be ruled out before the last
 * pattern, which would take them for friends. The digits are anchored: '1' is 'cp' and '3' is
 * 'friend', but '12' is 'none'.
 */
function relationTypeOf(record: Fields): PairRelation['type'] {
  if (record.is_couple || record.isCp) return 'cp';
  if (record.is_friend) return 'friend';
  const type = toText(firstOf(record, ...TYPE_NAMES)).toLowerCase();
  if (type === 'playmate' || type === 'mate') return 'none';
  if (/^1$|cp|couple|lover/.test(type)) return 'cp';
  return /^[234]$|friend|mate/.test(type) ? 'friend' : 'none';
}

/**
 * A list of members may hold records or bare ids. With fewer than two members, the pair is read
 * from separate fields.
 */
function relationPairOf(record: unknown): string[] {
  const members = listOf(record, 'member_ids', 'members');
  if (members.length >= 2)
    return members.slice(0, 2).map((member) => toText(firstOf(member, 'member_id', 'memberId') ?? member));
  return [
    firstOf(record, 'member_id', 'memberId', 'uid', 'from_member_id', 'from_uid'),
    firstOf(
      record,
      'target_member_id',
      'targetMemberId',
      'target_uid',
      'targetUid',
      'to_member_id',
      'to_uid',
    ),
  ].map(toText);
}

function toPairRelation(record: Fields): PairRelation {
  // A record without normal_ship passes as PLAYMATES; with another value it gives no relation,
  // whatever its type says.
  if (toNumber(record.normal_ship ?? PLAYMATES) !== PLAYMATES) return EMPTY_RELATION;
  const bond = bondOf(record, relationTypeOf(record));
  // A kind of 0 becomes 1 for a 'cp' bond. The keepsake's fields are spread last and so win over
  // equal names.
  return {
    ...bond,
    kind: bond.kind || (bond.type === 'cp' ? 1 : 0),
    level: toCount(firstOf(record, 'intimacy_level', 'intimacyLevel', 'level', 'intimate_level', 'intimacy')),
    ...keepsakeOf(record),
  };
}
