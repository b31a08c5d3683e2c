/*
 * Checks how loosely typed server records turn into invitable friends, relations and invitation
 * texts.
 */
import { expect, test } from 'vitest';
import { inviteArriveSubtitle, mapInviteListItem, resolveMicStripRelation } from './InviteFriend';

// An empty `member_id` ends the search for an id, so the uid of 5 in the second row isn't used.
test.each([
  [{ member_id: '0' }, null],
  [{ member_id: '', uid: 5 }, null],
  [
    { id: 42, nickname: ' ', invited: '1' },
    { id: '42', nick: '用户42', relation: 'other', invited: false },
  ],
  [
    { uid: 5, name: '阿柚', relation: 1, has_invited: 'TRUE', online: 'OFFLINE' },
    { id: '5', nick: '阿柚', relation: 'cp', invited: true, online: false },
  ],
])("the invite list's row %o reads as %o", (row, friend) => {
  expect(mapInviteListItem(row)).toEqual(friend);
});

// A bare number in `relation_type` is not read as a code: '2' gives 'other', though an invite
// row's 2 means 'friend'.
test.each([
  [{ intimacyRelation: 1, is_friend: true }, 'cp'],
  [{ intimacy_relation: '3' }, 'friend'],
  [{ is_friend: ' Yes' }, 'friend'],
  [{ relation: 1 }, 'friend'],
  [{ relation_type: '2' }, 'other'],
  [{ relation_type: '玩伴' }, 'partner'],
  [{ relation_type: 'stranger', follow_type: '3' }, 'partner'],
  [undefined, 'other'],
])('the room member %o is a "%s"', (member, relation) => {
  expect(resolveMicStripRelation(member)).toBe(relation);
});

test.each([
  [{ sex: 0 }, '邀请你上麦帮他加速'],
  [{}, '邀请你上麦帮她加速'],
  [{ sex: 0, subtitle: '快来' }, '快来'],
])('an invitation by %o says "%s"', (inviter, text) => {
  expect(inviteArriveSubtitle(inviter)).toBe(text);
});
