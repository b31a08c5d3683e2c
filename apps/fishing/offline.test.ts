import { beforeEach, expect, test } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { FISHING_HIT_EVENT, type FishingModel } from '#games/fishing/core/FishingModel';
import type { FishingMockDriver } from '#games/fishing/core/mock/FishingMockDriver';
import { FishingSessionService } from '#games/fishing/core/session/FishingSessionService';
import { profile } from './profile';

const playing = playEachTest(profile, {
  // Without a room, no server has a say.
  before: ({ host }) => Object.assign(host.manners, { PL_GetRoomInfo: 'never' }),
});

let mock: FishingMockDriver;
let model: FishingModel;
beforeEach(async () => {
  await playing.game.play(3);
  ({ mock } = FishingSessionService.instance);
  ({ model } = FishingSessionService.instance.sm);
  mock.startIdleLobby();
  mock.readyBoth();
});

test('the offline driver plays a match to its settlement', async () => {
  const { game, toasts } = playing;
  const lines: string[] = [];
  model.on(FISHING_HIT_EVENT, ({ floatText }) => lines.push(floatText));
  await game.play(5.1);
  for (let fish = 0; fish < 5; fish++) {
    mock.cast(0.5);
    await game.play(2.8);
    for (let hit = 0; hit < 4; hit++) mock.reel(0.5);
    expect(model).toMatchObject({ phase: 'FishResult', lastResult: 'catch' });
    await game.play(2.1);
  }
  expect(model.catchList.at(-1)).toMatchObject({
    order: 5,
    rareLevel: 'S',
    fishCoin: 360,
    silverReward: 388,
  });
  expect(lines.filter((text) => text === '完美抛竿')).toHaveLength(5 * 5);

  // Left alone, it casts by itself and the fish escapes.
  await game.play(18);
  await game.play(55.5);
  expect(model).toMatchObject({ phase: 'FishResult', lastResult: 'escape' });
  await game.play(100);
  expect(model).toMatchObject({ phase: 'Settle', statusText: '结算：本场鱼币 840，共 5 条' });
  expect(toasts).toEqual(expect.arrayContaining(['捕获成功 +120', '游戏剩余 60 秒', '游戏剩余 30 秒']));
  await game.play(100);
  expect([model.phase, toasts.at(-1)]).toEqual(['Settle', '本局结束（Mock）']);
});

test('a countdown can be called off, and only the right seat may act', async () => {
  mock.setReady(2, false);
  await playing.game.play(6);
  expect([model.phase, playing.toasts.at(-1)]).toEqual(['Ready', '倒计时已取消']);
  model.patch({ mockSolo: false });
  mock.debugHit('good');
  mock.reel(0.5);
  expect([model.hp, playing.toasts.at(-1)]).toEqual([4500, '当前不是拉杆者']);
});
