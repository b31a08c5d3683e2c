/*
 * Exercises the kitchen map in a made-up room, from the choice of a map by seat count to taps, the
 * revenue plaque and the drag log. Tests that need the screen start a room through `showMap`,
 * which keeps it in `room` for `afterEach` to dispose. They then push data or touches and look at
 * nodes, toasts or console lines.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { build } from '#engine/view/build';
import { Label } from '#engine/view/Label';
import { pageStorage } from '#framework/core/pageStorage';
import { MicModel } from '#games/restaurant/mic/MicModel';
import { dataCenter } from '#games/restaurant/models';
import { roomWith } from '#games/restaurant/testing/madeUpRoom';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { chooseSeatCount } from './chooseSeatCount';
import { kitchenMap } from './KitchenMapView';
import { MapMicLayerView } from './MapMicLayerView';
import { PlaqueRevenueView } from './PlaqueRevenueView';

let room: RoomFixture | undefined;
afterEach(() => room?.game.dispose());

/**
 * Locks the first seats and hides the last: `roomOf(5, 2, 1)` level-locks 1 and 2 and makes 5
 * sightless.
 */
const roomOf = (count: number, locked = 0, sightless = 0) => ({
  mic_areas: Array.from({ length: count }, (_, i) => ({
    mic_num: i + 1,
    mic_cook_type: 1,
    level_locked: i < locked,
    sightless: i >= count - sightless,
  })),
});

/**
 * The map has to be built first, as the layer is then reached through its `instance`, and the
 * seats are in the model before the layer binds.
 */
async function showMap(mic_areas: unknown) {
  room = await startRoom();
  const map = room.game.root.addChild(build(kitchenMap));
  dataCenter().mic.rebuildFromRoom({ mic_areas });
  const layer = MapMicLayerView.instance!;
  layer.bindFromApp();
  return { map, layer, toasts: room.toasts };
}

// Two locked seats of 20 lead to the map of 18, but eight of 24 still lead to that of 24; with no
// seats the previous 18 stays.
it.each([
  [16, 0, 0, 16],
  [21, 0, 0, 22],
  [20, 0, 0, 22],
  [25, 0, 0, 24],
  [20, 2, 0, 18],
  [24, 8, 0, 24],
  [24, 0, 6, 18],
  [5, 0, 0, 16],
  [0, 0, 0, 18],
])(
  '%i seats, %i level-locked and %i unseen, take the map of %i after that of 18',
  (all, locked, unseen, map) => {
    const snapshot = roomOf(all, locked, unseen);
    expect(chooseSeatCount(MicModel.projectSeats(snapshot), snapshot, 18)).toBe(map);
  },
);

it("chooses the map of the next room by that room's own areas", async () => {
  const { layer } = await showMap([]);
  room?.hostSays('qz_restaurant_reenter_room');
  await room?.game.settle();
  await room?.answerJoin(roomWith({}, roomOf(23, 3)));
  expect(layer.seatCount).toBe(24);
});

it('hides a level-locked seat from eye and finger, and lets a locked one say so', async () => {
  const { map, layer, toasts } = await showMap([
    { mic_num: 1, mic_cook_type: 1, level_locked: true },
    { mic_num: 3, mic_cook_type: 1, state: 2 },
  ]);
  // `find` also returns the hidden Mic_01, so the tap lands where that seat would be.
  const tap = (name: string) => {
    const { x, y } = map.find(name)!.toWorld();
    return layer.tryHandleTap(x, y);
  };
  expect(['Mic_01', 'Mic_03', 'Plaque'].map(tap)).toEqual([false, true, false]);
  expect(map.find('Mic_01')!.active).toBe(false);
  expect(toasts).toEqual(['麦位未解锁']);
});

it('takes a tap on a call for help for the seat that calls, not for the stove that it covers', async () => {
  const { map, layer, toasts } = await showMap([
    { mic_num: 1, mic_cook_type: 1 },
    { mic_num: 4, mic_cook_type: 2, state: 2 },
  ]);
  const expire_at = Math.floor(Date.now() / 1000) + 30;
  room!.push('cook_rescue', { mic_num: 4, order_id: 88, event_id: 7, expire_at });
  const { x, y } = map.find('MapMicEventTip')!.toWorld();
  layer.tryHandleTap(x, y);
  // Seat 1 isn't locked, so the toast can only come from seat 4, the caller.
  expect(toasts).toEqual(['麦位未解锁']);
});

it('keeps the plaque blank until it has a value, and the figures inside its slot', async () => {
  const { map } = await showMap([]);
  const plaque = PlaqueRevenueView.instance!;
  const figures = map.find('Chars')!;
  const texts = [figures.ensure(Label).text];
  // A negative sum shows as 0, and a fraction is cut off, not rounded: 12,345.9 gives 12,345.
  for (const value of [-5, 12_345.9, 999_999]) {
    plaque.setRevenue(value);
    texts.push(figures.ensure(Label).text);
  }
  expect(texts).toEqual(['', '0', '12,345', '999,999']);
  plaque.slotWidth = 40;
  plaque.setRevenue(999_999, true);
  expect(figures.width * figures.scale).toBeCloseTo(40);
});

it('tells a developer who asks what it makes of a drag, and nobody else', async () => {
  const linesOfDrags = async () => {
    await showMap([]);
    await room!.game.drag({ x: 360, y: 1000 }, { x: 300, y: 1000 });
    // This press at y 20 is refused, so it gives one reject line and neither a drag start nor an
    // 'end'.
    await room!.game.drag({ x: 360, y: 20 }, { x: 300, y: 20 });
    room!.game.dispose();
    const lines: unknown[][] = vi.mocked(console.log).mock.calls;
    return lines.flatMap(([mark, what]) => (mark === '[MapDrag]' ? [what] : []));
  };
  expect(await linesOfDrags()).toEqual([]);
  // The switch is read once, when logging is set up, so it must be stored before the second room
  // starts.
  pageStorage().setItem('qz_map_drag_log', '1');
  const lines = await linesOfDrags();
  pageStorage().removeItem('qz_map_drag_log');
  expect(lines).toEqual(['begin', 'drag start', 'end', 'begin reject: out of stage']);
});
