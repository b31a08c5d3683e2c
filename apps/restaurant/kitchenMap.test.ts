import { beforeEach, describe, expect, it, vi } from 'vitest';
import { extras, people } from '#apps/host/server/people';
import { findMember } from '#apps/host/server/room/Room';
import { playEachTest } from '#apps/host/testing/playEachTest';
import type { Point } from '#engine/scene/geometry';
import { Sprite } from '#engine/view/Sprite';
import { twoDigits } from '#framework/core/helpers/format';
import { LayoutMode } from '#framework/room/layout/LayoutMode';
import { RestaurantBridge } from '#games/restaurant/host/RestaurantBridge';
import { STOVE_DROP } from '#games/restaurant/map/floorPlans.art';
import { MapMicAnchor } from '#games/restaurant/map/MapMicAnchor';
import { dataCenter } from '#games/restaurant/models';
import { kitchenOf, skipWelcome, startCooking, wish } from './inTheKitchen';
import { profile } from './profile';

const playing = playEachTest(profile, { before: skipWelcome });
const MIDDLE = { x: 360, y: 1000 };

const seat = (micNum: number) => playing.node(`Mic_${twoDigits(micNum)}`);
const ownSeat = () => findMember(kitchenOf(playing).room, playing.player)?.seat?.number;
const map = () => playing.node('MapMicLayer').parent!;
const pictureOf = (name: string, within = map()) => (within.find(name) ?? within).getComponent(Sprite)?.frame;
const picture = (path: string) => playing.game.assets.frame(path);
const shownSeats = () =>
  playing
    .node('MapMicLayer')
    .children.flatMap((layout) => layout.children)
    .filter((node) => node.activeInHierarchy)
    .map((node) => node.ensure(MapMicAnchor).micNum)
    .sort((a, b) => a - b);

async function tapAt({ x, y }: Point): Promise<void> {
  await playing.game.drag({ x, y }, { x, y }, 0);
  await playing.game.play(0.3);
}

async function pinch(ratio: number): Promise<void> {
  const { input } = playing.game;
  for (const [act, span] of [
    ['press', 40],
    ['move', 40 * ratio],
    ['release', 40 * ratio],
  ] as const) {
    input[act](0, MIDDLE.x - span, MIDDLE.y);
    input[act](1, MIDDLE.x + span, MIDDLE.y);
    await playing.game.play(0.05);
  }
}

/** Drags the map until a seat is as near the middle of the screen as the map's edges allow. */
async function panTo(micNum: number): Promise<void> {
  const { x, y } = seat(micNum).toWorld();
  if (Math.hypot(x - MIDDLE.x, y - MIDDLE.y) < 5) return;
  await playing.game.drag(MIDDLE, { x: 2 * MIDDLE.x - x, y: 2 * MIDDLE.y - y }, 0.05);
}

beforeEach(async () => {
  dataCenter().layout.setLayoutMode(LayoutMode.Mini);
  await playing.game.play(1);
});

describe.each([
  [8, '16'],
  [10, '18'],
  [13, '22'],
  [16, 'main'],
])('a kitchen of %i stoves', (stoves, background) => {
  const numbers = [...Array(24).keys()].map((i) => i + 1).filter((n) => n <= stoves || n > 16);
  beforeEach(() => wish(playing, 'stoves', { count: stoves }));

  it.each([1, 0.5, 3])('gives each seat its own taps after a pinch by %d', async (ratio) => {
    await wish(playing, 'full_house');
    const profiles = vi.spyOn(RestaurantBridge, 'openMemberProfile').mockReturnValue();
    expect(pictureOf('Background')).toBe(picture(`restaurant/bg/bg_restaurant_${background}`));
    expect(shownSeats()).toEqual(numbers);
    if (ratio !== 1) await pinch(ratio);
    expect(map().scale).toBeCloseTo({ 1: 1.2, 0.5: 1, 3: 2.5 }[ratio]!);

    for (const micNum of numbers) {
      await panTo(micNum);
      const { uid } = kitchenOf(playing).room.members.find((one) => one.seat?.number === micNum)!.person;
      const places = micNum > 16 ? [0] : [0, -STOVE_DROP];
      profiles.mockClear();
      for (const y of places) await tapAt(seat(micNum).toWorld(0, y));
      expect(profiles.mock.calls.map(([{ memberId }]) => memberId)).toEqual(places.map(() => uid));
    }
  });

  it('shows each stove in its kind, and the tips over the cooks whom they concern', async () => {
    await wish(playing, 'full_house', { busy: true });
    await pinch(1.5);
    await panTo(6);
    const { slots } = kitchenOf(playing);
    const inTrouble = slots.flatMap(({ order }) => (order?.event ? [order.stove!.number] : []));
    const tipped = numbers.filter((n) => seat(n).find('MapMicEventTip')?.activeInHierarchy);
    expect(tipped).toEqual(inTrouble);
    expect(tipped.length).toBeGreaterThan(3);
    for (const micNum of tipped) {
      const [tip, face] = ['MapMicEventTip', 'Avatar'].map((name) => seat(micNum).find(name)!.toWorld());
      expect(tip!.x).toBeCloseTo(face!.x);
      expect((tip!.y - face!.y) / map().scale).toBeCloseTo(49, 0);
    }
    for (const { micNum, kind } of dataCenter().mic.seats.filter((one) => one.kind !== 'hang'))
      expect(pictureOf('Stove', seat(micNum!))).toBe(picture(`restaurant/map/stove_${kind}_lit`));
  });
});

it('seats the player by a tap, but neither by a drag nor through the sheet', async () => {
  const from = seat(22).toWorld();
  await playing.game.drag(from, { x: from.x + 6, y: from.y });
  dataCenter().layout.setLayoutMode(LayoutMode.Half);
  await playing.game.play(1);
  playing.node('BottomSheet').active = false;
  await tapAt(seat(22).toWorld());
  expect(ownSeat()).toBeUndefined();

  dataCenter().layout.setLayoutMode(LayoutMode.Mini);
  await playing.game.play(1);
  await tapAt(seat(22).toWorld());
  expect(ownSeat()).toBe(22);
  expect(playing.read('Mic_22')).toContain(playing.player.nickname);
});

it('seats nobody again who confirms with a double tap that they were taken off the mic', async () => {
  await playing.tap('Mic_18', 2);
  expect(ownSeat()).toBe(18);
  await playing.host.room.call('/stand-in/room/deed', { deed: 'unseat' });
  await playing.game.play(2);
  await playing.doubleTap('BtnConfirm');
  expect(ownSeat()).toBeUndefined();
});

it('keeps the screen covered however far it is dragged, also on a wider screen', async () => {
  await playing.game.drag(MIDDLE, { x: 5000, y: 5000 });
  expect(map().worldBounds()).toMatchObject({ x: expect.closeTo(0), y: expect.closeTo(0) });
  playing.game.screen.resize(1600, 900);
  await playing.game.play(0.1);
  const { x, width } = map().worldBounds();
  expect(x).toBeLessThanOrEqual(0);
  expect(x + width).toBeGreaterThanOrEqual(playing.game.screen.width);
});

it('puts a stove out when its order ends, and counts down to its release', async () => {
  const cook = people[1]!;
  const { number } = (await startCooking(playing, cook, 2)).stove!;
  await wish(playing, 'event', { who: cook.member_id, kind: 'flip' });
  expect(playing.read(seat(number).name)).toContain('快翻面');
  await wish(playing, 'finish', { who: cook.member_id });
  expect(pictureOf('Stove', seat(number))).toBe(picture('restaurant/map/stove_pan'));
  expect(playing.read(seat(number).name)).toEqual([cook.nickname, '0:15麦位释放']);
  await playing.game.play(17);
  expect(playing.read(seat(number).name)).toEqual([]);
});

it('shows the seats of now when it comes back to a map', async () => {
  await wish(playing, 'stoves', { count: 16 });
  await wish(playing, 'full_house');
  expect(playing.read('Mic_16')).toEqual([extras[15]!.nickname]);
  await wish(playing, 'stoves', { count: 8 });
  await wish(playing, 'stoves', { count: 16 });
  expect(playing.read('Mic_16')).toEqual([]);
  expect(playing.read('Mic_08')).toEqual([extras[7]!.nickname]);
});
