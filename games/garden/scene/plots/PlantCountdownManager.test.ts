import { expect, test, vi } from 'vitest';
import { startGarden } from '#games/garden/data/samples/gardenFixture';
import { PlantCountdownManager } from './PlantCountdownManager';

test('one clock ticks for all countdowns, past one that fails, and stops with the last', async () => {
  const { game } = startGarden();
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const timers = vi.getTimerCount();
  const tick = vi.fn();
  PlantCountdownManager.register('broken', { tick: () => JSON.parse('{') });
  PlantCountdownManager.register('sound', { tick });
  await game.play(2.5);
  expect([tick.mock.calls.length, error.mock.calls.length]).toEqual([2, 2]);
  PlantCountdownManager.unregister('broken');
  PlantCountdownManager.unregister('sound');
  expect(vi.getTimerCount()).toBe(timers);
  game.dispose();
});
