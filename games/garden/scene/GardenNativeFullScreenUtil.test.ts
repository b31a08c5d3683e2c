import { expect, test } from 'vitest';
import { startGarden } from '#games/garden/data/samples/gardenFixture';
import { GardenNativeFullScreenUtil } from './GardenNativeFullScreenUtil';

test('the host hears only whether anything covers the screen, and only when that changes', () => {
  const { toHost } = startGarden();
  const told = () =>
    toHost.splice(0).flatMap(({ data }) => (data as { is_open?: boolean } | null)?.is_open ?? []);
  GardenNativeFullScreenUtil.reset();
  GardenNativeFullScreenUtil.reset();
  expect(told()).toEqual([false]);
  GardenNativeFullScreenUtil.open('shop');
  GardenNativeFullScreenUtil.open('warehouse');
  GardenNativeFullScreenUtil.close('shop');
  expect(told()).toEqual([true]);
  GardenNativeFullScreenUtil.close('warehouse');
  GardenNativeFullScreenUtil.close('warehouse');
  GardenNativeFullScreenUtil.open('visitor');
  GardenNativeFullScreenUtil.reset();
  expect(told()).toEqual([false, true, false]);
});
