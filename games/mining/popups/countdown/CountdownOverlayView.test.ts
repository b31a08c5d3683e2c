/*
 * Runs the countdown on the clock of the test game, with its skeleton on time, late or absent.
 * Screens and overlay are made anew before each test. The checks look at the digit or number on
 * show, at the sounds and at whether the promise of `play` has resolved.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { delaySkeletons } from '#engine/testing/delaySkeletons';
import { findShown } from '#engine/testing/shown';
import { Skeleton } from '#engine/view/Skeleton';
import { MiningSfx } from '#games/mining/sound/MiningSfx';
import { type Screens, startScreens } from '#games/mining/ui/screenFixture';
import { CountdownOverlayView } from './CountdownOverlayView';
import { prefabs } from './CountdownOverlayView.prefab';

let s: Screens;
let overlay: CountdownOverlayView;
beforeEach(async () => {
  s = await startScreens(prefabs);
  overlay = s.add('prefab/mining/room/shell/CountdownOverlay').ensure(CountdownOverlayView);
});

/**
 * Waits for the skeleton but not for the count, whose promise resolves only at the end; the
 * returned mock tells whether it has.
 */
async function play(seconds: number) {
  const done = vi.fn();
  void overlay.play(seconds).then(done);
  await s.game.assets.skeleton('mining/spine/count_down')?.ask();
  return done;
}

// Seconds are cut to whole ones and held between 1 and 5, so 0.5 becomes 0 and then 1.
test.each([
  [7, 5],
  [2.9, 2],
  [0.5, 1],
])('asked for %d seconds, it counts from %i', async (seconds, counted) => {
  const stopSounds = vi.spyOn(MiningSfx.instance, 'stop');
  const done = await play(seconds);
  await s.game.play(0.1);
  expect(overlay.node.find('Spine')?.getComponent(Skeleton)?.partIn('digit')).toContain(`digit_${counted}`);
  // Together with the 0.1 above this stops 0.1 short of the end, and the next 0.2 go past it.
  await s.game.play(counted - 0.2);
  expect(done).not.toHaveBeenCalled();
  await s.game.play(0.2);
  expect([done.mock.calls.length, stopSounds.mock.calls.length, overlay.node.active]).toEqual([1, 1, false]);
});

// Stopping drops the first resolver, so when its load ends no count begins: two calls, but one
// sound.
test('a count that is stopped while it loads never sounds, and only the next one finishes', async () => {
  const [sound, first] = [vi.spyOn(MiningSfx.instance, 'play'), vi.fn()];
  void overlay.play(1).then(first);
  overlay.stop();
  const second = await play(2);
  await s.game.play(3);
  expect([first, second, sound].map(({ mock }) => mock.calls.length)).toEqual([0, 1, 1]);
});

// The wait for the skeleton ends after 500 ms and the number starts, with the lost time counted
// in: 3 at 1.55 s. The skeleton, there at 1.6, takes over at the next change, at 2 s, with digit
// 2. The end still falls on 4 s.
test('the number counts in time while the skeleton is late, and gives way to it', async () => {
  delaySkeletons(s.game.assets, () => 1.6);
  const done = vi.fn();
  void overlay.play(4).then(done);
  await s.game.play(1.55);
  expect([s.labels().FallbackNumber, findShown(overlay.node, 'Spine')]).toEqual(['3', null]);
  await s.game.play(1);
  expect(findShown(overlay.node, 'FallbackNumber')).toBeNull();
  expect(findShown(overlay.node, 'Spine')?.getComponent(Skeleton)?.partIn('digit')).toContain('digit_2');
  await s.game.play(1.3);
  expect(done).not.toHaveBeenCalled();
  await s.game.play(0.2);
  expect(done).toHaveBeenCalled();
});

test('without the skeleton a number counts, one second a frame at most', async () => {
  delaySkeletons(s.game.assets, () => null);
  await play(5);
  await s.game.settle();
  // A frame of 3 seconds takes one off and leaves two over. The next two empty frames use those
  // up, and the fourth changes nothing.
  const numbers = [3, 0, 0, 0].map((seconds) => {
    overlay.update(seconds);
    return s.labels().FallbackNumber;
  });
  expect(numbers).toEqual(['4', '3', '2', '2']);
});
