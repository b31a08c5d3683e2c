import { afterEach, expect, test } from 'vitest';
import { ok } from '#framework/core/gameFixture';
import { ROOM_ID } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { InviteMicPopup } from './InviteMicPopup';

let room: RoomFixture;
afterEach(() => room.game.dispose());

const INVITED = { member_id: 7, target_id: 8, order_id: 88, family_id: ROOM_ID };

test.each([
  [{ orderId: '0' }, [], '当前无进行中订单，无法邀请', '邀请上麦'],
  [{ mode: 'rescue', orderId: 88 }, [], '抢救事件已失效（需真实 order_id + event_id）', '邀请帮忙'],
  [{ orderId: 88 }, [INVITED], '已向 阿柚 发送上麦邀请', '已邀请'],
  [{ mode: 'rescue', orderId: 88, eventId: 5 }, [{ ...INVITED, event_id: 5 }], '求助已结束', '已邀请'],
] as const)('two taps on a friend with %j send %j', async (data, invitations, toast, button) => {
  room = await startRoom({
    'cooking/invite_list': ok({ list: [{ member_id: 8, nickname: '阿柚' }] }),
    'cooking/invite': ok({}),
    'cooking/rescue_invite': { code: 1, error: '求助已结束' },
  });
  await room.open(InviteMicPopup, data);
  for (let i = 0; i < 2; i++) await room.tap('BtnInvite');
  expect(room.asked.filter(({ path }) => path.endsWith('invite')).map(({ sent }) => sent)).toEqual(
    invitations,
  );
  expect([room.toasts[0], room.labels(room.cell('List', 0)).Label]).toEqual([toast, button]);
});
