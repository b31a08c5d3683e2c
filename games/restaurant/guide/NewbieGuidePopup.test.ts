import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Skeleton } from '#engine/view/Skeleton';
import { recordOf } from '#framework/core/helpers/record';
import { LocalStorage } from '#framework/core/LocalStorage';
import { type RoomFixture, startRoom } from '#games/restaurant/testing/roomFixture';
import { NewbieGuidePopup } from './NewbieGuidePopup';
import { isNewbieGuideDone, markNewbieGuideDone } from './newbieGuideDone';
import { openNewbieGuidePopup } from './openNewbieGuidePopup';

const KEY = 'restaurant_newbie_guide_done';

let room: RoomFixture;
beforeEach(async () => {
  room = await startRoom({}, { screens: { NewbieGuidePopup } });
  LocalStorage.remove(KEY);
});
afterEach(() => room.game.dispose());

const reported = () => room.told('qz_restaurant_dataStatics').map((data) => recordOf(data, 'value').step);

async function turnPages(count: number): Promise<void> {
  for (let i = 0; i < count; i++) await room.tap('ClickArea');
}

test.each([
  [4, 'ClickArea', [201, 202, 203, 204, 205, 206]],
  [4, 'SkipBtn', [201, 202, 203, 204, 205, 206]],
  [1, 'SkipBtn', [201, 202]],
])('after %d pages, %s ends it for good', async (pages, last, steps) => {
  const guide = await openNewbieGuidePopup();
  await turnPages(pages);
  await room.tap(last);
  expect([reported(), guide?.isValid, await openNewbieGuidePopup()]).toEqual([steps, false, null]);
});

test('closed in another way, it comes again', async () => {
  (await openNewbieGuidePopup())?.closeSelf();
  await room.game.play(0.1);
  expect(isNewbieGuideDone()).toBe(false);
});

test('callers share one guide, and force opens one that is done', async () => {
  markNewbieGuideDone();
  const [first, second] = await Promise.all([1, 2].map(() => openNewbieGuidePopup({ force: true })));
  expect(first).toBeInstanceOf(NewbieGuidePopup);
  expect([second === first, reported()]).toEqual([true, [201]]);
});

test('only true, 1 and "true" count as done', () => {
  const isDone = (stored: unknown) => {
    LocalStorage.set(KEY, stored);
    return isNewbieGuideDone();
  };
  expect([true, 1, 'true', '1', false, {}].filter(isDone)).toEqual([true, 1, 'true']);
});

test('the clock runs down and stands; the pot moves at most twelve times a second, until the page is turned', async () => {
  const guide = await openNewbieGuidePopup();
  await turnPages(3);
  expect(room.labels().CookTimer).toBe('正在烹饪 · 00:03');
  const advance = vi.spyOn(guide!.node.find('Loop')!.ensure(Skeleton), 'advance');
  await room.game.play(5);
  expect(room.labels().CookTimer).toBe('正在烹饪 · 00:00');
  const steps = advance.mock.calls.length;
  expect(steps).toBeGreaterThan(40);
  expect(steps).toBeLessThanOrEqual(61);

  await turnPages(1);
  advance.mockClear();
  await room.game.play(1);
  expect(advance).not.toHaveBeenCalled();
});
