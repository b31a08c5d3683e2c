import { afterEach, beforeEach, expect, it } from 'vitest';
import { textsIn } from '#engine/testing/shown';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { HubScaleHelpPopup } from './HubScaleHelpPopup';
import { defaultScaleTiers } from './HubScaleTiers';
import { UnlockTipCard } from './UnlockTipCard';

let room: RoomFixture;
beforeEach(async () => {
  room = await startRoom();
});
afterEach(() => room.game.dispose());

it('lists as many tiers as it is given', async () => {
  await room.open(HubScaleHelpPopup, { tiers: defaultScaleTiers().slice(0, 2) });
  expect(textsIn(room.game.root).filter((text) => text.includes('麦'))).toEqual([
    '家族完成 <200 个订单（解锁8+8=16麦）',
    '3炸麦，2煎麦，1煮麦，1蒸麦，1烤麦，8闲聊麦',
    '家族完成 ≥ 800 个订单（解锁10+8=18麦）',
    '3炸麦，3煎麦，2煮麦，1蒸麦，1烤麦，8闲聊麦',
  ]);
});

it.each([
  [{}, '如何解锁富豪神秘订单？', '每新增消费 20 万银币'],
  [{ kind: '' }, '如何解锁更多麦位？', '。\n完成≤200单 → 游戏麦8（炸3/煎2/煮1/蒸1/烤1）+ 闲聊8\n完成≤800单'],
  [{ title: '提示', body: ' ' }, '提示', '富豪神秘订单'],
  [{ title: '提示', body: '<b>甲\n乙' }, '提示', '<b>甲\n乙'],
])('explains %o', async (data, title, body) => {
  await room.open(UnlockTipCard, data);
  expect(textsIn(room.game.root)).toEqual([expect.stringContaining(body), title]);
});
