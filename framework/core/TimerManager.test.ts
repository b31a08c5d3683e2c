/*
 * Feeds frames of chosen lengths to a timer manager by hand, so no real time passes and each count
 * of calls is exact. The tests cover the time that is dropped, how timers end, and which frame a
 * timer belongs to that was set by a callback.
 */
import { expect, test, vi } from 'vitest';
import { TimerManager } from '#framework/core/TimerManager';

function play(timers: TimerManager, frames: number, seconds: number): void {
  for (let frame = 0; frame < frames; frame += 1) timers.tick(seconds);
}

test('runs at most once a frame and forgets the time above the interval', () => {
  const timers = new TimerManager();
  const second = vi.fn();
  timers.setInterval(second, 1);
  // Three seconds cause one call and set the elapsed time back to 0. The 0.75 that follows is too
  // little, and another 0.25 makes up the full second.
  play(timers, 1, 3);
  play(timers, 1, 0.75);
  expect(second).toHaveBeenCalledTimes(1);
  play(timers, 1, 0.25);
  expect(second).toHaveBeenCalledTimes(2);
  timers.stop();
  play(timers, 9, 1);
  expect(second).toHaveBeenCalledTimes(2);
});

test('ends after its repeats, and when cleared from inside', () => {
  const timers = new TimerManager();
  const thrice = vi.fn();
  const id = timers.setInterval(thrice, 0.5, 3);
  const own = vi.fn(() => timers.clearTimer(cleared));
  const cleared = timers.setInterval(own, 0.5);
  // Five seconds would allow ten runs at 0.5 each; the repeats end the first timer after three,
  // and the second clears itself in its first.
  play(timers, 20, 0.25);
  expect([thrice.mock.calls.length, own.mock.calls.length]).toEqual([3, 1]);
  expect([timers.hasTimer(id), timers.hasTimer(cleared)]).toEqual([false, false]);
});

test('a failing callback neither stops the others nor stays', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const timers = new TimerManager();
  const next = vi.fn();
  const failing = timers.setTimeout(() => {
    // Set during the first pass of `tick`, this timer is reached by the second pass of the same
    // frame.
    timers.setTimeout(next, 0);
    throw new Error('boom');
  }, 0);
  play(timers, 1, 0.1);
  expect(next).toHaveBeenCalledOnce();
  expect(timers.hasTimer(failing)).toBe(false);
  expect(error).toHaveBeenCalledWith('Timer callback error:', expect.any(Error));
  error.mockRestore();
});

test('a timer that sets itself again lets a long frame end', () => {
  const timers = new TimerManager();
  let runs = 0;
  const again = () => {
    if (++runs < 1000) timers.setTimeout(again, 0.5);
  };
  timers.setTimeout(again, 0.5);
  play(timers, 1, 0.6);
  // One run comes from each of the two passes. The timer set in the second pass has to wait for
  // the next frame.
  expect(runs).toBe(2);
});
