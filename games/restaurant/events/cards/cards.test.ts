import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Component, ComponentClass } from '#engine/scene/Component';
import { textsIn } from '#engine/testing/shown';
import { createDemoBugCatch } from '#games/restaurant/events/BugCatchEvent';
import { BoostEntryBarView } from '#games/restaurant/events/boost/BoostEntryBarView';
import { boostText } from '#games/restaurant/events/boost/boostText';
import { createDemoPersonalEvent } from '#games/restaurant/events/PersonalEvent';
import { createDemoRescueEvent } from '#games/restaurant/events/RescueEvent';
import { RestaurantPrefabPaths } from '#games/restaurant/resources/RestaurantPrefabPaths';
import { UiPrefab } from '#games/restaurant/resources/UiPrefab';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { BugCatchCardView, type BugCatchOutcome } from './BugCatchCardView';
import { PersonalEventBubbleView } from './PersonalEventBubbleView';
import { RescueCardView } from './RescueCardView';

let room: RoomFixture;
beforeEach(async () => {
  room = await startRoom();
});
afterEach(() => room.game.dispose());

async function place<T extends Component>(
  type: ComponentClass<T>,
  prefab: keyof typeof RestaurantPrefabPaths,
): Promise<T> {
  const node = await UiPrefab.require(room.game.root, RestaurantPrefabPaths[prefab]);
  node.setWorldPosition(360, 800);
  return node.ensure(type);
}

test("a victim's card shows each rise, rests meanwhile, and ends with the third catch", async () => {
  const [card, onEnd] = [await place(BugCatchCardView, 'bugCatchCard'), vi.fn()];
  card.bind({ onEnd });
  card.show({ ...createDemoBugCatch('victim'), remainSec: 2 });
  for (const count of [2, 1]) card.setCatchCount(count);
  await room.game.play(2.5);
  expect(card.activeBugCatch).toMatchObject({ phase: 'tip', catchCount: 2, remainSec: 2 });
  card.setCatchCount(3);
  expect(textsIn(card.node)).toEqual(['虫子全部抓光啦', '订单无损失']);
  await room.game.play(2.5);
  expect(onEnd.mock.calls).toMatchObject([[{ catchCount: 3, lossAmount: 0 }]]);
});

test('a victim whom nobody has helped is told so before the card ends', async () => {
  const [card, onEnd] = [await place(BugCatchCardView, 'bugCatchCard'), vi.fn()];
  card.bind({ onEnd });
  card.show({ ...createDemoBugCatch('victim', 1000), remainSec: 1 });
  await room.game.play(2);
  expect([textsIn(card.node)[1], onEnd.mock.calls]).toEqual(['订单营业额-30%', []]);
  await room.game.play(2);
  expect(onEnd.mock.calls).toMatchObject([[{ lossPercent: 30, lossAmount: 300 }]]);
});

test("the answer to a catch leaves the next bug's card alone", async () => {
  const card = await place(BugCatchCardView, 'bugCatchCard');
  card.bind({
    onTapCatch: () => new Promise<BugCatchOutcome>((resolve) => setTimeout(resolve, 500, 'caught')),
  });
  card.show(createDemoBugCatch('helper'));
  await room.tap('Target');
  expect(card.isBusy).toBe(true);
  card.show({ ...createDemoBugCatch('helper'), eventId: 2 });
  await room.game.play(1);
  expect(card.activeBugCatch).toMatchObject({ eventId: 2, phase: 'tip', selfCaught: false });
});

test.each([
  ['guest', false, ['bonus 60']],
  ['guest', true, ['expired']],
  ['host', false, ['blocked', 'blocked', 'expired']],
] as const)('two taps of a %s on a rescue (claimed: %s) give %j', async (role, isClaimed, expected) => {
  const card = await place(RescueCardView, 'rescueCard');
  const heard: string[] = [];
  card.bind({
    onComplete: ({ bonusAmount }) => heard.push(`bonus ${bonusAmount}`),
    onExpire: () => heard.push('expired'),
    onHostBlocked: () => heard.push('blocked'),
  });
  card.show({ ...createDemoRescueEvent(role), remainSec: 2 });
  if (isClaimed) card.markClaimed();
  for (let i = 0; i < 2; i++) await room.tap('Card');
  await room.game.play(3);
  expect([heard, card.node.active]).toEqual([expected, false]);
});

test('the bubble counts down for whom it concerns, and is answered by its button', async () => {
  const [bubble, onComplete] = [await place(PersonalEventBubbleView, 'personalEventBubble'), vi.fn()];
  const event = { ...createDemoPersonalEvent('oil'), remainSec: 66, selfOnly: false };
  bubble.bind({ onComplete });
  bubble.show(event);
  expect(bubble.node.active).toBe(false);
  bubble.show({ ...event, assist: true });
  await room.game.play(1.1);
  expect(textsIn(bubble.node)).toEqual(['加油', '倒计时: 01:05', '帮TA加油']);
  await room.tap('ActionBtn');
  expect([onComplete.mock.calls.length, bubble.activeEvent]).toEqual([1, null]);
});

const BOOST = { relation: 'cp', nick: '<b>柚', joined: true, deltaSec: -12 };

test.each([
  [{}, '[@&lt;b&gt;柚] 上麦，本订单烹饪耗时[-12]秒'],
  [{ joined: false, deltaSec: 8 }, '[@&lt;b&gt;柚] 下麦，本订单烹饪耗时[+8]秒'],
  [{ deltaSec: 0 }, '[@&lt;b&gt;柚] 上麦'],
  [{ barText: '密友@阿柚 来了，耗时-5秒' }, '密友[@阿柚] 来了，耗时[-5]秒'],
])('the boost banner for %j stresses %s', (data, expected) => {
  const marked = boostText({ ...BOOST, ...data }).replace(/<color=#FFDD29>(.*?)<\/color>/g, '[$1]');
  expect(marked.replace(/<.*?>/g, '')).toBe(expected);
});

test('a boost banner takes the place of the one before, and leaves by itself', async () => {
  const badges = () =>
    [...room.game.root.walk()].filter(({ name }) => name === 'BadgeLabel').flatMap(textsIn);
  for (const relation of ['cp', 'friend']) BoostEntryBarView.show({ ...BOOST, relation }, { staySec: 1 });
  await room.game.play(1);
  expect(badges()).toEqual(['密友']);
  await room.game.play(1);
  expect(badges()).toEqual([]);
});
