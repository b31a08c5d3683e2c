import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Network, OFFLINE } from '#apps/host/testing/Network';
import { PushLine } from '#apps/host/testing/PushLine';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { shownIn } from '#engine/testing/shown';
import { Label } from '#engine/view/Label';
import { RichText } from '#engine/view/RichText';
import { Toast } from '#framework/ui/Toast';
import { formatMoney } from '#games/restaurant/cook/CookStationState';
import { currentCookStation } from '#games/restaurant/cook/openCookStationPopup';
import type { PersonalEventType } from '#games/restaurant/events/PersonalEvent';
import { orderOn, secondsLeftOn, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

/** The cook's own station on the whole game, console and float button against the server. */

const playing = playEachTest(profile, { before: skipWelcome });
const ANSWER = '/cooking/event';
const BANNERS = { flip: '点击翻面', oil: '点击加油', fire_down: '快关小火' };
const KINDS = Object.keys(BANNERS) as PersonalEventType[];

let network: Network;
let pushes: PushLine;

beforeEach(async () => {
  vi.spyOn(Toast, 'show').mockClear();
  network = new Network();
  pushes = new PushLine(playing.host);
  await startCooking(playing);
});

function seen(name: string) {
  const station = currentCookStation();
  return (station && shownIn(station.node).find((node) => node.name === name)) || null;
}
const read = (name: string) => seen(name)?.getComponent(Label)?.text;
const banner = () => seen('Banner')?.child('Words')?.getComponent(Label)?.text;
const toast = () => vi.mocked(Toast.show).mock.lastCall?.[0];

function secondsIn(clock = ''): number {
  const [, minutes, seconds] = /(\d+):(\d+)/.exec(clock) ?? [];
  return 60 * Number(minutes) + Number(seconds);
}

const onFloat = (name: string) => playing.game.root.find('FloatActions')?.find(name) ?? null;

async function open(seconds = 1): Promise<void> {
  await playing.game.tap(onFloat('BtnCook'));
  await playing.game.play(seconds);
}

async function close(): Promise<void> {
  await playing.game.tap(seen('BtnClose'));
  expect(currentCookStation()).toBeNull();
}

/** As a player does; a finger that comes down where the card has been counts too. */
async function answer(kind: PersonalEventType, times = 1): Promise<void> {
  const { x, y } = seen(kind === 'fire_down' ? 'Knob' : 'Banner')!.toWorld();
  for (let i = 0; i < times; i++)
    await playing.game.drag({ x, y }, { x: kind === 'fire_down' ? x - 200 : x, y });
}

function expectTheServersOrder(): void {
  expect(read('OrderName')).toMatch(/三文鱼 × 12$/);
  expect(read('EarnValue')).toBe(formatMoney(orderOn(playing)?.amount));
  expect(onFloat('Amount')?.getComponent(Label)?.text).toBe(`${orderOn(playing)?.amount}元`);
  for (const clock of [read('TimeValue'), onFloat('Time')?.getComponent(Label)?.text])
    expect(Math.abs(secondsIn(clock) - secondsLeftOn(playing))).toBeLessThanOrEqual(1);
}

async function expectNoCardFor(seconds: number): Promise<void> {
  for (let passed = 0; passed < seconds; passed += 0.2) {
    await playing.game.play(0.2);
    expect(banner()).toBeUndefined();
  }
}

test.each([
  { line: 'a good line', taps: 1, answerAfter: 0, pushesAfter: [0] },
  { line: 'late answers and double taps', taps: 2, answerAfter: 2, pushesAfter: [0] },
  { line: 'late pushes', taps: 1, answerAfter: 0, pushesAfter: [6] },
  { line: 'doubled pushes and double taps', taps: 2, answerAfter: 0.5, pushesAfter: [0, 7] },
])(
  'flip, oil and less fire pay once and never come back, with $line',
  async ({ taps, answerAfter, pushesAfter }) => {
    network.usually = (path) => (path.endsWith(ANSWER) ? { back: answerAfter } : {});
    pushes.delaysOf = () => pushesAfter;
    await open();
    expectTheServersOrder();
    for (const kind of KINDS) {
      const before = orderOn(playing)!.amount;
      await wish(playing, 'event', { kind });
      await playing.game.play(pushesAfter[0]! + 0.2);
      expect(banner()).toBe(BANNERS[kind]);
      await answer(kind, taps);
      await playing.game.play(answerAfter + 0.6);
      expect(orderOn(playing)!.amount).toBeGreaterThan(before);
      await expectNoCardFor(5);
      expectTheServersOrder();
      await close();
      await open(0.2);
      await expectNoCardFor(4);
      expectTheServersOrder();
    }
    expect(network.timesSent(ANSWER)).toBe(KINDS.length);
    expect(toast()).toBeUndefined();
  },
);

test("a cook whose device's clock is 15 s ahead still sees what the pot asks for", async () => {
  const { now } = playing.server;
  playing.server.now = () => now() - 15_000;
  await open();
  await wish(playing, 'event', { kind: 'flip' });
  await playing.game.play(0.2);
  expect(banner()).toBe(BANNERS.flip);
});

test('the gain is shown on the card first, and on the console when its money has landed', async () => {
  await open();
  await wish(playing, 'event', { kind: 'fire_down' });
  await answer('fire_down');
  await playing.game.play(0.45);
  expect(seen('ResultAmount')?.child('Label')?.getComponent(RichText)?.text).toBe('订单金额+43元');
  expect(read('EarnValue')).toBe('1,440 元');
  await playing.game.play(2);
  expect(read('EarnValue')).toBe('1,483 元');
});

test.each(KINDS)(
  'who enters the room again during an event finds the same order, time and card: %s',
  async (kind) => {
    await open();
    await wish(playing, 'event', { kind });
    await playing.game.play(3);
    await playing.host.room.enter(playing.host.room.id);
    await playing.game.play(1);
    expect(currentCookStation()).toBeNull();
    await open(2);
    expectTheServersOrder();
    expect(banner()).toBe(BANNERS[kind]);
    const left = (orderOn(playing)!.event!.expireAt - playing.server.now()) / 1000;
    const shown = secondsIn(seen('Timer')?.child('Label')?.getComponent(RichText)?.text);
    expect(Math.abs(shown - left)).toBeLessThan(2);
    await answer(kind);
    await playing.game.play(6);
    expect(orderOn(playing)?.event).toBeUndefined();
    expectTheServersOrder();
  },
);

describe.each(['flip', 'fire_down'] as const)('a failed answer to %s', (kind) => {
  beforeEach(async () => {
    await open();
    await wish(playing, 'event', { kind });
  });

  test('that never reached the server is told, and can be given again', async () => {
    network.plan(ANSWER, OFFLINE);
    await answer(kind);
    await playing.game.play(0.6);
    expect(toast()).toMatch(/^Request error/);
    expect(banner()).toBe(BANNERS[kind]);
    await answer(kind);
    await playing.game.play(6);
    expect(orderOn(playing)?.amount).toBeGreaterThan(1440);
    expectTheServersOrder();
  });

  test('that counted all the same takes the card away and shows the gain', async () => {
    network.plan(ANSWER, { back: 'lost' });
    await answer(kind);
    await playing.game.play(0.6);
    expect(orderOn(playing)?.amount).toBeGreaterThan(1440);
    expect(banner()).toBeUndefined();
    expectTheServersOrder();
  });

  test('that came too late shows the server’s words, and the next event works', async () => {
    await playing.game.play(13);
    network.plan(ANSWER, { there: 3 });
    await answer(kind);
    await playing.game.play(3.6);
    expect(toast()).toBe('事件已结束');
    expect(banner()).toBeUndefined();
    await wish(playing, 'event', { kind });
    await answer(kind);
    await playing.game.play(6);
    expect(orderOn(playing)?.amount).toBeGreaterThan(1440);
    expectTheServersOrder();
  });
});

test('a panel that is slow to come neither brings an answered card back nor an older amount', async () => {
  await open();
  await wish(playing, 'event', { kind: 'fire_down' });
  network.plan('/cooking/panel', { back: 5 });
  await open(0.2);
  await answer('fire_down');
  await playing.game.play(0.6);
  await expectNoCardFor(6);
  expect(orderOn(playing)?.amount).toBe(1483);
  expectTheServersOrder();
});

test.each([
  { when: 'while the station is open', panelAfter: 0 },
  { when: 'while its panel is still on the way', panelAfter: 2 },
])('an order that finishes $when closes it and leaves the float', async ({ panelAfter }) => {
  network.plan('/cooking/panel', { back: panelAfter });
  await open();
  await wish(playing, 'finish');
  await playing.game.play(2);
  expect([currentCookStation(), playing.read('BtnCook')]).toEqual([null, ['切换麦位']]);
});

test('an order whose end was never pushed leaves the station and the float a little later', async () => {
  await open();
  pushes.delaysOf = () => [];
  await playing.game.play(secondsLeftOn(playing) + 17);
  expect([playing.read('EmptyTitle'), playing.read('BtnCook')]).toEqual([['当前无订单'], ['切换麦位']]);
});

test('without the panel and the center, the station shows what the seat tells', async () => {
  network.usually = () => OFFLINE;
  await open();
  expectTheServersOrder();
});

test('when the fish run out the clock stands, and a tip offers to put the order back', async () => {
  await open();
  await wish(playing, 'run_out');
  await playing.game.play(1);
  expect(read('TimeValue')).toBe('暂停中');
  expect(seen('CookStockEmptyTip')).not.toBeNull();
});
