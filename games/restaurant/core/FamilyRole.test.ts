import { expect, test } from 'vitest';
import type { Fields } from '#framework/core/helpers/record';
import {
  canDeleteFamilyOrder,
  resolveIsOwnFamilyFromRestaurant,
  resolveMemberFamilyManageRole,
} from './FamilyRole';
import { FamilyRoleUtil } from './FamilyRoleUtil';

test.each<[string, Fields | null, string, boolean, boolean]>([
  ['a role decides, whatever the ids say', { belongFamily: { familyRole: '16' } }, '99', true, true],
  ['a league leader is a guest', { family_role: 2 }, '12', false, false],
  ['without a role, the ids decide', { family_role: 0 }, ' 12 ', true, true],
  ['also against the viewer', null, '99', false, false],
  ['in the room without role or family is a guest', {}, '0', false, false],
  ['nothing tells', null, '', true, false],
])('%s', (_, viewer, selfFamilyId, byDefault, ifGuestBefore) => {
  const member_list = viewer ? [{ member_id: 7, ...viewer }] : [];
  const context = { roomSnapshot: { room_id: 12, member_list }, selfMemberId: '7', selfFamilyId };
  const answers = [
    resolveIsOwnFamilyFromRestaurant(context),
    resolveIsOwnFamilyFromRestaurant(context, false),
  ];
  expect(answers).toEqual([byDefault, ifGuestBefore]);
});

test.each([
  ['6', true, '副族长', 'vice'],
  [17, false, '长老', 'elder'],
  [5, false, '主持人', undefined],
  [undefined, false, undefined, undefined],
])('the rank %j', (family_manage_role, mayDelete, text, badge) => {
  const rank = resolveMemberFamilyManageRole({ belong_family: { family_manage_role } });
  const read = [canDeleteFamilyOrder(rank), FamilyRoleUtil.getText(rank), FamilyRoleUtil.badgeAssetKey(rank)];
  expect(read).toEqual([mayDelete, text, badge]);
});
